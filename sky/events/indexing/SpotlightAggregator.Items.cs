/*
 * Builds the items that are handed to the system's search. CollectAllItems joins the lists of the
 * other Collect methods; sky objects go through Collect and Item, while screens are built straight
 * from FunctionalTags. Names and keywords come from the spotlight table by way of Text and Words.
 * The identifiers given to items are what ParseExternalActivity later takes apart, so both sides
 * must change together. Without SkyObjects the lists of objects are empty.
 */
namespace Ostrel.Sky;

// What can be found, with its names and words.
public abstract partial class SpotlightAggregator
{
    /// <summary>
    /// Put before a screen's tag to make its identifier: skyview becomes TagsExternal/skyview.
    /// </summary>
    private const string TagsExternalKey = "TagsExternal/";
    private const string NewsExternalKey = "NewsExternal/";
    private const string Table = "spotlight";
    private const string English = "en";

    // The space station, the Hubble telescope, and the Chinese station.
    private static readonly int[] _satellites = [25544, 20580, 48274];

    /// <summary>Screens, by their names in links.</summary>
    protected abstract IReadOnlyList<string> FunctionalTags { get; }

    /// <summary>
    /// A satellite that can't be found gives null and OfType drops it, so the list may be shorter
    /// than _satellites.
    /// </summary>
    protected virtual IReadOnlyList<SkyObject> Satellites() =>
        [.. _satellites.Select(id => SkyObjects?.SkyObject(SkyObjectType.Satellite, id)).OfType<SkyObject>()];

    protected virtual IReadOnlyList<Spotlight.Item> CollectAllItems() =>
        [.. CollectPlanets(), .. CollectMoons(), .. CollectConstellations(), .. CollectSatellites(), .. CollectTags(), .. CollectNews()];

    protected virtual IReadOnlyList<Spotlight.Item> CollectPlanets() =>
        Collect(Planets(isMoon: false).Where(planet => planet.Id is not (BodyId.Earth or BodyId.PlutoCentre)));
    protected virtual IReadOnlyList<Spotlight.Item> CollectMoons() => Collect(Planets(isMoon: true));
    protected virtual IReadOnlyList<Spotlight.Item> CollectConstellations() =>
        Collect(SkyObjects?.SkyObjects<Constellation>(SkyObjectType.Constellation).Where(figure => figure.IsRegular));

    protected virtual IReadOnlyList<Spotlight.Item> CollectSatellites()
    {
        var satellites = Satellites();
        // Collecting also stores whether the whole set was there: with two of the three found it
        // stores false, which lets OnObjectsUpdated try again.
        PreferencesEx.SetBool(SatelliteCollectComplitedKey, satellites.Count == _satellites.Length);
        return Collect(satellites);
    }

    /// <summary>
    /// A name that the table lacks is replaced by the tag itself. When the program runs in another
    /// language, the English name is added as an alternate, so that it can be searched for too.
    /// </summary>
    protected virtual IReadOnlyList<Spotlight.Item> CollectTags() => [.. FunctionalTags.Select(tag => new Spotlight.Item(TagsExternalKey + tag)
    {
        Name = new(Text("cs_name_", tag) ?? tag),
        Description = Text("cs_description_", tag) is { } description ? new(description) : null,
        AlternateNames = [.. Words("cs_altname_", tag), .. Localization.ActiveLanguage == English || Text("cs_name_", tag, English) is not { } name
            ? [] : (Spotlight.LocalizedAttribute[])[new(name)]],
        Keywords = Words("cs_keys_", tag),
        ThumbnailPath = Icon(tag),
    })];

    /// <summary>Articles come and go too fast.</summary>
    protected virtual IReadOnlyList<Spotlight.Item> CollectNews() => [];

    protected virtual void IndexSatellites() => Index(CollectSatellites());
    protected virtual void IndexNews() => Index(CollectNews());

    protected virtual string ThumbnailPath(SkyObject obj) => Icon(InfoProvider.GetMainTag(obj) ?? "");

    private static string Icon(string tag) => Paths.Shipped($"SpotlightIcons/{tag}.png");

    /// <summary>Null where the table has none.</summary>
    private static string? Text(string prefix, string tag, string? language = null) =>
        Localization.Localize(prefix + tag, Table, language) is { Length: > 0 } text && text != prefix + tag ? text : null;

    /// <summary>
    /// Parts are kept as they stand between the commas: "moon,lune" gives two words, a missing text
    /// gives none.
    /// </summary>
    private static Spotlight.LocalizedAttribute[] Words(string prefix, string tag) =>
        [.. Text(prefix, tag)?.Split(',').Select(word => new Spotlight.LocalizedAttribute(word)) ?? []];

    private IEnumerable<SkyObject> Planets(bool isMoon) =>
        SkyObjects?.SolarObjects().Where(its => its.Type == SkyObjectType.Planet && its.IsMoon == isMoon) ?? [];

    private List<Spotlight.Item> Collect(IEnumerable<SkyObject>? objects) => [.. objects?.Select(Item) ?? []];

    private Spotlight.Item Item(SkyObject obj)
    {
        var (tag, title) = (InfoProvider.GetMainTag(obj) ?? "", InfoProvider.GetTitle(obj) ?? obj.Name ?? "");
        // In English a name equal to the title is left out as a repeat; in other languages the
        // whole list is kept.
        var names = InfoProvider.GetAlternativeNames(obj) ?? [];
        // The table's own text goes first, then the provider's comment; if the result is empty,
        // the item gets no description.
        var description = Text("cs_description_", tag) ?? InfoProvider.GetComment(obj);
        return new(Identifier(obj))
        {
            Name = new(title),
            Description = string.IsNullOrEmpty(description) ? null : new(description),
            Keywords = Words("cs_keys_", tag),
            AlternateNames = [.. names.Where(name => Localization.ActiveLanguage != English || name != title)
                .Select(name => new Spotlight.LocalizedAttribute(name))],
            ThumbnailPath = ThumbnailPath(obj),
        };
    }
}
