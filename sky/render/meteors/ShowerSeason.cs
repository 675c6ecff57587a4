namespace Ostrel.Sky;

/// <summary>The days of a meteor shower that are nearest to a date, as Julian dates.</summary>
/// <param name="Start">Its first moment.</param>
/// <param name="Finish">The beginning of its last day.</param>
/// <param name="Peak">When most of its meteors fall.</param>
public readonly record struct ShowerSeason(double Start, double Finish, double Peak)
{
    private const float PeakWidth = 2;

    /// <param name="newYears">The beginnings of the year before, of this year and of the two that follow.</param>
    /// <param name="startDay">0 is 1 January.</param>
    /// <param name="finishDay">Before the start when the shower lasts over New Year.</param>
    /// <param name="peakDay">In the next year when it lies before the start.</param>
    /// <param name="jd">The date.</param>
    public static ShowerSeason Nearest(ReadOnlySpan<double> newYears, int startDay, int finishDay, int peakDay, double jd)
    {
        ShowerSeason nearest = default;
        for (var i = 0; i + 1 < newYears.Length; i++)
        {
            var start = Date(newYears, i, startDay);
            var finish = Date(newYears, finishDay < startDay ? i + 1 : i, finishDay);
            var peak = Math.Clamp(Date(newYears, peakDay < startDay ? i + 1 : i, peakDay), start, finish);
            if (i == 0 || Math.Abs(peak - jd) < Math.Abs(nearest.Peak - jd))
                nearest = new(start, finish, peak);
        }
        return nearest;
    }

    /// <summary>Days count as if there were no leap day.</summary>
    private static double Date(ReadOnlySpan<double> newYears, int year, int day) =>
        newYears[year] + day + (day >= Meteor.LeapDay && year + 1 < newYears.Length && newYears[year + 1] - newYears[year] > 365.5 ? 1 : 0);

    public bool Contains(double jd) => Start <= jd && jd < Finish + 1;

    /// <summary>How often meteors fall: the usual pause is divided by it.</summary>
    /// <param name="zhr">Meteors an hour at the peak.</param>
    /// <param name="jd">The date.</param>
    /// <param name="isAtPeak">Whatever the date.</param>
    public float Frequency(int zhr, double jd, bool isAtPeak)
    {
        // A shower of one day has its peak all day long.
        var away = isAtPeak || Finish <= Start ? 0 : (Peak - jd) / (Finish - Start);
        return (float)Math.Exp(-PeakWidth * away * away) * (float)Math.Log10(Math.Max(zhr, 0) + 1);
    }
}
