using System.Globalization;

namespace Ostrel;

/// <summary>Language and region of the user's system. The program itself computes in the invariant culture from its start on.</summary>
/// <remarks>A system without a language, such as one started with LANG=C, has the invariant culture and no region.</remarks>
public static class SystemCulture
{
    private static readonly CultureInfo _atStart = FormatsOf("LC_TIME");
    private static readonly CultureInfo _figuresAtStart = FormatsOf("LC_NUMERIC");
    private static readonly CultureInfo _unitsAtStart = FormatsOf("LC_MEASUREMENT");
    private static readonly IReadOnlyList<CultureInfo> _languagesAtStart = !OperatingSystem.IsLinux() ? [CultureInfo.CurrentUICulture]
        : Wanted(Variable("LANGUAGE"), LocaleOf("LC_MESSAGES"), LanguageOf(LocaleOf("LC_MESSAGES"), CultureInfo.CurrentUICulture));

    private static CultureInfo _units = _unitsAtStart;

    static SystemCulture() => Engine.OnReset(() => (Culture, Figures, _units, Languages) = (_atStart, _figuresAtStart, _unitsAtStart, _languagesAtStart));

    /// <summary>For dates and clock.</summary>
    public static CultureInfo Culture { get; private set; } = _atStart;

    /// <summary>For numbers.</summary>
    public static CultureInfo Figures { get; private set; } = _figuresAtStart;

    /// <summary>For the interface, the most wanted first. Never empty.</summary>
    public static IReadOnlyList<CultureInfo> Languages { get; private set; } = _languagesAtStart;

    /// <summary>For units.</summary>
    public static RegionInfo? Region => _units.IsNeutralCulture || _units.Name.Length == 0 ? null : new RegionInfo(_units.Name);
    public static bool Is12Hour => Culture.Name.Length > 0 && CountsTo12(Culture.DateTimeFormat.ShortTimePattern);

    /// <summary>Pretends that the system speaks another language; for tests.</summary>
    public static void Use(CultureInfo culture) => (Culture, Figures, _units, Languages) = (culture, culture, culture, [culture]);

    /// <summary>Takes what the process was started with, before it is changed.</summary>
    internal static void Remember() { }

    /// <summary>Whoever reads English in Germany has German formats there. The platform looks at the language alone.</summary>
    /// <param name="locale">What the desktop sets for these formats, or for all that it says nothing of: "de_DE.UTF-8". Null or empty for nothing.</param>
    /// <param name="language">Counts without it.</param>
    public static CultureInfo Formats(string? locale, CultureInfo language) =>
        string.IsNullOrEmpty(locale) ? language : IsPlain(locale) ? CultureInfo.InvariantCulture : Named(locale) ?? language;

    /// <summary>Many desktops name languages in the order in which their user reads them. A plain system has none.</summary>
    /// <param name="list">"sv:de_AT:de"; null or empty for nothing.</param>
    /// <param name="locale">What is set for texts.</param>
    /// <param name="language">What the platform makes of that.</param>
    public static IReadOnlyList<CultureInfo> Wanted(string? list, string? locale, CultureInfo language) =>
        string.IsNullOrEmpty(list) || string.IsNullOrEmpty(locale) || IsPlain(locale)
            || list.Split(':', StringSplitOptions.RemoveEmptyEntries).Select(Named).OfType<CultureInfo>().ToArray() is not { Length: > 0 } wanted
            ? [language] : wanted;

    /// <summary>The first that is set of: one for everything, its own, the usual one.</summary>
    public static string? Locale(string? all, string? own, string? usual) =>
        !string.IsNullOrEmpty(all) ? all : !string.IsNullOrEmpty(own) ? own : usual;

    /// <summary>The platform takes an empty LC_ALL for a plain system; everybody else for one that isn't set.</summary>
    private static CultureInfo LanguageOf(string? locale, CultureInfo platform) => platform.Name.Length > 0 ? platform : Formats(locale, platform);

    private static CultureInfo FormatsOf(string category) =>
        OperatingSystem.IsLinux() ? Formats(LocaleOf(category), CultureInfo.CurrentCulture) : CultureInfo.CurrentCulture;

    private static string? LocaleOf(string category) => Locale(Variable("LC_ALL"), Variable(category), Variable("LANG"));
    private static string? Variable(string name) => Environment.GetEnvironmentVariable(name);
    private static string NameOf(string locale) => locale.Split('.', '@')[0].Replace('_', '-');
    private static bool IsPlain(string locale) => NameOf(locale) is "C" or "POSIX";

    private static CultureInfo? Named(string locale)
    {
        try
        {
            return NameOf(locale) is { Length: > 0 } name ? CultureInfo.GetCultureInfo(name) : null;
        }
        catch (CultureNotFoundException)
        {
            return null;
        }
    }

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
