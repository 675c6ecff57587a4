namespace Ostrel.Sky;

/// <summary>How long the place of an object is known.</summary>
public static class SkyObjectValidIntervalExtensions
{
    public static bool HasLimitedInterval(this SkyObject obj) => obj is Satellite or SatelliteGroup;

    /// <summary>Julian dates; null once the elements of a satellite are out of date, and for all else, whose place is always known.</summary>
    public static (double Min, double Max)? ValidInterval(this SkyObject obj, double nowJd) => obj switch
    {
        ISatelliteValidInterval known => known.ValidInterval(nowJd),
        Satellite satellite => Checked(SatelliteInterval.MinInterval(satellite.MinJd, nowJd), SatelliteInterval.MaxInterval(satellite.MaxJd, nowJd)),
        SatelliteGroup group when group.IsValidTimeInterval(nowJd, nowJd) =>
            Checked(SatelliteInterval.MinInterval(null, nowJd), SatelliteInterval.MaxInterval(null, nowJd)),
        _ => null,
    };

    private static (double, double)? Checked(double min, double max) => min < max ? (min, max) : null;
}
