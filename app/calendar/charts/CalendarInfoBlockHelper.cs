using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>What charts, times and pictures of a day have in common.</summary>
/// <remarks>Julian dates; 0 is what doesn't happen.</remarks>
public static partial class CalendarInfoBlockHelper
{
    public const string SunColor = "ChartDayColor", MoonColor = "ChartMoonColor", DarknessColor = "SecondaryTextColor",
        CivilColor = "ChartCivilColor", NauticalColor = "ChartNauticalColor", AstronomicalColor = "ChartAstronomicalColor";

    private const float MinImageSize = 110, ImageCoef = 0.4f, ImageCoefNarrow = 0.3f, LargeDeviceBorder = 110;

    // On a ring the day begins and ends beside a gap at the top.
    private const int FirstDegree = 4, LastDegree = 355, Degrees = 352;

    /// <summary>Of a chart or picture in a block of a width, in points.</summary>
    /// <param name="isNarrow">Null: as the screen is.</param>
    public static float ImageSize(float width, bool? isNarrow = null) =>
        Math.Max((isNarrow ?? Device.IsPortrait ? ImageCoefNarrow : ImageCoef) * width, MinImageSize);
    public static float FreeSpace(float width) => (width - ImageSize(width)) / 2;

    /// <summary>There is room for captions beside the picture.</summary>
    public static bool IsLargeDevice(float width) => FreeSpace(width) > LargeDeviceBorder;

    // From a share of the day to a place on its chart.
    public static float CircleClamp(double x) => Math.Clamp((int)Math.Clamp((x * Degrees) + FirstDegree, -1, Degrees * 2), FirstDegree, LastDegree);
    public static float ShortLineClamp(double x) => (float)Math.Clamp(x, 0, 1);

    /// <summary>With a quarter of the days beside it.</summary>
    public static float LongLineClamp(double x) => (float)Math.Clamp(x, -0.25, 1.25);

    /// <param name="aboveHorizon">It is up all day when it neither comes nor goes.</param>
    public static (float Start, float End)? GetInterval(LocalDaySpan day, double start, double end, bool aboveHorizon, Func<double, float> clamp)
    {
        if (start == 0 && end == 0)
        {
            if (!aboveHorizon)
                return null;
            (start, end) = (day.Start, day.End);
        }

        if (start == 0)
            start = day.Start;
        if (end == 0)
            end = day.End;
        return end <= day.Start || start >= day.End ? null : (clamp(day.ClockShare(start)), clamp(day.ClockShare(end)));
    }

    /// <summary>Three rows: daylight with its twilights, total darkness, and the Moon.</summary>
    public static List<ChartSegment>[] CreateCharts(VisibilityInfo info, LocalDaySpan day, Func<double, float> clamp)
    {
        List<ChartSegment> light = [], dark = [], moon = [];
        Add(light, day, info.SunAppearance.Rise, info.SunAppearance.Set, info.IsSunAboveHorizon, SunColor, clamp);
        Add(light, day, 0, info.EarlySunset, false, SunColor, clamp);
        Add(light, day, info.LateSunrise, 0, false, SunColor, clamp);
        var overMidnight = info.TwilightsOverMidnight;
        AddTwilight(light, day, info.AstronomicalTwilight, overMidnight.Astronomical, Ends(overMidnight.Nautical), AstronomicalColor, clamp);
        AddTwilight(light, day, info.NauticalTwilight, overMidnight.Nautical, Ends(overMidnight.Civil), NauticalColor, clamp);
        AddTwilight(light, day, info.CivilTwilight, overMidnight.Civil, (info.EarlySunset, info.LateSunrise), CivilColor, clamp);
        foreach (var night in (ReadOnlySpan<TimePeriodInterval?>)[info.FirstTotalDarkness, info.SecondTotalDarkness])
            if (night is { } its)
                Add(dark, day, its.StartJd, its.EndJd, false, DarknessColor, clamp);
        if (info.MoonAppearances.Count == 0)
            Add(moon, day, 0, 0, info.IsMoonAllDayAboveHorizon, MoonColor, clamp);
        foreach (var (rise, set) in Stays(info.MoonAppearances))
            Add(moon, day, rise, set, false, MoonColor, clamp);
        return [light, dark, moon];

        (double, double) Ends(TimePeriodInterval? its) =>
            its is not { } lighter ? default : lighter.StartJd < day.Start + 0.5 ? (lighter.EndJd, 0) : (0, lighter.StartJd);
    }

    internal static void Add(List<ChartSegment> row, LocalDaySpan day, double start, double end, bool aboveHorizon, string colorTag, Func<double, float> clamp)
    {
        if (GetInterval(day, start, end, aboveHorizon, clamp) is var (from, to))
            row.Add(new(colorTag, from, to));
    }

    /// <summary>The Moon's stays above the horizon; the first may have begun before the day, the last may go on after it.</summary>
    private static IEnumerable<(double Rise, double Set)> Stays(List<MoonAppearance> moon)
    {
        for (var i = 0; i < moon.Count; i++)
        {
            if (!moon[i].IsRise)
                yield return (0, moon[i].Jd);
            else
                yield return (moon[i].Jd, i + 1 < moon.Count ? moon[++i].Jd : 0);
        }
    }

    /// <summary>One in the morning and one in the evening, or one that lasts through the night; and what the nights beside it bring over midnight.</summary>
    /// <param name="lighter">In bright nights it begins where what is lighter ends after midnight, or ends where that begins before the next one.</param>
    private static void AddTwilight(List<ChartSegment> row, LocalDaySpan day, MorningEveningPeriodTime its, TimePeriodInterval? overMidnight,
        (double End, double Begin) lighter, string colorTag, Func<double, float> clamp)
    {
        if (overMidnight is { } other)
            Add(row, day, other.StartJd, other.EndJd, false, colorTag, clamp);
        if (its is { MorningFinishJd: 0, EveningStartJd: 0 })
        {
            Add(row, day, its.MorningStartJd, its.EveningFinishJd, false, colorTag, clamp);
            return;
        }

        var start = its is { MorningStartJd: 0, MorningFinishJd: not 0 } ? lighter.End : its.MorningStartJd;
        var end = its is { EveningStartJd: not 0, EveningFinishJd: 0 } ? lighter.Begin : its.EveningFinishJd;
        Add(row, day, start, its.MorningFinishJd, false, colorTag, clamp);
        Add(row, day, its.EveningStartJd, end, false, colorTag, clamp);
    }
}
