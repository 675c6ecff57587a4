/*
 * Turns the key of an object into its tag and titles. Record finds the catalogue record, Tag
 * derives a short name from it that does not depend on the language, and Text looks for a
 * translated name under that tag. Title is the fallback when there is no translation, and asks
 * StarTitles about stars. For tags and titles, null means that the key has no record, while an
 * empty string means a record that offers nothing to show.
 */
using System.Globalization;

namespace Ostrel.Sky;

/// <summary>Answers from the catalogue and the table of names.</summary>
public sealed class SkyObjectsInfoProvider : ISkyObjectsInfoProvider
{
    private const string Names = "name";

    /// <summary>
    /// Set before the constructor body runs, so the constructor can hand the same provider to
    /// StarTitles. Without a registered one it makes its own.
    /// </summary>
    private readonly SkyObjectsDataProvider _provider = ServiceInitializer.Instance<SkyObjectsDataProvider>() ?? new SkyObjectsDataProvider();
    private readonly StarTitles _starTitles;

    public SkyObjectsInfoProvider() => _starTitles = new(_provider);

    /// <summary>
    /// Keeps two cases apart: null for an unknown object, an empty list for a known one without a
    /// tag.
    /// </summary>
    public IReadOnlyList<string>? GetTags((SkyObjectType Type, int Id) key) => GetMainTag(key) switch { null => null, "" => [], var tag => [tag] };
    public string? GetMainTag((SkyObjectType Type, int Id) key) => Record(key) is { } record ? Tag(record) : null;
    /// <summary>
    /// Only null is ruled out, so a record with an empty tag still gives its type followed by a
    /// bare bar.
    /// </summary>
    public string? GetAnalyticsTag((SkyObjectType Type, int Id) key) => GetMainTag(key) is { } tag ? $"{key.Type}|{tag}" : null;
    public string? GetTitle((SkyObjectType Type, int Id) key) => Record(key) is { } record ? Text("name_", record) ?? Title(record) : null;
    /// <summary>
    /// Goes from the shortest to the surest: for the tag M31 it tries shortname_M31, then name_M31,
    /// then the title from the record itself.
    /// </summary>
    public string? GetShortTitle((SkyObjectType Type, int Id) key) => Record(key) is { } record ? Text("shortname_", record) ?? Text("name_", record) ?? Title(record) : null;

    /// <summary>
    /// From here on the answers do not depend on the key: null, or false for a truth.
    /// </summary>
    public string? GetGalleryTag((SkyObjectType Type, int Id) key) => null;
    public string? GetName((SkyObjectType Type, int Id) key) => null;
    public string? GetComment((SkyObjectType Type, int Id) key) => null;
    public string? GetEnglishTitle((SkyObjectType Type, int Id) key) => null;
    public IReadOnlyList<string>? GetAlternativeNames((SkyObjectType Type, int Id) key) => null;
    public IReadOnlyList<string>? GetSpecialNames((SkyObjectType Type, int Id) key) => null;
    public IReadOnlyList<string>? GetLocalizedTypes((SkyObjectType Type, int Id) key) => null;
    public IReadOnlyList<string>? GetEnglishTypes((SkyObjectType Type, int Id) key) => null;
    public string? GetFiguresKind((SkyObjectType Type, int Id) key) => null;
    public string? GetInfographicsKind((SkyObjectType Type, int Id) key) => null;
    public string[]? GetFactsIdentifiers((SkyObjectType Type, int Id) key) => null;
    public bool GetAtlasAvailability((SkyObjectType Type, int Id) key) => false;
    public string? GetCatalogName((SkyObjectType Type, int Id) key) => null;
    public string[]? GetCatalogNames((SkyObjectType Type, int Id) key) => null;
    public string? GetOtherCatalog((SkyObjectType Type, int Id) key) => null;
    public bool GetIsMoon((SkyObjectType Type, int Id) key) => false;
    public string? GetFullName((SkyObjectType Type, int Id) key) => null;
    public string? GetValueForKey((SkyObjectType Type, int Id) key, string figureKey, AstroDate date, SkyObject? thisSkyObject, SkyObject? sun, INavigator? navigator) => null;
    public IReadOnlyList<string>? GetCatalogShortNames(SkyObjectType type) => null;
    public DeepSpaceObject.GlobalType? GetGlobalDeepSpaceObjectType(int id) => null;

    private Data.SkyObject? Record((SkyObjectType, int) key) => _provider.Get<Data.SkyObject>(key);

    /// <summary>
    /// The record's own tag wins, then the Messier number, then the NGC number: with M 31 and NGC
    /// 224 the result is M31. Without any it is empty, never null, and Text then looks nothing up.
    /// </summary>
    private static string Tag(Data.SkyObject record) =>
        !string.IsNullOrEmpty(record.L10nTag) ? record.L10nTag
        : record is not Data.DeepSpace { Catalogs: { } catalogs } ? ""
        : catalogs.M is { } messier ? string.Create(CultureInfo.InvariantCulture, $"M{messier}")
        : catalogs.NGC is { } ngc ? string.Create(CultureInfo.InvariantCulture, $"NGC{ngc}")
        : "";

    // A key without a text comes back as it is.
    private static string? Text(string prefix, Data.SkyObject record) =>
        Tag(record) is { Length: > 0 } tag && prefix + tag is var key && Localization.Localize(key, Names) is { Length: > 0 } text && text != key ? text : null;

    /// <summary>
    /// StarTitles comes before the plain name because a star's Name may be only its letter or
    /// number in the constellation.
    /// </summary>
    private string Title(Data.SkyObject record) => record is Data.Star star && _starTitles.Of(star) is { } title ? title : record.Name is { Length: > 0 } name ? name : Tag(record);
}
