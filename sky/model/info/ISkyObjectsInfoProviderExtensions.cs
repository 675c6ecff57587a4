/*
 * Lets a caller that holds a SkyObject put to an ISkyObjectsInfoProvider the questions that the
 * provider itself answers by key. Each method checks the object, makes its key with Key and hands
 * the call on; nothing is stored or worked out here. Both the provider and the object may be null,
 * since an extension method can be called on a null receiver. A null answer may therefore mean no
 * provider, no object, or a provider that has nothing to tell.
 */
namespace Ostrel.Sky;

/// <summary>The same questions for an object at hand. Null, false for a truth, without a provider or an object.</summary>
public static class ISkyObjectsInfoProviderExtensions
{
    /// <summary>
    /// The call inside passes a tuple, not a SkyObject, so it binds to the provider's own method of
    /// the same name and does not come back here. The object is tested first because Key reads its
    /// members; with a null provider, ?. skips both the call and Key.
    /// </summary>
    public static IReadOnlyList<string>? GetTags(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetTags(Key(skyObject));
    public static IReadOnlyList<string>? GetTextTags(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetTextTags(Key(skyObject));
    public static string? GetMainTag(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetMainTag(Key(skyObject));
    public static string? GetGalleryTag(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetGalleryTag(Key(skyObject));
    public static string? GetAnalyticsTag(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetAnalyticsTag(Key(skyObject));
    public static string? GetName(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) => skyObject == null ? null : provider?.GetName(Key(skyObject));
    public static string? GetTitle(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetTitle(Key(skyObject));
    public static string? GetShortTitle(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetShortTitle(Key(skyObject));
    public static string? GetComment(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetComment(Key(skyObject));
    public static string? GetEnglishTitle(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetEnglishTitle(Key(skyObject));
    public static IReadOnlyList<string>? GetAlternativeNames(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetAlternativeNames(Key(skyObject));
    public static IReadOnlyList<string>? GetSpecialNames(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetSpecialNames(Key(skyObject));
    public static IReadOnlyList<string>? GetLocalizedTypes(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetLocalizedTypes(Key(skyObject));
    public static IReadOnlyList<string>? GetEnglishTypes(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetEnglishTypes(Key(skyObject));
    public static string? GetFiguresKind(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetFiguresKind(Key(skyObject));
    public static string? GetInfographicsKind(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetInfographicsKind(Key(skyObject));
    public static string[]? GetFactsIdentifiers(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetFactsIdentifiers(Key(skyObject));
    /// <summary>
    /// Through ?. the answer becomes a bool that may be null, and comparing it with true turns null
    /// into false. A missing provider thus looks the same as a provider that says no.
    /// </summary>
    public static bool GetAtlasAvailability(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject != null && provider?.GetAtlasAvailability(Key(skyObject)) == true;

    /// <summary>
    /// Only skyObject decides whether the provider is asked. The other arguments go on as they are,
    /// null included, so the provider has to cope with a missing thisSkyObject, sun or navigator.
    /// </summary>
    public static string? GetValueForKey(this ISkyObjectsInfoProvider? provider,
        SkyObject? skyObject, string figureKey, AstroDate date, SkyObject? thisSkyObject,
        SkyObject? sun, INavigator? navigator) =>
        skyObject == null ? null : provider?.GetValueForKey(Key(skyObject), figureKey, date, thisSkyObject, sun, navigator);

    public static string? GetCatalogName(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetCatalogName(Key(skyObject));
    /// <summary>
    /// An array, such as SkyObjectsInfoProvider returns, converts to this read-only list without
    /// being copied.
    /// </summary>
    public static IReadOnlyList<string>? GetCatalogNames(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetCatalogNames(Key(skyObject));
    public static string? GetOtherCatalog(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetOtherCatalog(Key(skyObject));
    public static bool GetIsMoon(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject != null && provider?.GetIsMoon(Key(skyObject)) == true;
    public static string? GetFullName(this ISkyObjectsInfoProvider? provider, SkyObject? skyObject) =>
        skyObject == null ? null : provider?.GetFullName(Key(skyObject));

    /// <summary>
    /// Must not get null, as it reads the object's members. Two SkyObject instances with equal Type
    /// and Id give equal keys, so the provider cannot tell them apart.
    /// </summary>
    private static (SkyObjectType, int) Key(SkyObject skyObject) => (skyObject.Type, skyObject.Id);
}
