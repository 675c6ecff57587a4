using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>Reads the shipped list of partners' programs.</summary>
internal static class ThirdPartyAppsProvider
{
    public const string AppsFilePath = "third_party_apps.json";

    /// <summary>Null, after one line, for a list that can't be read.</summary>
    public static JsonNode? GetData()
    {
        var text = Utils.LoadTextFromStreamingAssets(AppsFilePath);
        var apps = string.IsNullOrEmpty(text) ? null : Json.TryParse(text);
        if (apps == null)
            Log.Error($"ThirdPartyAppsProvider.GetData(): Can't {(string.IsNullOrEmpty(text) ? "load" : "parse")} {AppsFilePath}!");
        return apps;
    }
}
