namespace Ostrel.Sky.Calendar;

/// <summary>Works out days on whatever thread calls it, one at a time.</summary>
internal sealed class DayWorker() : CachedDayInfoProvider(null)
{
    private Location? _location;
    private AstronomyTimeZoneInfo? _zone;

    public DayLight Find(LocalDay day, SkyParams place)
    {
        if (_location != place.Location || !Equals(_zone, place.TimeZone))
            Reset();
        (_location, _zone) = (place.Location, place.TimeZone);
        var param = new SkyParams(day.Start(_zone), place);
        return new(MoonFullInfo(param), VisibilityInfo(param));
    }
}
