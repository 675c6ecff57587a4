using Ostrel.Astronomy;
using static Ostrel.AstroConstants;

namespace Ostrel.Sky;

/// <summary>Sunrise, transit and sunset from the hour angle at noon, refined once: quick enough for a whole calendar.</summary>
public static class SunRiseSet
{
    /// <summary>In place of the hour of an event that doesn't happen: above the horizon all day, or below it.</summary>
    private const double Never = 100;
    private const double HoursPerRadian = 12 / Math.PI;

    /// <summary>Hours of the local clock on the day that starts at the date.</summary>
    public static (double Rise, double Transit, double Set) RiseSetTime(SolarObject obj,
        SkyParams param, INavigator navigator, SolarObject earth, bool hasAtmosphere, double targetAngle)
    {
        if (obj.Id != BodyId.Sun)
            throw new ArgumentException("Works only for Sun");
        var (rise, transit, set) = At(0.5);
        if (Math.Abs(rise) < Never)
            rise = At(rise / 24).Rise;
        if (Math.Abs(set) < Never)
            set = At(set / 24).Set;
        return (rise, transit, set);

        (double Rise, double Transit, double Set) At(double dayShare) =>
            FindRiseSet(obj, param.Jd + dayShare, navigator, earth, param.Location!, param.TimeZone!, hasAtmosphere, targetAngle);
    }

    public static (double Rise, double Transit, double Set) FindRiseSet(SolarObject obj, double jd, INavigator navigator, SolarObject earth, Location location,
        AstronomyTimeZoneInfo timeZone, bool hasAtmosphere, double targetAngle)
    {
        const double NoAngle = 1e-5;
        var height = Math.Abs(targetAngle) > NoAngle ? double.DegreesToRadians(targetAngle)
            : obj.Id == BodyId.Sun ? -obj.AngularSize(jd, navigator) / 2
            : obj.Id == BodyId.Moon ? 0.01206240679284581
            : 0;
        if (hasAtmosphere)
            height += double.DegreesToRadians(Refraction.BackwardCorrection(0, 1013, 15));

        var clock = MeanSolarDay(earth, jd) / SiderealDay(earth, jd);
        var (longitude, declination) = RectToSphe(SiderealPosGeometric(obj, jd, navigator, location));
        var hours = ((2 * Math.PI) - longitude) * HoursPerRadian;
        if (hours > 24)
            hours -= 24;
        if (hours > 12)
            hours -= 24;
        var transit = MathEx.Remainder(((jd - Math.Floor(jd)) * 24) - (clock * hours) + TimeUtils.LocalZoneHour(jd, timeZone) + 12, 24);

        var latitude = double.DegreesToRadians(location.Latitude);
        var cosine = (Math.Sin(height) - (Math.Sin(latitude) * Math.Sin(declination))) / (Math.Cos(latitude) * Math.Cos(declination));
        if (cosine < -1)
            return (Never, transit, Never);
        if (cosine > 1)
            return (-Never, transit, -Never);
        var arc = clock * Math.Acos(cosine) * HoursPerRadian;
        return (transit - arc, transit, transit + arc);
    }

    /// <summary>Days from noon to noon on a body that turns and goes round the Sun.</summary>
    public static double MeanSolarDay(SolarObject obj, double jd)
    {
        if (obj.Id == BodyId.Sun)
            return 1;
        var (turn, year) = (SiderealDay(obj, jd), SiderealPeriod(obj, jd));
        if (obj.IsMoon)
        {
            var turns = (obj.Parent(jd)?.Period(jd) ?? year) / turn;
            return turn * turns / (turns - 1);
        }
        var sense = obj.Id is BodyId.Venus or BodyId.Pluto ? -1 : 1;
        return turn * sense / (1 - (Math.Abs(turn / year) * sense));
    }

    /// <summary>Days of one turn against the stars.</summary>
    public static double SiderealDay(SolarObject obj, double jd) => obj.Id == BodyId.Sun ? 27.2754 : obj.SpinPeriod(jd);

    /// <summary>Days of one way round.</summary>
    public static double SiderealPeriod(SolarObject obj, double jd) => obj.Id == BodyId.Sun ? 1 : obj.Period(jd);

    /// <summary>Greenwich mean sidereal time in degrees.</summary>
    public static double SiderealTime(double jd)
    {
        var t = (AstroDate.JDtoTDB(jd) - AstroConstants.J2000) / 36525;
        var u = (jd - AstroConstants.J2000) / 36525;
        var seconds = ((jd - Math.Floor(jd) + 0.5) * SecondsPerDay) + 24110.5493771 + (8640184.79447825 * u) + (307.4771013 * (t - u))
            + (t * t * (0.09277211 + (t * (-2.926e-7 + (t * (-1.99708e-6 - (t * 2.454e-9)))))));
        return MathEx.CircleRemainder(seconds / 240, 360);
    }

    /// <summary>Radians.</summary>
    public static double LocalSiderealTime(double jd, Location location) => double.DegreesToRadians(SiderealTime(jd) + location.Longitude);

    // Places below are seen from the observer, in astronomical units, right-handed with the pole on the third axis.

    /// <summary>In the equator of date, turned to the meridian of a place: its longitude grows against the hour angle.</summary>
    public static Vector3D SiderealPosGeometric(SolarObject obj, double jd, INavigator navigator, Location location) =>
        QuaternionD.ZRotation(-LocalSiderealTime(jd, location)) * J2000ToEquinoxEqu(obj, jd, navigator);

    public static Vector3D J2000ToEquinoxEqu(SolarObject obj, double jd, INavigator navigator) =>
        QuaternionD.Conjugate(EquatorOrientation(jd)) * EclipticPos(obj, jd, navigator);
    public static Vector3D J2000EquatorialPos(SolarObject obj, double jd, INavigator navigator) =>
        AstroConstants.Vsop87ToJ2000Rot * EclipticPos(obj, jd, navigator);

    /// <summary>From the equator of date to the ecliptic of J2000.</summary>
    public static QuaternionD EquatorOrientation(double jd)
    {
        var p = Precession.PrecessionAnglesVondrak(AstroDate.JDtoTDB(jd));
        return QuaternionD.ZRotation(-p.W) * QuaternionD.XRotation(-p.Z) * QuaternionD.ZRotation(p.Y);
    }

    /// <summary>Radians.</summary>
    public static (double Longitude, double Latitude) RectToSphe(Vector3D pos) => (Math.Atan2(pos.Y, pos.X), Math.Asin(pos.Z / pos.Length));
    public static Vector3D SpheToRect(double ra, double dec) => new(Math.Cos(ra) * Math.Cos(dec), Math.Sin(ra) * Math.Cos(dec), Math.Sin(dec));

    private static Vector3D EclipticPos(SolarObject obj, double jd, INavigator navigator)
    {
        var v = obj.GetPosition(jd, Vector3D.Zero) - navigator.Center(jd) - navigator.Position(jd);
        return new Vector3D(-v.X, -v.Z, v.Y) / AstroConstants.AU;
    }
}
