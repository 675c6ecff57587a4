namespace Ostrel.Sky;

/// <summary>How long the place of an object is known.</summary>
public static class SkyObjectValidIntervalExtensions
{
    public static bool HasLimitedInterval(this SkyObject obj) => obj is ISatelliteValidInterval;

    /// <summary>Julian dates; null once the elements of a satellite are out of date, and for all else, whose place is always known.</summary>
    public static (double Min, double Max)? ValidInterval(this SkyObject obj, double nowJd) => (obj as ISatelliteValidInterval)?.ValidInterval(nowJd);
}
