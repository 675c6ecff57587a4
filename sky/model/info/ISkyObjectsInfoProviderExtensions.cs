namespace Ostrel.Sky;

/// <summary>The same questions for an object at hand. Null without a provider or an object.</summary>
public static class ISkyObjectsInfoProviderExtensions
{
    public static IReadOnlyList<string>? GetTags(this ISkyObjectsInfoProvider? provider, SkyObject? obj) => obj == null ? null : provider?.GetTags(Key(obj));
    public static string? GetMainTag(this ISkyObjectsInfoProvider? provider, SkyObject? obj) => obj == null ? null : provider?.GetMainTag(Key(obj));
    public static string? GetAnalyticsTag(this ISkyObjectsInfoProvider? provider, SkyObject? obj) => obj == null ? null : provider?.GetAnalyticsTag(Key(obj));
    public static string? GetTitle(this ISkyObjectsInfoProvider? provider, SkyObject? obj) => obj == null ? null : provider?.GetTitle(Key(obj));
    public static string? GetShortTitle(this ISkyObjectsInfoProvider? provider, SkyObject? obj) => obj == null ? null : provider?.GetShortTitle(Key(obj));

    private static (SkyObjectType, int) Key(SkyObject obj) => (obj.type, obj.id);
}
