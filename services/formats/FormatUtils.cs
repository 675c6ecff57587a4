using System.Globalization;

namespace Ostrel;

/// <summary>Writes the figures of the sky: distances, speeds, periods, directions.</summary>
public static partial class FormatUtils
{
    /// <summary>Light-years in a parsec.</summary>
    public const double PC2LY = 3.26163344;

    /// <summary>Miles in a kilometre.</summary>
    public const double KM2MI = 0.621371;

    // From here on a tenth of a light year tells nothing.
    private const double NearLightYears = 20;

    /// <summary>Feet in a metre.</summary>
    public const double M2FT = 3.281;

    /// <summary>As wide as a plus, and no line breaks behind it. Stored and typed numbers have the keyboard's hyphen.</summary>
    public const string Minus = "−";

    private const double SectorDegrees = 22.5;
    private const double DaysInJulianYear = 365.25;

    // Any thread may write numbers.
    private static volatile Figures? _figures;

    private static readonly string[] _sectors = ["N", "NNE", "NE", "ENE", "E", "ESE", "SE", "SSE", "S", "SSW", "SW", "WSW", "W", "WNW", "NW", "NNW", "N"];

    public static IReadOnlyList<string> SidesOfCompassRose => _sectors;

    /// <summary>Numbers as the user's language writes them, and his region where it speaks that: "1.234,5" in Spain, "1,234.5" in Mexico.</summary>
    /// <remarks>Not to be read again.</remarks>
    public static CultureInfo Numbers
    {
        get
        {
            var (language, region) = (Localization.ActiveLanguage, SystemCulture.Figures);
            if (_figures is not { } known || known.Language != language || known.Region != region)
                _figures = known = new(language, region, NumbersOf(language, region));
            return known.Numbers;
        }
    }

    public static string FormatDistancePC(double v) => v switch
    {
        < 1e3 => With(v, "#,0.##", "COMMON_DISTANCE_PARSEC_SHORT"),
        < 1e6 => With(v / 1e3, "#,0.##", "COMMON_DISTANCE_KPARSEC_SHORT"),
        _ => With(v / 1e6, "#,0.##", "COMMON_DISTANCE_MPARSEC_SHORT"),
    };

    /// <summary>The nearest stars differ by less than a year of light.</summary>
    public static string FormatDistanceLY(double v) => With(v, v < NearLightYears ? "0.0" : "#,0", "COMMON_DISTANCE_LIGHTYEAR_SHORT");
    public static string FormatDistanceAU(double v) => With(v, "#,0.00", "COMMON_DISTANCE_ASTRONOMICALUNIT_SHORT");

    /// <summary>For what may be somewhere else.</summary>
    public static string FormatRoughDistanceAU(double v) =>
        (v < 0.05 ? "< " : "") + With(Math.Max(v, 0.1), "#,0.0", "COMMON_DISTANCE_ASTRONOMICALUNIT_SHORT");

    public static string FormatKM(double v) => With(v, "#,0.00", "COMMON_DISTANCE_KMETER_SHORT");

    /// <summary>Kilometres, written in miles.</summary>
    public static string FormatMI(double v) => With(v * KM2MI, "#,0.00", "COMMON_DISTANCE_MILES_SHORT");
    public static string FormatM(double v) => With(v, "#,0.##", "COMMON_DISTANCE_METER_SHORT");

    /// <summary>Metres, written in feet.</summary>
    public static string FormatFT(double v) => With(v * M2FT, "#,0.##", "COMMON_DISTANCE_FOOT_SHORT");

    /// <param name="v">Kilometres a second.</param>
    /// <param name="imperial">Written in miles a second.</param>
    public static string FormatSpeed(double v, bool imperial)
    {
        var speed = imperial ? v * KM2MI : v;
        return With(speed, speed == Math.Truncate(speed) ? "" : "0.00", imperial ? "COMMON_SPEED_MILES_SECOND_SHORT" : "COMMON_SPEED_KMETER_SECOND_SHORT");
    }

    /// <param name="v">Days.</param>
    public static string FormatPeriod(double v)
    {
        if (v > 365)
            return FormatYears(v / DaysInJulianYear);
        return v * 24 > 1 ? With(v * 24, "0.##", "COMMON_TIME_HOUR_SHORT") : With(v * 24 * 60, "0.###", "COMMON_TIME_MINUTE_SHORT");
    }

    public static string FormatYears(double v) => With(v, "#,0.##", "COMMON_TIME_JULIANYEAR");

    /// <summary>With up to two digits behind the point; what rounds to nothing has no sign.</summary>
    public static string FormatValue(double v) => (Math.Abs(v) < 0.005 ? 0 : v).ToString("0.##", Numbers);

    /// <summary>"50%", in some languages "50 %".</summary>
    /// <param name="share">1 is all.</param>
    /// <param name="pattern">Of the number.</param>
    public static string FormatPercent(double share, string pattern = "0") =>
        share.ToString(pattern + (Numbers.NumberFormat.PercentPositivePattern == 0 ? "\u00A0%" : "%"), Numbers);

    public static string FormatMagnitude(double v) => FormatTenths(v);

    /// <summary>With one digit behind the point; what rounds to nothing has no sign.</summary>
    /// <remarks>In single precision 3.05 is a hair less, and would be written otherwise than the same figure in double precision.</remarks>
    public static string FormatTenths(double v) => (Math.Abs(v) < 0.05 ? 0 : Math.Round(v, 4)).ToString("0.0", Numbers);

    /// <summary>"+5" or "−1": a value on a scale with both sides.</summary>
    public static string FormatSigned(double v, int digits = 0)
    {
        var rounded = Math.Round(v, digits, MidpointRounding.AwayFromZero);
        return (rounded < 0 ? Minus : "+") + Math.Abs(rounded).ToString($"F{digits}", Numbers);
    }

    /// <summary>The wind of a direction from -11.25 to 371.25 degrees, as "NNE" in the user's letters.</summary>
    public static string FormatDirection(double v) => Localize16WindCompassRose(_sectors[(int)((v + (SectorDegrees / 2)) / SectorDegrees)]);

    /// <summary>Each wind has a word of its own: in Portuguese the east is "L", and the north-east "NE".</summary>
    public static string Localize16WindCompassRose(string text) => Localization.Localize("COMPASS_" + text);

    private static CultureInfo NumbersOf(string language, CultureInfo region)
    {
        var speaks = language.Split('_')[0] == region.TwoLetterISOLanguageName;
        var numbers = (NumberFormatInfo)(speaks ? region : CultureInfo.GetCultureInfo(language.Replace('_', '-'))).NumberFormat.Clone();
        numbers.NegativeSign = Minus;

        // Not every font has the narrow blank.
        numbers.NumberGroupSeparator = numbers.NumberGroupSeparator.Replace('\u202F', '\u00A0');
        return new("") { NumberFormat = numbers };
    }

    private static string With(double v, string pattern, string unit) => WithUnit(v.ToString(pattern, Numbers), Unit(unit));
    private static string Unit(string key) => Localization.Localize(key, "common");

    private sealed record Figures(string Language, CultureInfo Region, CultureInfo Numbers);
}
