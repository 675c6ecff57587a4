using System.Text.Json.Nodes;

namespace Ostrel.Service.Core.GraphQL;

public static class QueryRequestHelper
{
    /// <summary>The maker's other programs on this device, as a variable of a query.</summary>
    public static JsonArray InstalledApps(IServiceStates states) => new([.. states.InstalledApps.Select(app => (JsonNode?)app)]);
}
