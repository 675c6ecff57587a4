using System.Globalization;

namespace Ostrel;

public static partial class Localization
{
    // Short, long, and without a year.
    private static readonly string[] _dayFirst = ["d/M/yyyy", "dddd, d MMMM yyyy", "d MMMM"];

    private static string? _activeRegion;
    private static CultureInfo? _regionCulture;

    /// <summary>Whose dates are written; the active language's until it is set.</summary>
    public static string ActiveRegion
    {
        get => _activeRegion ?? ActiveLanguage;
        set => _activeRegion = value;
    }

    public static CultureInfo SystemCultureInfo { get; set; } = SystemCulture.Culture;

    /// <summary>Month names and patterns of dates and times.</summary>
    public static CultureInfo RegionCultureInfo => _regionCulture ??= FindRegionCulture();

    private static CultureInfo FindRegionCulture()
    {
        var region = ActiveRegion;
        var culture = Usable(region.Replace('_', '-')) ?? Usable(region.Replace('-', '_'));
        if (culture == null && region.Length > 2 && region[^3] is '-' or '_')
            culture = Usable(region[^2..]);
        culture ??= CultureInfo.GetCultureInfo(DefaultLanguage);
        CrashReporterHelper.SetCustomKey("regionCulture", culture.Name);
        return _activeRegion == null && ActiveLanguage == DefaultLanguage ? InOrderOfSystem(culture) : culture;
    }

    // English is read in many countries, and in most of them 2/8 is in August, and so is 2 August. Where a short date begins with its year, the long one tells.
    private static CultureInfo InOrderOfSystem(CultureInfo english)
    {
        var dayAndMonth = SystemCulture.Culture.DateTimeFormat.MonthDayPattern;
        if (dayAndMonth.IndexOf('d', StringComparison.Ordinal) > dayAndMonth.IndexOf('M', StringComparison.Ordinal))
            return english;
        var own = (CultureInfo)english.Clone();
        (own.DateTimeFormat.ShortDatePattern, own.DateTimeFormat.LongDatePattern, own.DateTimeFormat.MonthDayPattern) = (_dayFirst[0], _dayFirst[1], _dayFirst[2]);
        return own;
    }

    // The platform answers an unknown name with a nameless culture, or with a made-up one that has no data of its own.
    private static CultureInfo? Usable(string name)
    {
        try
        {
            var culture = CultureInfo.CreateSpecificCulture(name);
            if (culture.Name.Length == 0
                || culture.ThreeLetterWindowsLanguageName == "ZZZ" && culture.EnglishName.StartsWith("Unknown", StringComparison.Ordinal))
                return null;
            TestCultureInfoTime(culture);
            return culture;
        }
        catch (Exception e) when (e is CultureNotFoundException or ArgumentException)
        {
            return null;
        }
    }

    private static void TestCultureInfoTime(CultureInfo culture)
    {
        Log.Info("Localization.CultureTimeIs " + WallClock.Utc.ToLocalTime().ToString("MMM d, yyyy", culture));
        Log.Info("Localization.CultureFutureTime " + new DateTime(2100, 1, 1).ToString(culture));
    }
}
