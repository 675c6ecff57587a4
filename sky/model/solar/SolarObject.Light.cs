using Ostrel.Astronomy;
using static Ostrel.AstroConstants;

namespace Ostrel.Sky;

public partial class SolarObject
{
    // The Sun is some 108 times as wide as the Earth, so the Earth's shadow ends that much nearer.
    private const double ShadowShare = 108;

    // Radians: something in the middle of a disc has no direction from it.
    private const double Nothing = 1e-9;

    /// <summary>The apparent diameter in radians.</summary>
    public virtual double AngularSize(double jd, INavigator navigator) =>
        2 * Math.Atan2(Radius, (GetPosition(jd, navigator) - navigator.Position(jd)).Length);

    /// <summary>The upper limb, lifted by the air.</summary>
    public override double GetRiseSetCorrection(double jd, INavigator navigator) => HalfSize(jd, navigator) + GetRefractionCorrection(jd, navigator);

    /// <summary>By how much the air lifts the upper limb, degrees.</summary>
    public override double GetRefractionCorrection(double jd, INavigator navigator) =>
        Refraction.ForwardCorrection(GetAltitude(jd, navigator) + HalfSize(jd, navigator), 1013, 15);

    protected double HalfSize(double jd, INavigator navigator) => double.RadiansToDegrees(AngularSize(jd, navigator) / 2);

    /// <summary>Between the Sun and the observer's home body, seen from here; radians.</summary>
    public double UnsignedPhaseAngle(SkyObject sun, double jd, INavigator navigator) =>
        double.DegreesToRadians(SkyUtils.Angle(GetPosition(jd, Vector3D.Zero), GetPosition(jd, navigator)));

    /// <summary>With a sign that tells waxing from waning.</summary>
    public double PhaseAngle(SkyObject sun, double jd, INavigator navigator)
    {
        var p = GetPosition(jd, navigator);
        var (toSun, toObserver) = ((sun.GetPosition(jd, navigator) - p).Normalized, (navigator.Position(jd) - p).Normalized);
        var side = Vector3D.Cross(toSun, toObserver).Y;
        // Math.Sign throws for "not a number"; this passes it on.
        return double.DegreesToRadians(SkyUtils.Angle(toSun, toObserver)) * (double.IsNaN(side) ? side : Math.Sign(side));
    }

    /// <summary>The same when the body stands highest on the local day, or else when the Sun does.</summary>
    public double PhaseAngleAtTransitTime(SkyObject sun, double jd, AstronomyTimeZoneInfo info, INavigator navigator)
    {
        var up = QuaternionD.Conjugate(navigator.PlanetLocalRotation(jd)) * navigator.Up(jd);
        var day = TimeUtils.StartOfDay(jd, info);
        var time = SkyObjectCalculator.GetTransitTime(this, navigator, double.RadiansToDegrees(Math.Atan2(up.Z, up.X)), day, day + 1);
        return PhaseAngle(sun, time != 0 ? time : SkyObjectCalculator.GetCulminationTime(sun, navigator, day, day + 1, 1), navigator);
    }

    /// <summary>The cosine of the phase angle for the observer.</summary>
    public double CosChi(SkyObject sun, double jd, INavigator navigator)
    {
        var (s, p) = (sun.GetPosition(jd, navigator), GetPosition(jd, navigator));
        return Vector3D.Dot((s - p).Normalized, (navigator.Position(jd) - p).Normalized);
    }

    public override float GetMagnitude(SkyObject sun, double jd, INavigator navigator) => (float)SolarMagnitude.LitBall(this, sun, jd, navigator);

    public static double IlluminatedFraction(double angle) => (Math.Cos(angle) + 1) / 2;

    /// <summary>The lit share of the disc.</summary>
    public double Illumination(SkyObject sun, double jd, INavigator navigator) =>
        Id == BodyId.Sun && Type == SkyObjectType.Planet ? 0 : Math.Abs(CosChi(sun, jd, navigator) + 1) / 2;

    /// <summary>The angle between Sun and body for the observer, radians.</summary>
    public double Elongation(double jd, INavigator navigator)
    {
        var observer = navigator.Position(jd) + navigator.Center(jd);
        return double.DegreesToRadians(SkyUtils.Angle(-observer, HeliocentricEclipticPosition(jd) - observer));
    }

    /// <summary>Whether the observer sees some of it before the Sun's disc: Mercury and Venus on rare days, a satellite for a moment.</summary>
    /// <remarks>The Moon doesn't count.</remarks>
    public bool IsBeforeSun(double jd, INavigator navigator)
    {
        var sun = Type == SkyObjectType.Satellite ? Parent(jd)?.Parent(jd) : Parent(jd);
        if (sun is not { Id: BodyId.Sun, Type: SkyObjectType.Planet })
            return false;
        var observer = navigator.Position(jd);
        var (toSun, toBody) = (-(observer + navigator.Center(jd)), GetPosition(jd, navigator) - observer);
        return toBody.LengthSquared < toSun.LengthSquared
            && Vector3D.Angle(toSun, toBody) < (sun.Radius / toSun.Length) + (Radius / toBody.Length);
    }

