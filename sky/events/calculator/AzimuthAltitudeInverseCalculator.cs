using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>Finds the spans of time in which an object stands in a given direction.</summary>
/// <remarks>Functions give degrees at a Julian date; spans are in days. Null for a negative tolerance.</remarks>
public sealed class AzimuthAltitudeInverseCalculator
{
    /// <summary>The smallest tolerance of a single moment, in degrees.</summary>
    public const double ZeroToleranceAngleEps = 0.001;

    /// <summary>The first zero of a function between two dates; 0 when there is none.</summary>
    public delegate double NextCrossZero(Func<double, double> function, double from, double to);

    public static NextCrossZero SimplifyNextCrossZeroApi(INavigator navigator) =>
        (function, from, to) => SkyObjectCalculator.NextCrossZeroTime(navigator, (jd, _) => function(jd), from, to, allowOutOfRange: false);

    public static bool CheckIsInTargetRange(double value, double target, double tolerance, double eps) => Math.Abs(value - target) <= Math.Max(tolerance, eps);

    public DoubleRange[]? JdByAltitude(INavigator navigator, Func<double, double> altitude,
        double jd, double period, double targetAltitude, double tolerance) =>
        tolerance >= 90
            ? [new(jd, period)]
            : CalcInverseTask(altitude, SimplifyNextCrossZeroApi(navigator), jd, period, targetAltitude, tolerance, Second)?.ToArray();

    public DoubleRange[]? JdByAzimuth(INavigator navigator, Func<double, double> azimuth, double jd, double period, double targetAzimuth, double tolerance)
    {
        if (tolerance >= 180)
            return [new(jd, period)];
        return CalcInverseTask(Folded, SimplifyNextCrossZeroApi(navigator), jd, period, 0, tolerance, Second)?
            .Where(span => Math.Abs(Difference(span.Low + (span.Length / 2))) <= Math.Max(tolerance, ZeroToleranceAngleEps)).ToArray();

        double Difference(double at) => MathEx.CircleRemainder(azimuth(at) - targetAzimuth + 180, 360) - 180;

        // On the far side it would jump from 180 to -180: there it runs back to 0, which is sorted out in the end.
        double Folded(double at)
        {
            var difference = Difference(at);
            return Math.Abs(difference) <= 100 ? difference : (225 - (1.25 * Math.Abs(difference))) * Math.Sign(difference);
        }
    }

    public DoubleRange[]? JdByAzimuthAltitude(INavigator navigator, Func<double, double> azimuth,
        Func<double, double> altitude, double jd, double period, double targetAzimuth,
        double azimuthTolerance, double targetAltitude, double altitudeTolerance) =>
        JdByAltitude(navigator, altitude, jd, period, targetAltitude, altitudeTolerance)?
            .SelectMany(span => JdByAzimuth(navigator, azimuth, span.Low, span.Length, targetAzimuth, azimuthTolerance) ?? []).ToArray();

    /// <summary>Where the function lies within a tolerance of the target.</summary>
    public static List<DoubleRange>? CalcInverseTask(Func<double, double> function,
        NextCrossZero nextCrossZero, double start, double period, double target, double tolerance, double eps)
    {
        if (tolerance < 0)
            return null;
        if (tolerance == 0)
            return CalcInverseTask(function, nextCrossZero, start, period, target, eps).ConvertAll(static at => new DoubleRange(at, 0));
        if (Math.Abs(period) < eps)
            return CheckIsInTargetRange(function(start), target, tolerance, ZeroToleranceAngleEps) ? [new(start, 0)] : [];

        var end = start + period;
        var low = new Queue<double>(CalcZeroes(at => function(at) - target + tolerance, nextCrossZero, start, period, eps));
        var high = new Queue<double>(CalcZeroes(at => function(at) - target - tolerance, nextCrossZero, start, period, eps));
        var spans = new List<DoubleRange>();
        for (var from = start; from < end;)
        {
            var (nextLow, nextHigh) = (low.TryPeek(out var l) ? l : end, high.TryPeek(out var h) ? h : end);
            var to = nextLow == nextHigh ? end : nextLow < nextHigh ? low.Dequeue() : high.Dequeue();
            if (CheckIsInTargetRange(function((from + to) / 2), target, tolerance, eps))
                spans.Add(DoubleRange.CreateFromBounds(from, to));
            from = to;
        }
        return spans;
    }

    /// <summary>The moments at which the function equals the target.</summary>
    public static List<double> CalcInverseTask(Func<double, double> function,
        NextCrossZero nextCrossZero, double start, double period, double target, double eps) =>
        Math.Abs(period) < eps ? CheckIsInTargetRange(function(start), target, 0, ZeroToleranceAngleEps) ? [start] : []
        : CalcZeroes(at => function(at) - target, nextCrossZero, start, period, eps);

    public static List<double> CalcZeroes(Func<double, double> function, NextCrossZero nextCrossZero, double start, double period, double eps)
    {
        var (zeroes, end) = (new List<double>(), start + period);
        for (var at = start; at < end; at += eps)
        {
            at = nextCrossZero(function, at, end);
            if (at <= 0 || at > end)
                break;
            zeroes.Add(at);
        }
        return zeroes;
    }
}
