namespace Ostrel.Service.Core;

public static class ServiceStatesExtensions
{
    /// <summary>Whether there is anybody to ask. Without a server a failure is no news and nothing to log.</summary>
    public static bool HasServer(this IBaseServiceStates states, RequestType type) => states.ServerUrl(type).Length > 0;
}
