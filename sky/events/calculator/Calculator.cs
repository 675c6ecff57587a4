using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>Answers for one observer when objects rise, stand highest and set, what is up at night, the Moon's phase, and what of an eclipse is seen.</summary>
/// <remarks>Belongs to one thread, as its cache of objects and its navigator do. Julian dates in UTC, altitudes in degrees.</remarks>
public sealed partial class Calculator(SkyObjectCache skyObjectCache)
{
    public const double CivilDawnElevationDeg = -6;

    /// <summary>Under it an event keeps the moment of its maximum.</summary>
    public const string CulminationJdKey = "CulminationJd";

    public Location? Location { get; set; }
    public AstronomyTimeZoneInfo? TimeZoneInfo { get; set; }
    public INavigator? Navigator { get; set; }
    public SkyObjectCache SkyObjectCache { get; } = skyObjectCache;
    public AzimuthAltitudeInverseCalculator AzAltInverseCalculator => field ??= new();

    /// <summary>Null without a cache.</summary>
    public static Calculator? Create(SkyObjectCache? skyObjectCache) => skyObjectCache == null ? null : new(skyObjectCache);

    /// <returns>False, and nothing changed, without a place or a navigator.</returns>
    public bool SetLocation(Location? location, AstronomyTimeZoneInfo? timeZone, INavigator? navigator)
    {
        if (location == null || navigator == null)
            return false;
        (Location, TimeZoneInfo, Navigator) = (location, timeZone, navigator);
        return true;
    }

    public SkyObject? GetSkyObject(CalendarEventObject? eventObject) => SkyObjectCache.Get(eventObject);

    /// <summary>That of the upper limb for bodies with a disc, as it counts for rise and set.</summary>
    public double? CalcAltitude(CalendarEventObject? eventObject, double jd) =>
        Navigator != null && GetSkyObject(eventObject) is { } skyObject ? skyObject.GetCorrectedAltitude(jd, Navigator) : null;

    /// <summary>Whatever isn't known stands on the horizon.</summary>
    private Func<double, double> AltitudeOver(CalendarEventObject? eventObject, double altitude)
    {
        var (navigator, skyObject) = (Navigator, GetSkyObject(eventObject));
        return navigator == null || skyObject == null ? _ => -altitude : jd => skyObject.GetCorrectedAltitude(jd, navigator) - altitude;
    }
}
