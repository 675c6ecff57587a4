namespace Ostrel.Sky;

/// <summary>Between which dates an element set may be trusted: whole Julian days around now, or around the moment of the photo that is drawn.</summary>
public static class SatelliteInterval
{
    // Other threads go on with the passes of today.
    [ThreadStatic]
    private static double? _photoJd;

    static SatelliteInterval() => Engine.OnReset(static () => PhotoJd = null);

    /// <summary>While the sky is that of a photo, on this thread: it takes the place of now, whatever callers say, for a photo keeps its satellites.</summary>
    public static double? PhotoJd { get => _photoJd; set => _photoJd = value; }

    public static double MinInterval(double? minJd, double nowJd) =>
        Math.Ceiling(Math.Max(minJd ?? double.NegativeInfinity, (PhotoJd ?? nowJd) - Satellite.ValidTimeInterval));
    public static double MaxInterval(double? maxJd, double nowJd) =>
        Math.Floor(Math.Min(maxJd ?? double.PositiveInfinity, (PhotoJd ?? nowJd) + Satellite.ValidTimeInterval));

    /// <summary>Null when its place isn't known now: a clock that such bounds hold would leap away from now.</summary>
    public static (double Min, double Max)? ValidInterval(SolarObject satellite, double nowJd)
    {
        var (min, max, middle) = (satellite.MinInterval(nowJd), satellite.MaxInterval(nowJd), PhotoJd ?? nowJd);
        return min <= middle && middle <= max ? (min, max) : null;
    }

    public static bool IsValidTimeInterval(Satellite satellite, double nowJd, double jd) =>
        jd <= MaxInterval(satellite.MaxJd, nowJd) && jd >= MinInterval(satellite.MinJd, nowJd);

    /// <summary>Chosen, it wouldn't hold the clock to other days than that of a moment.</summary>
    public static bool LeavesClockAt(this SkyObject obj, double jd, double nowJd) =>
        (obj as ISatelliteValidInterval)?.ValidInterval(nowJd) is not { } interval || (interval.Min <= jd && jd <= interval.Max);

    /// <summary>Satellites have one only as long as their elements hold.</summary>
    public static bool IsPlaceKnown(this SkyObject obj, ITimeData data) => obj.PlaceKnown(data.Jd) != Known.NotAtAll;
}
