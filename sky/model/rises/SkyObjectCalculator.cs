using static Ostrel.AstroConstants;

namespace Ostrel.Sky;

/// <summary>Finds when a curve over time crosses zero and where it peaks: rise, set, culmination, twilight.</summary>
/// <remarks>Belongs to the thread to which the objects and the navigator belong. Dates are Julian; 0 is nothing found.</remarks>
public static partial class SkyObjectCalculator
{
    /// <summary>One second in days: the precision of all searches.</summary>
    public const double DT = Second;

    /// <summary>Whoever doesn't come higher isn't worth listing. Degrees.</summary>
    public const double MinVisibleElevationDeg = 10;

    private const double ScanStep = 0.02;
    private static readonly double[] _peakSteps = [0.02, 1.0 / 600, 1.0 / 7200, DT];

    /// <summary>The first zero from one date towards the other, to the second. It may lie up to a scan's step beyond the end.</summary>
    public static double NextCrossZeroTime(INavigator navigator, VisualAltitudeDelegate altitude, double fromJd, double toJd)
    {
        var direction = Math.Sign(toJd - fromJd);
        var length = Math.Abs(toJd - fromJd);
        double At(double offset) => altitude(fromJd + (direction * offset), navigator);

        var (first, next) = (altitude(fromJd, navigator), altitude(fromJd + (direction * DT), navigator));
        if (Math.Sign(first) != Math.Sign(next))
            return fromJd + (direction * DT * first / (first - next));
        if (!(length > 0))
            return 0;

        var slope = Math.Sign(next - first);
        var (known, knownValue) = (0.0, first);
        for (var u = ScanStep; ; u += ScanStep)
        {
            var value = At(u);
            var slopeHere = Math.Sign(At(u + DT) - value);
            if (u >= length || slopeHere != slope)
            {
                // Between two steps the curve turns: a zero may lie on either side of the turn, even both in a dip shorter than a step.
                var turn = Math.Min(Turn(At, u - ScanStep, u, slopeHere), length);
                var turnValue = At(turn);
                if (Math.Sign(turnValue) != Math.Sign(knownValue))
                    return fromJd + (direction * Zero(At, known + DT, turn, Math.Sign(turnValue)));
                if (Math.Sign(turnValue) != Math.Sign(value))
                    return fromJd + (direction * Zero(At, turn, u, Math.Sign(value)));
                (slope, known, knownValue) = (slopeHere, u, value);
            }
            if (u + ScanStep >= length + ScanStep || known >= length)
                return 0;
        }
    }

    public static double NextCrossZeroTime(INavigator navigator, VisualAltitudeDelegate altitude, double fromJd, double toJd, bool allowOutOfRange)
    {
        var found = NextCrossZeroTime(navigator, altitude, fromJd, toJd);
        return allowOutOfRange || (found >= Math.Min(fromJd, toJd) && found <= Math.Max(fromJd, toJd)) ? found : 0;
    }

    public static double NextCrossZeroTime(SkyObject obj, INavigator navigator, double fromJd, double toJd, bool allowOutOfRange) =>
        NextCrossZeroTime(navigator, obj.GetCorrectedAltitude, fromJd, toJd, allowOutOfRange);

    /// <summary>The highest moment with sign 1, the lowest with -1, to the second. The earlier of equals.</summary>
    public static double GetCulminationTime(INavigator navigator, VisualAltitudeDelegate altitude, double fromJd, double toJd, int sign)
    {
        var span = Math.Abs(toJd - fromJd);
        var level = Array.FindIndex(_peakSteps, step => step < span);
        if (level < 0)
        {
            var (start, end) = (altitude(fromJd, navigator), altitude(toJd, navigator));
            return sign == 1 ? (end >= start ? toJd : fromJd) : end < start ? toJd : fromJd;
        }

        var from = Math.Min(fromJd, toJd);
        var (best, bestValue) = (span / 2, double.MinValue);
        var (low, high) = (0.0, span);
        for (; level < _peakSteps.Length; level++)
        {
            var step = _peakSteps[level];
            for (var x = low; x < high + step; x += step)
            {
                var at = Math.Min(x, high);
                var value = altitude(from + at, navigator) * sign;
                if (value > bestValue)
                    (best, bestValue) = (at, value);
            }
            if (level + 1 == _peakSteps.Length)
                break;
            var around = step - _peakSteps[level + 1];
            (low, high) = (Math.Max(low, best - around), Math.Min(high, best + around));
        }
        return from + best;
    }

    public static double GetCulminationTime(SkyObject obj, INavigator navigator, double fromJd, double toJd, int sign) =>
        GetCulminationTime(navigator, obj.GetCorrectedAltitude, fromJd, toJd, sign);

    /// <summary>When the object stands over a longitude of the body below the observer. Degrees.</summary>
    public static double GetTransitTime(SkyObject obj, INavigator navigator, double observerLongitude, double fromJd, double toJd) =>
        GetCulminationTime(navigator, (jd, at) => Math.Abs(obj.GetLongitude(jd, at) - observerLongitude), fromJd, toJd, -1);

    /// <summary>Its way through the meridian within a day; 0 when the closest moment is an end of that day.</summary>
    public static double MeridianTime(SkyObject obj, double jd, INavigator navigator)
    {
        const double AtTheEnd = 1e-5;
        var up = QuaternionD.Conjugate(navigator.PlanetLocalRotation(jd)) * navigator.Up(jd);
        var time = GetTransitTime(obj, navigator, double.RadiansToDegrees(Math.Atan2(up.Z, up.X)), jd, jd + 1);
        return Math.Abs(time - jd) < AtTheEnd || Math.Abs(time - jd - 1) < AtTheEnd ? 0 : time;
    }

    // Where the slope becomes the given one.
    private static double Turn(Func<double, double> at, double left, double right, int slopeRight)
    {
        while (right - left > DT)
        {
            var middle = (left + right) / 2;
            if (Math.Sign(at(middle + DT) - at(middle)) == slopeRight)
                right = middle;
            else
                left = middle;
        }
        return (left + right) / 2;
    }

    /// <summary>To some thousandths of a second, wherever the search began: two screens must not tell different minutes.</summary>
    private static double Zero(Func<double, double> at, double left, double right, int signRight)
    {
        while (right - left > DT)
        {
            var middle = (left + right) / 2;
            if (Math.Sign(at(middle)) == signRight)
                right = middle;
            else
                left = middle;
        }

        var (before, after) = (at(left), at(right));
        return before == after ? (left + right) / 2 : left + ((right - left) * Math.Clamp(before / (before - after), 0, 1));
    }
}
