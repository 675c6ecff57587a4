namespace Ostrel.Sky;

public static class TrustedPeriodExtension
{
    /// <summary>
    /// The part of a period in which the object's place is known: some days around now for satellites, all of it for most others, and nothing where elements
    /// are out of date.
    /// </summary>
    public static (double FromJd, double ToJd) TrustedPeriod(this SkyObject skyObject, double fromJd, double toJd)
    {
        if (skyObject is not SolarObject body)
            return (fromJd, toJd);
        var now = TimeUtils.GetNowJD();
        var (from, to) = (Math.Max(fromJd, body.MinInterval(now)), Math.Min(toJd, body.MaxInterval(now)));
        return from < to ? (from, to) : (fromJd, fromJd);
    }
}
