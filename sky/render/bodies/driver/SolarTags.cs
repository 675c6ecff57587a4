namespace Ostrel.Sky;

/// <summary>The names under which the templates and pictures of an object lie; the first one is its own.</summary>
internal static class SolarTags
{
    public static string[] Of(SolarObject solarObject) => [(solarObject.name ?? "").Replace(" ", "", StringComparison.Ordinal)];
}
