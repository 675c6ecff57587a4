namespace Ostrel.Astronomy;

/// <summary>The shape of a climb, which a landing runs backwards.</summary>
public sealed partial class LaunchBodyMath
{
    /// <summary>Days that the steep part of a climb takes: ten minutes to fifty.</summary>
    private const double ShortestRamp = 0.007, LongestRamp = 0.035;

    /// <summary>From the globe of a body to the axes of the sky.</summary>
    public static QuaternionD LocalRotation(IBodyMath body, double jd) =>
        QuaternionD.Rh2Lh2(QuaternionD.Conjugate(body.GetSpin(jd) * body.GetEquatorOrientation(jd)));

    /// <summary>
    /// The angle from one direction to another about an axis, with as many whole turns as bring it nearest to what a speed of
    /// <paramref name="dx"/> radians a day sweeps in <paramref name="duration"/> days.
    /// </summary>
    public static double GetAngle(Vector3D p1, Vector3D p2, Vector3D axis, double dx, double duration)
    {
        double angle = Vector3D.Angle(p1, p2);
        if (Vector3D.Dot(axis, Vector3D.Cross(p1, p2)) < 0)
        {
            angle = 2 * Math.PI - angle;
        }

        return angle + 2 * Math.PI * Math.Floor(Math.Max(0, dx * duration - angle) / (2 * Math.PI) + 0.5);
    }

    /// <summary>
    /// The distance from the centre, <paramref name="t"/> days after lift-off: steeply up, then level, and at last with the speed
    /// <paramref name="dh"/> (a day) of the course that begins at <paramref name="duration"/>.
    /// </summary>
    public static double Height(double h1, double h2, double dx, double dh, double duration, double t)
    {
        if (t > duration)
        {
            return h2 + (t - duration) * dh;
        }

        // A short climb has time for nothing but its ramp.
        double ramp = Math.Min(MathEx.Clamp(duration * 0.5, ShortestRamp, LongestRamp), duration);
        double curve = duration - ramp;
        if (dh > 0)
        {
            // The level part stays above the ground.
            double rise = Math.Max((h2 - h1) * 0.5, h2 - FlightMath.LowOrbitHeight * h1);
            curve = Math.Min(curve, Math.Max(0, 2 * rise / dh));
        }

        double level = h2 - 0.5 * curve * dh;
        double levelEnd = duration - curve;
        ramp = Math.Min(ramp, levelEnd);
        if (t < ramp)
        {
            return h1 + (level - h1) * Math.Sin(t / ramp * Math.PI / 2);
        }

        return t <= levelEnd ? level : level + dh / (2 * curve) * (t - levelEnd) * (t - levelEnd);
    }

    /// <summary>The angle flown since lift-off, of <paramref name="angle"/> in all.</summary>
    public static double Angle(double angle, double dx, double duration, double t) =>
        t > duration ? angle + (t - duration) * dx : MathEx.Spline(0, angle, 0, dx, duration, t);
}