    /// <summary>The share of the Sun's disc that is seen from a moon beside its planet: 0 in the full shadow.</summary>
    /// <remarks>Of our own Moon it is always 1: the air of the Earth lights its shadow, which is part of the Moon's magnitude.</remarks>
    public double SunlightPastPlanet(double jd, INavigator navigator)
    {
        if (!IsMoon || Parent(jd) is not { Name: not "Earth" } planet || planet.Parent(jd) is not { } sun)
            return 1;
        var here = GetPosition(jd, navigator);
        var toSun = -(here + navigator.Center(jd));
        var sunRadius = sun.Radius / toSun.Length;
        return Math.Clamp((planet.PastLimb(here, toSun, jd, navigator) + sunRadius) / (2 * sunRadius), 0, 1);
    }

    /// <summary>Whether the body that it circles hides it from the observer. The Earth does so by its horizon.</summary>
    public bool IsBehindParent(Vector3D observer, double jd, INavigator navigator) => Parent(jd) is { Name: not "Earth" } parent
        && parent.PastLimb(observer, GetPosition(jd, navigator) - observer, jd, navigator) < 0;

    /// <summary>How far past the edge of its disc something is seen, in radians: less than nothing behind it, and infinitely far before it.</summary>
    /// <param name="eye">From where one looks; a moon looks at the Sun past its planet.</param>
    /// <param name="way">From there to what is seen.</param>
    /// <param name="jd">Of the clock.</param>
    /// <param name="navigator">From whose home the eye is counted.</param>
    private double PastLimb(Vector3D eye, Vector3D way, double jd, INavigator navigator)
    {
        var toMiddle = GetPosition(jd, navigator) - eye;
        if (Vector3D.Dot(way, toMiddle) <= 0 || Vector3D.Dot(way - toMiddle, way) <= 0)
            return double.PositiveInfinity;
        var apart = Vector3D.Angle(way, toMiddle);
        if (Flatness == 1)
            return apart - Math.Asin(Math.Min(Radius / toMiddle.Length, 1));

        // Drawn out along its axis, the body is a ball and what is seen in one line stays in one line.
        var axis = LocalRotation(jd, navigator) * Vector3D.Up;
        var (drawnWay, drawnMiddle) = (DrawnOut(way), DrawnOut(toMiddle));
        var edge = Math.Asin(Math.Min(Radius / drawnMiddle.Length, 1));
        return Math.Max(apart, Nothing) * (1 - (edge / Math.Max(Vector3D.Angle(drawnWay, drawnMiddle), Nothing)));

        Vector3D DrawnOut(Vector3D place) => place + (axis * (Vector3D.Dot(place, axis) * ((1 / Flatness) - 1)));
    }

    /// <summary>Whether some part of the body lies in the Earth's shadow, a plain cone.</summary>
    public bool CheckInEarthShadow(double jd, SolarObject earth)
    {
        var (inReach, inCone) = Shadow(jd, earth);
        return inReach >= 0 && inCone >= 0;
    }

    /// <summary>Whether it stays in the shadow all the time.</summary>
    public bool CheckIntervalInEarthShadow(double fromJd, double toJd, SolarObject earth)
    {
        if (!CheckInEarthShadow(fromJd, earth) || !CheckInEarthShadow(toJd, earth))
            return false;
        for (var jd = fromJd + (60 * Second); jd < toJd; jd += 60 * Second)
            if (!CheckInEarthShadow(jd, earth))
                return false;
        return true;
    }

    // Both positive within the shadow: the reach seen from the Earth's centre, and the cone seen from its point.
    private (double InReach, double InCone) Shadow(double jd, SolarObject earth)
    {
        var e = earth.GetPosition(jd, Vector3D.Zero);
        var f = GetPosition(jd, e);
        if (Vector3D.Dot(e, f) < 0)
            return (-1, -1);
        var apex = e / ShadowShare;
        var half = Math.Asin(1 / apex.Length);
        return ((Math.PI / 2) - half - (Angle(f, apex) - Math.Asin(Math.Min(1, Radius / f.Length))),
            half - (Angle(f - apex, -apex) - Math.Asin(Math.Min(1, Radius / (f - apex).Length))));

        static double Angle(Vector3D a, Vector3D b) => double.DegreesToRadians(SkyUtils.Angle(a, b));
    }
}
