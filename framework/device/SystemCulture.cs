using System.Globalization;

namespace Ostrel;

/// <summary>Language and region of the user's system. The program itself computes in the invariant culture from its start on.</summary>
/// <remarks>A system without a language, such as one started with LANG=C, has the invariant culture and no region.</remarks>
public static class SystemCulture
{
    private static readonly CultureInfo AtStart = FormatsOf("LC_TIME");
    private static readonly CultureInfo UnitsAtStart = FormatsOf("LC_MEASUREMENT");
    private static readonly CultureInfo LanguageAtStart = CultureInfo.CurrentUICulture;

    private static CultureInfo _units = UnitsAtStart;

    static SystemCulture() => Engine.OnReset(() => (Culture, _units, Language) = (AtStart, UnitsAtStart, LanguageAtStart));

    /// <summary>For dates and clock.</summary>
    public static CultureInfo Culture { get; private set; } = AtStart;

    /// <summary>For the language of the interface.</summary>
    public static CultureInfo Language { get; private set; } = LanguageAtStart;

    /// <summary>For units.</summary>
    public static RegionInfo? Region => _units.IsNeutralCulture || _units.Name.Length == 0 ? null : new RegionInfo(_units.Name);
    public static bool Is12Hour => Culture.Name.Length > 0 && CountsTo12(Culture.DateTimeFormat.ShortTimePattern);

    /// <summary>Pretends that the system speaks another language; for tests.</summary>
    public static void Use(CultureInfo culture) => (Culture, _units, Language) = (culture, culture, culture);

    /// <summary>Takes what the process was started with, before it is changed.</summary>
    internal static void Remember() { }

    /// <summary>Who reads English in Germany has German formats there. The platform looks at the language alone.</summary>
    /// <param name="all">What the desktop sets for everything; null or empty for nothing.</param>
    /// <param name="own">What it sets for these formats: "de_DE.UTF-8".</param>
    /// <param name="language">Counts without either.</param>
    public static CultureInfo Formats(string? all, string? own, CultureInfo language)
    {
        if (!string.IsNullOrEmpty(all) || string.IsNullOrEmpty(own))
            return language;
        var name = own.Split('.', '@')[0].Replace('_', '-');
        try
        {
            return name is "C" or "POSIX" ? CultureInfo.InvariantCulture : CultureInfo.GetCultureInfo(name);
        }
        catch (CultureNotFoundException)
        {
            return language;
        }
    }

    private static CultureInfo FormatsOf(string category) => !OperatingSystem.IsLinux() ? CultureInfo.CurrentCulture
        : Formats(Environment.GetEnvironmentVariable("LC_ALL"), Environment.GetEnvironmentVariable(category), CultureInfo.CurrentCulture);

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
