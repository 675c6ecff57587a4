using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Keeps each night that was worked out. The present one is renewed after a minute, since what has set leaves the list.</summary>
public sealed class VisibleTonightDataProviderCached : VisibleTonightDataProvider
{
    // Days. By the clock on the wall: it goes on while the computer sleeps.
    private const double StaysNew = 1 / 1440.0;

    /// <summary>From the midnight before a night to its end, in days.</summary>
    private const double LongestNight = 1.5;

    private readonly Dictionary<(SkyParams, VisibleTonightParams), (CalendarEvent[] Events, bool IsShortened, double MadeJd)> _cache = [];
    private int _generation;

    public VisibleTonightDataProviderCached()
    {
        if (ServiceInitializer.Instance<IObjects>() is { } objects)
            objects.ObjectsUpdated += (type, _) =>
            {
                if (type is SkyObjectType.Satellite or SkyObjectType.Comet or SkyObjectType.Asteroid or SkyObjectType.Dwarf)
                    Clear();
            };
        ServiceInitializer.Instance<IObjects>()?.SatellitesLoader?.CategoryUpdated += _ => Clear();
        if (ServiceInitializer.Instance<ICalendarDataProvider>() is { } calendar)
            calendar.CalendarDataUpdated += (_, isSaved, isSame) =>
            {
                if (isSaved && !isSame)
                    Clear();
            };
    }

    public override IReadOnlyList<(CalendarEventObject Object, int Priority)>? AdditionalObjects
    {
        get => base.AdditionalObjects;
        set
        {
            if (!(value ?? []).SequenceEqual(base.AdditionalObjects ?? []))
                Clear();
            base.AdditionalObjects = value;
        }
    }

    public override void RequestSingleDayEvents(SkyParams param, VisibleTonightParams tonightParams, TavoroEventsReceivedCompletionHandler? completion)
    {
        // Of one kind, a night among several has fewer rows.
        var key = (param, new VisibleTonightParams(tonightParams)
        {
            TimeInterval = tonightParams.SkyObjectTypes == null ? VisibleTonightTimeInterval.OneDay : tonightParams.TimeInterval,
        });
        var now = TimeUtils.GetNowJD();
        if (_cache.TryGetValue(key, out var known) && ((IsWhole(now) && IsWhole(known.MadeJd)) || Math.Abs(now - known.MadeJd) <= StaysNew))
        {
            IsShortened |= known.IsShortened;
            completion?.Invoke(param, known.Events);
            return;
        }

        var generation = _generation;
        base.RequestSingleDayEvents(param, tonightParams, (_, events) =>
        {
            // What it was made of may have changed meanwhile. And a night that failed is tried again.
            if (generation == _generation && !HasFailed)
                _cache[key] = (events, IsNightShortened, now);
            completion?.Invoke(param, events);
        });

        // While the night is under way, what has set isn't listed.
        bool IsWhole(double jd) => jd - param.Jd is < 0 or > LongestNight;
    }

    private void Clear()
    {
        _cache.Clear();
        _generation++;
    }
}
