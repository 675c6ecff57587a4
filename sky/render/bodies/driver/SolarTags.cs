namespace Ostrel.Sky;

/// <summary>The names under which the templates and pictures of an object lie; the first one is its own.</summary>
internal static class SolarTags
{
    /// <summary>What no catalogue has is called by its name.</summary>
    public static IReadOnlyList<string> Of(ISkyObjectsInfoProvider? provider, SolarObject solarObject) =>
        provider?.GetTags((solarObject.Type, solarObject.Id)) is { Count: > 0 } tags
            ? tags
            : [(solarObject.Name ?? "").Replace(" ", "", StringComparison.Ordinal)];
}
