namespace Ostrel.Sky;

/// <summary>How long the place of an object is known.</summary>
public static class SkyObjectValidIntervalExtensions
{
    public static bool HasLimitedInterval(this SkyObject obj) => obj is Satellite or SatelliteGroup;

    /// <summary>Julian dates; null once the elements of a satellite are out of date, and for all else, whose place is always known.</summary>
    public static (double Min, double Max)? ValidInterval(this SkyObject obj, double nowJd) =>
        obj.HasLimitedInterval() && obj is SolarObject body && body.MinInterval(nowJd) is var min && body.MaxInterval(nowJd) is var max && min < max
            ? (min, max)
            : null;
}
