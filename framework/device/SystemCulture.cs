using System.Globalization;

namespace Ostrel;

/// <summary>Language and region of the user's system. The program itself computes in the invariant culture from its start on.</summary>
/// <remarks>A system without a language, such as one started with LANG=C, has the invariant culture and no region.</remarks>
public static class SystemCulture
{
    private static readonly CultureInfo AtStart = CultureInfo.CurrentCulture;
    private static readonly CultureInfo LanguageAtStart = CultureInfo.CurrentUICulture;

    static SystemCulture() => Engine.OnReset(() => (Culture, Language) = (AtStart, LanguageAtStart));

    /// <summary>For dates, units and clock.</summary>
    public static CultureInfo Culture { get; private set; } = AtStart;

    /// <summary>For the language of the interface.</summary>
    public static CultureInfo Language { get; private set; } = LanguageAtStart;

    public static RegionInfo? Region => Culture.IsNeutralCulture || Culture.Name.Length == 0 ? null : new RegionInfo(Culture.Name);
    public static bool Is12Hour => Culture.Name.Length > 0 && CountsTo12(Culture.DateTimeFormat.ShortTimePattern);

    /// <summary>Pretends that the system speaks another language; for tests.</summary>
    public static void Use(CultureInfo culture) => (Culture, Language) = (culture, culture);

    /// <summary>Takes what the process was started with, before it is changed.</summary>
    internal static void Remember() { }

    /// <summary>Between quotes an h is a word: "15 h 24" in Quebec.</summary>
    private static bool CountsTo12(string timePattern)
    {
        var isQuoted = false;
        foreach (var sign in timePattern)
        {
            if (sign == '\'')
                isQuoted = !isQuoted;
            else if (sign == 'h' && !isQuoted)
                return true;
        }

        return false;
    }
}
