namespace Ostrel.Astronomy;

/// <summary>What the courses of spacecraft have in common.</summary>
internal static class FlightMath
{
    /// <summary>Days over which a speed is measured.</summary>
    public const double Difference = 0.0001;

    /// <summary>Radians a day: a turn in 0.06 days, as close above the Earth.</summary>
    public const double LowOrbitSpeed = 104.71975511965978;

    /// <summary>The height at which a craft without a further course circles, in parts of its distance on the ground.</summary>
    public const double LowOrbitHeight = 1.03;

    /// <summary>The place of a body from another, whatever their own parents are.</summary>
    public static Vector3D Place(IBodyMath parent, IBodyMath body, double jd) => RealPlace(body, jd) - RealPlace(parent, jd);

    /// <summary>The place of a body from the root of the hierarchy.</summary>
    public static Vector3D RealPlace(IBodyMath body, double jd) => CacheOf(body).GetRealPositionFromCache(jd);

    /// <summary>Only its cache knows where the parent of a body is.</summary>
    public static OrbitCache CacheOf(IBodyMath body) =>
        body.Cache ?? throw new InvalidOperationException("A body that a course refers to has no cache yet.");

    /// <summary>From 0 to 1, without a jerk at either end.</summary>
    public static double Ease(double u) => 0.5 + 0.5 * Math.Cos((u - 1) * Math.PI);

    /// <summary>A ten-thousandth of a revolution, or of the span for which the model is made if that is shorter.</summary>
    public static double SmallPart(IBodyMath body, double jd)
    {
        double part = Math.Min(body.OrbitPeriod(jd), body.MaxValidDate - body.MinValidDate) / 10000;
        return double.IsFinite(part) ? part : Difference;
    }

    /// <summary>The period of a path that takes <paramref name="days"/> from one direction to another.</summary>
    public static double Period(double days, Vector3D from, Vector3D to) => days * 2 * Math.PI / Math.Max(0.01, Vector3D.Angle(from, to));

    /// <summary>The last of the ascending dates that isn't after <paramref name="jd"/>; the first when all are.</summary>
    public static int IndexAt(IReadOnlyList<double> dates, double jd)
    {
        int first = 0, last = dates.Count - 1;
        while (first < last)
        {
            int middle = (first + last + 1) / 2;
            if (dates[middle] <= jd)
            {
                first = middle;
            }
            else
            {
                last = middle - 1;
            }
        }

        return first;
    }
}
