/*
 * Writes a block of log lines for an object, from its tags and names to its figures at a given
 * date. PrintDebugLogs walks the fixed list of samples and calls PrintObject for each, which can
 * also be called alone for a single object. PrintObject puts its questions to the provider first,
 * then uses the kind of figures to pick a row of FiguresByKind and asks for those values one by
 * one. The log is the only result; nothing is returned or stored.
 */
namespace Ostrel.Sky;

/// <summary>Writes to the log what the program says of some objects. Nothing calls it: it is there for who looks for a mistake.</summary>
public static class DebugISkyObjectsInfoProvider
{
    /// <summary>
    /// Begins the lines of an object's block, so that one search in the log finds them together.
    /// </summary>
    private const string Start = "SkyObjectsInfoProvider.PrintObject: ";

    /// <summary>Which figures the tables of each kind hold, in their order.</summary>
    public static readonly IReadOnlyDictionary<string, string[]> FiguresByKind = new Dictionary<string, string[]>
    {
        ["star"] = ["CONSTELLATION", "ABSOLUTE_MAGNITUDE", "OTHER_CATALOG", "SPECTRAL_CLASS", "COMPANION_SEPARATION", "COMPANION_MAGNITUDE",
            "DISTANCE_FROM_SUN", "RA", "DEC", "AZM", "ALT", "VISUAL_MAGNITUDE"],
        ["sun"] =
        [
            "RADIUS", "RADIUS_RELATIVE", "VOLUME", "MASS", "MASS_RELATIVE", "DENSITY", "SURFACE", "GRAVITY",
            "LDAY", "TEMPERATURE_AVG", "SPECTRAL", "LUMINOSITY", "AGE", "RA", "DEC", "AZM", "ALT", "SET",
            "VISUAL_MAGNITUDE", "APPARENT_DIAMETER", "DISTANCE_FROM_EARTH",
        ],
        ["moon"] =
        [
            "AVG_DISTANCE_FROM_EARTH", "RADIUS", "RADIUS_RELATIVE", "VOLUME", "MASS", "DENSITY", "SURFACE",
            "GRAVITY", "LDAY", "LYEAR", "ORBIT", "TEMPERATURE_HIGH", "TEMPERATURE_LOW", "RA", "DEC", "AZM", "ALT",
            "VISUAL_MAGNITUDE", "APPARENT_DIAMETER", "DISTANCE_FROM_EARTH", "ILLUMINATION", "PHASE_ANGLE", "PHASE_NAME", "MOON_AGE",
        ],
        ["planet"] =
        [
            "RADIUS", "RADIUS_RELATIVE", "VOLUME", "MASS", "DENSITY", "SURFACE", "GRAVITY", "LDAY",
            "LYEAR", "ORBIT", "ORBIT_RELATIVE", "TEMPERATURE_AVG", "SATELLITES", "RA", "DEC", "AZM", "ALT",
            "VISUAL_MAGNITUDE", "APPARENT_DIAMETER", "DISTANCE_FROM_EARTH", "DISTANCE_FROM_SUN", "ILLUMINATION",
        ],
        ["planet_moons"] = ["AVERAGE_DISTANCE_FROM_PARENT", "RADIUS", "VOLUME", "MASS", "DENSITY",
            "GRAVITY", "RA", "DEC", "AZM", "ALT", "VISUAL_MAGNITUDE", "APPARENT_DIAMETER"],
        ["constellation"] = ["CONSTELLATION_LATIN_NAME", "CONSTELLATION_STAR_COUNT", "RA", "DEC", "AZM", "ALT", "VISUAL_MAGNITUDE"],
        ["asterism"] = ["CONSTELLATION_STAR_COUNT", "RA", "DEC", "AZM", "ALT", "VISUAL_MAGNITUDE"],
        ["dso"] = ["CONSTELLATION", "DISTANCE_FROM_SUN", "DSO_TYPE", "OTHER_CATALOG", "RA", "DEC", "AZM", "ALT", "DIMENSION", "VISUAL_MAGNITUDE"],
        ["meteor"] = ["CONSTELLATION", "METEOR_BEGIN", "METEOR_END", "METEOR_PEAK", "METEOR_SPEED", "METEOR_RATING", "METEOR_ZHR", "RA", "DEC", "AZM", "ALT"],
        ["satellite"] =
        [
            "NORAD_ID", "COSPAR_ID", "MISSION_TYPE", "MISSION_OBJECTIVE", "MISSION_COST", "MISSION_SIZE",
            "MISSION_RELATIVE_SIZE", "MISSION_MASS", "MISSION_OPERATOR", "MISSION_CREW", "MISSION_LAUNCH_DATE",
            "MISSION_LAUNCH_SITE", "MISSION_LIFETIME", "MISSION_CURRENT_STATE", "RA", "DEC", "AZM", "ALT", "LAT", "LON", "ELEV", "PERIOD", "VISUAL_MAGNITUDE",
        ],
        ["sso"] = ["PERIOD", "RADIUS", "ALBEDO", "RA", "DEC", "AZM", "ALT", "VISUAL_MAGNITUDE",
            "APPARENT_DIAMETER", "DISTANCE_FROM_EARTH", "DISTANCE_FROM_SUN"],
    };

