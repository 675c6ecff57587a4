namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>All that is known of one object. The provider's lock is held around every question.</summary>
    private protected interface IInfoObject
    {
        SkyObjectType Type { get; }
        IReadOnlyList<string> Tags { get; }

        /// <summary>Sorts out the names that another kind has too.</summary>
        Func<SkyObjectType, IReadOnlyList<string>, IReadOnlyList<string>>? TextTagsOf { set; }
        IReadOnlyList<string> TextTags { get; }
        string MainTag { get; }
        string GalleryTag { get; }
        string AnalyticsTag { get; }
        string? Name { get; }
        string? Title { get; }
        string? ShortTitle { get; }
        string? Comment { get; }
        string? EnglishTitle { get; }
        IReadOnlyList<string> AlternativeNames { get; }
        IReadOnlyList<string>? SpecialNames { get; }
        IReadOnlyList<string>? LocalizedTypes { get; }
        IReadOnlyList<string>? EnglishTypes { get; }
        bool AtlasAvailability { get; }
        string? GetFiguresKind();
        string? GetInfographicsKind();
        string[] GetFactsIdentifiers();
        string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator);
    }

    /// <summary>An object with numbers in catalogues.</summary>
    private interface ICatalogued
    {
        string? CatalogName { get; }
        string[] CatalogNames { get; }
        string OtherCatalog { get; }

        /// <summary>The same for a row with several lines: none ends between a catalogue and its number.</summary>
        string Unbroken => string.Join(", ", CatalogNames.Select(static name => name.Replace(' ', '\u00A0')));
    }
}
