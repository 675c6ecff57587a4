namespace Ostrel.Sky;

/// <summary>Answers every question about what an object is called, what it is, and what its figures are.</summary>
/// <remarks>Safe from any thread. Null, false for a truth, where no catalogue has the object. Lists belong to the provider: read them only.</remarks>
public interface ISkyObjectsInfoProvider
{
    /// <summary>Names under which its texts are kept, the best first.</summary>
    IReadOnlyList<string>? GetTags((SkyObjectType Type, int Id) key);

    /// <summary>The same for looking up texts: where two kinds share a name, one of them has its kind before it.</summary>
    IReadOnlyList<string>? GetTextTags((SkyObjectType Type, int Id) key);

    /// <summary>The first of the tags; empty without any.</summary>
    string? GetMainTag((SkyObjectType Type, int Id) key);

    /// <summary>The tag of its pictures.</summary>
    string? GetGalleryTag((SkyObjectType Type, int Id) key);

    /// <summary>Names an object in figures about the program's use.</summary>
    string? GetAnalyticsTag((SkyObjectType Type, int Id) key);

    /// <summary>As the catalogue has it.</summary>
    string? GetName((SkyObjectType Type, int Id) key);

    /// <summary>In the user's language.</summary>
    string? GetTitle((SkyObjectType Type, int Id) key);
    string? GetShortTitle((SkyObjectType Type, int Id) key);

    /// <summary>A second line for under the title.</summary>
    string? GetComment((SkyObjectType Type, int Id) key);
    string? GetEnglishTitle((SkyObjectType Type, int Id) key);

    /// <summary>What else people call it.</summary>
    IReadOnlyList<string>? GetAlternativeNames((SkyObjectType Type, int Id) key);

    /// <summary>Numbers of catalogues as they are typed: "M31", "NGC224".</summary>
    IReadOnlyList<string>? GetSpecialNames((SkyObjectType Type, int Id) key);

    /// <summary>Words for what it is, the plural first.</summary>
    IReadOnlyList<string>? GetLocalizedTypes((SkyObjectType Type, int Id) key);
    IReadOnlyList<string>? GetEnglishTypes((SkyObjectType Type, int Id) key);

    /// <summary>Which table of figures it has: "star", "planet" ...</summary>
    string? GetFiguresKind((SkyObjectType Type, int Id) key);
    string? GetInfographicsKind((SkyObjectType Type, int Id) key);
    string[]? GetFactsIdentifiers((SkyObjectType Type, int Id) key);

    /// <summary>Whether there is an atlas of its surface.</summary>
    bool GetAtlasAvailability((SkyObjectType Type, int Id) key);

    /// <summary>A figure as it is shown: "-" where its value isn't known, null where this kind of object has no such figure.</summary>
    /// <param name="key">The object.</param>
    /// <param name="figureKey">"RA", "DISTANCE_FROM_EARTH" ...; "_IMP" behind it asks for miles, "_C" and "_F" for a scale of temperatures.</param>
    /// <param name="date">The moment, and the time zone for rise and set.</param>
    /// <param name="thisSkyObject">The live object of the key. Figures that are computed need it.</param>
    /// <param name="sun">The live Sun.</param>
    /// <param name="navigator">Where it is seen from.</param>
    string? GetValueForKey((SkyObjectType Type, int Id) key, string figureKey, AstroDate date, SkyObject? thisSkyObject, SkyObject? sun, INavigator? navigator);

    /// <summary>The first of the designations. Only stars and deep-sky objects have them.</summary>
    string? GetCatalogName((SkyObjectType Type, int Id) key);
    string[]? GetCatalogNames((SkyObjectType Type, int Id) key);

    /// <summary>All designations in one line.</summary>
    string? GetOtherCatalog((SkyObjectType Type, int Id) key);

    /// <summary>The catalogues of a kind of object.</summary>
    IReadOnlyList<string>? GetCatalogShortNames(SkyObjectType type);

    /// <param name="id">Of a deep-sky object.</param>
    DeepSpaceObject.GlobalType? GetGlobalDeepSpaceObjectType(int id);

    /// <summary>A planet's moon; ours too.</summary>
    bool GetIsMoon((SkyObjectType Type, int Id) key);

    /// <summary>The long name of a satellite.</summary>
    string? GetFullName((SkyObjectType Type, int Id) key);
}