    /// <summary>
    /// Pairs of a kind and a number within that kind: 1 stands here both for a deep-sky object and
    /// for a dwarf. The Sun and the Moon are asked for under Planet, like Jupiter. One more pair
    /// adds one more block to the log.
    /// </summary>
    private static readonly (SkyObjectType, int)[] _samples =
    [
        (SkyObjectType.Star, 32349), (SkyObjectType.Star, 27989), (SkyObjectType.Planet, BodyId.Sun),
        (SkyObjectType.Planet, BodyId.Moon), (SkyObjectType.Planet, BodyId.Jupiter), (SkyObjectType.Planet, 67),
        (SkyObjectType.Constellation, 4), (SkyObjectType.Constellation, 1001),
        (SkyObjectType.DeepSpace, 1), (SkyObjectType.MeteorShower, 7), (SkyObjectType.Satellite, 25544),
        (SkyObjectType.Satellite, 20580), (SkyObjectType.Asteroid, 4), (SkyObjectType.Dwarf, 1), (SkyObjectType.Comet, 1202), (SkyObjectType.Comet, 5),
    ];

    public static void PrintDebugLogs(ISkyObjectsInfoProvider? skyObjectsInfoProvider, AstroDate date, INavigator? navigator)
    {
        // With either of them missing not even the BEGIN line is written. PrintObject has no such
        // test and needs both.
        if (skyObjectsInfoProvider == null || navigator == null)
            return;
        Log.Info("SkyObjectsInfoProvider.PrintDebugLogs: BEGIN");
        // The samples share one date and one navigator, so their figures belong to the same
        // moment. Exceptions aren't caught here: one thrown for a sample ends the run, and the
        // last BEGIN without an END tells which object it was.
        foreach (var sample in _samples)
            PrintObject(sample, skyObjectsInfoProvider, date, navigator);
        Log.Info("SkyObjectsInfoProvider.PrintDebugLogs: END");
    }

    public static void PrintObject((SkyObjectType Type, int Id) skyObject, ISkyObjectsInfoProvider skyObjectsInfoProvider, AstroDate date, INavigator navigator)
    {
        // Asked once and used twice: printed below among the other answers, and then as the key
        // into FiguresByKind.
        var (provider, figuresKind) = (skyObjectsInfoProvider, skyObjectsInfoProvider.GetFiguresKind(skyObject));
        Log.Info($"{Start}{skyObject.Type}-{skyObject.Id} BEGIN");
        Print("tags", List(provider.GetTags(skyObject)));
        Print("mainTag", provider.GetMainTag(skyObject));
        Print("galleryTag", provider.GetGalleryTag(skyObject));
        Print("analyticsTag", provider.GetAnalyticsTag(skyObject));
        Print("name", provider.GetName(skyObject));
        Print("title", provider.GetTitle(skyObject));
        Print("shortTitle", provider.GetShortTitle(skyObject));
        Print("comment", provider.GetComment(skyObject));
        Print("englishTitle", provider.GetEnglishTitle(skyObject));
        Print("figuresKind", figuresKind);
        Print("infographicsKind", provider.GetInfographicsKind(skyObject));
        Print("factIdentifiers", List(provider.GetFactsIdentifiers(skyObject)));
        Print("atlasAvailability", provider.GetAtlasAvailability(skyObject).ToString());
        Print("catalogName", provider.GetCatalogName(skyObject));
        Print("catalogNames", List(provider.GetCatalogNames(skyObject)));
        Print("otherCatalog", provider.GetOtherCatalog(skyObject));
        // This question takes the bare number without its kind, so it has a meaning only for
        // deep-sky objects. Asked for dwarf 1, it couldn't tell it from deep-sky object 1.
        if (skyObject.Type == SkyObjectType.DeepSpace)
            Print("globalDeepSpaceObjectType", provider.GetGlobalDeepSpaceObjectType(skyObject.Id)?.ToString());
        Print("isMoon", provider.GetIsMoon(skyObject).ToString());
        Print("fullName", provider.GetFullName(skyObject));

        // Figures need the live object and the Sun besides the provider, and both come from here.
        var objects = ServiceInitializer.Instance<IObjects>();
        // Figures are printed only if the kind has a row in the table and both the object and the
        // Sun are found. Otherwise they are left out without a word, while the names above are in
        // the log already. A new kind of figures therefore needs its own row in FiguresByKind,
        // under the exact text that GetFiguresKind returns.
        if (figuresKind != null && FiguresByKind.TryGetValue(figuresKind, out var keys)
            && objects?.SkyObject(skyObject.Type, skyObject.Id) is { } live && objects.Sun is { } sun)
            foreach (var key in keys)
                Print("GetValueForKey: " + key, provider.GetValueForKey(skyObject, key, date, live, sun, navigator));
        // Written also when the figures were left out, so an END line alone doesn't prove that
        // they were printed.
        Log.Info($"{Start}{skyObject.Type}-{skyObject.Id} END");
    }

    /// <summary>
    /// NULL in the log means that the provider had no answer; an empty answer leaves nothing after
    /// the colon. The two can thus be told apart.
    /// </summary>
    private static void Print(string what, string? value) => Log.Info($"{Start}{what}: {value ?? "NULL"}");
    /// <summary>
    /// A missing list stays null and is printed as NULL, while an empty one becomes an empty text.
    /// Two texts "a" and "b" give "a, b".
    /// </summary>
    private static string? List(IEnumerable<string>? texts) => texts == null ? null : string.Join(", ", texts);
}
