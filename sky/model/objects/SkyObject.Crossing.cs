namespace Ostrel.Sky;

public abstract partial class SkyObject
{
    private const int UsualLevels = 5, MostLevels = 8;

    /// <summary>When the object passes an altitude on its way up (sign 1) or down (-1); 0 when it doesn't between the two dates.</summary>
    /// <param name="navigator">Who looks.</param>
    /// <param name="valueToCross">Degrees.</param>
    /// <param name="sign">The direction.</param>
    /// <param name="fromJd">Where the search begins.</param>
    /// <param name="toJd">Where it ends.</param>
    /// <param name="accuracy">Days; without it some tenths of a second.</param>
    public double GetCrossTime(INavigator navigator, double valueToCross, int sign, double fromJd, double toJd, double? accuracy = null) =>
        GetCrossTime(navigator, valueToCross, sign, fromJd, toJd, GetRiseSetCorrection, accuracy);

    public double GetCrossTime(INavigator navigator, double valueToCross, int sign, double fromJd,
        double toJd, RefractionCorrectionDelegate correction, double? accuracy = null)
    {
        int Side(double jd) => Math.Sign(GetAltitude(jd, navigator) - valueToCross + correction(jd, navigator));

        foreach (var step in MinimizationIntervals(Math.Min(1, toJd - fromJd), accuracy))
        {
            if (Crossing(step) is { } found)
            {
                (fromJd, toJd) = found;
                continue;
            }
            // It may reach the altitude between two steps and turn back.
            var peak = SkyObjectCalculator.GetCulminationTime(this, navigator, fromJd, toJd, sign);
            if (Side(fromJd) == sign || Side(peak) != sign)
                return 0;
            (fromJd, toJd) = (Math.Max(peak - step, fromJd), Math.Min(peak, toJd));
        }
        return (fromJd + toJd) / 2;

        (double, double)? Crossing(double step)
        {
            if (!(step > 0))
                return null;
            int? before = null;
            for (var jd = fromJd; jd < toJd + step; jd += step)
            {
                var side = Side(Math.Min(jd, toJd));
                if (before is { } known && side == sign && known != sign)
                    return (jd - step, jd);
                before = side;
            }
            return null;
        }
    }

    /// <summary>Each step an eighth of the one before.</summary>
    private static IEnumerable<double> MinimizationIntervals(double baseInterval, double? accuracy)
    {
        var interval = baseInterval / 50;
        for (var level = 0; level < MostLevels; level++, interval /= 8)
        {
            if (level >= UsualLevels && !(interval * 8 >= accuracy))
                yield break;
            yield return interval;
        }
    }
}
