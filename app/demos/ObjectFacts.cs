/*
 * Yields title and text pairs for one sky object: first its names and kinds, then each figure the
 * provider can give for it. Figures are found through the translation table "infotags", whose keys
 * also lead to the titles. Empty results are left out, so the number of lines differs between
 * objects.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Names, kind and all figures of an object, in lines for the scene "Facts".</summary>
internal static class ObjectFacts
{
    /// <summary>
    /// Marks the table keys that title a figure; what stands before it is the key of the value.
    /// </summary>
    private const string FigureName = "_TAG_NAME";

    // Of some figures the unit is a part of the key.
    private static readonly string[] _units = ["", "_C", "_METRIC"];

    /// <summary>
    /// An iterator: the provider is asked only while the caller enumerates, and again on each new
    /// enumeration.
    /// </summary>
    public static IEnumerable<(string Title, TimePhraseInfo Text)> Of(SkyObject one,
        ISkyObjectsInfoProvider facts, SkyParams now, SkyObject? sun, INavigator navigator)
    {
        (string, string?)[] names =
        [
            ("Name", facts.GetTitle(one)), ("Short name", facts.GetShortTitle(one)),
            ("Long name", facts.GetFullName(one)), ("Also", List(facts.GetAlternativeNames(one))),
            ("Kind", one.Comment(facts, header: false)), ("Kinds", List(facts.GetLocalizedTypes(one))),
            ("Catalogues", facts.GetOtherCatalog(one)), ("Search", List(facts.GetSpecialNames(one))),
        ];
        foreach (var (title, text) in names)
            if (!string.IsNullOrEmpty(text))
                yield return (title, new(text, []));

        // Without a time zone in the parameters the figures are asked for in UTC.
        var date = new AstroDate(now.Jd, now.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        // A key "X_TAG_NAME" is tried as "X", "X_C" and "X_METRIC". Each that gives a text other
        // than "-" becomes a line, so one title can appear up to three times. A missing table
        // yields no figures.
        foreach (var (key, name) in Localization.GetTranslations("infotags") ?? [])
            foreach (var unit in _units)
                if (key.EndsWith(FigureName, StringComparison.Ordinal)
                    && facts.GetValueForKey(one, key[..^FigureName.Length] + unit, date, one, sun, navigator) is { Length: > 0 } value && value != "-")
                    yield return (name, new(value, []));
    }

    /// <summary>
    /// Null counts as an empty list and gives an empty text, which the loop over the names then
    /// skips.
    /// </summary>
    private static string List(IEnumerable<string>? texts) => string.Join(", ", texts ?? []);
}
