namespace Ostrel.Sky;

/// <summary>Between which dates an element set may be trusted: whole Julian days around now.</summary>
public static class SatelliteInterval
{
    public static double MinInterval(double? minJd, double nowJd) =>
        Math.Ceiling(Math.Max(minJd ?? double.NegativeInfinity, nowJd - Satellite.ValidTimeInterval));
    public static double MaxInterval(double? maxJd, double nowJd) =>
        Math.Floor(Math.Min(maxJd ?? double.PositiveInfinity, nowJd + Satellite.ValidTimeInterval));

    /// <summary>Null when its place isn't known now: a clock that such bounds hold would leap away from now.</summary>
    public static (double Min, double Max)? ValidInterval(SolarObject satellite, double nowJd)
    {
        var (min, max) = (satellite.MinInterval(nowJd), satellite.MaxInterval(nowJd));
        return min <= nowJd && nowJd <= max ? (min, max) : null;
    }

    public static bool IsValidTimeInterval(Satellite satellite, double nowJd, double jd) =>
        jd <= MaxInterval(satellite.MaxJd, nowJd) && jd >= MinInterval(satellite.MinJd, nowJd);

    /// <summary>Satellites have one only as long as their elements hold.</summary>
    public static bool IsPlaceKnown(this SkyObject obj, ITimeData data) => obj is not SolarObject body || body.IsValidTimeInterval(data.NowJd, data.Jd);
}
