using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Calendar;

/// <summary>Works everything out when it is asked, on the caller's thread, with sky objects of its own.</summary>
public partial class BaseDayInfoProvider : IDayInfoProvider
{
    private readonly ICalendarDataProvider? _calendarDataProvider;
    private DayEvents? _index;

    public BaseDayInfoProvider() : this(ServiceInitializer.Instance<ICalendarDataProvider>()) { }

    /// <param name="calendarDataProvider">Null for one that is only asked for Sun and Moon.</param>
    protected BaseDayInfoProvider(ICalendarDataProvider? calendarDataProvider)
    {
        _calendarDataProvider = calendarDataProvider;
        if (calendarDataProvider != null)
            calendarDataProvider.CalendarDataUpdated += CalendarDataUpdatedHandler;
    }

    public void GetEvents(SkyParams param, EventsCompletionHandler? completion)
    {
        var events = EventsIn(param.TimeZone);
        completion?.Invoke(param, SeenOn(LocalDay.Of(param), events, param));
    }

    public void GetMeteorShowers(SkyParams param, MeteorShowersCompletionHandler? completion)
    {
        var events = EventsIn(param.TimeZone);
        completion?.Invoke(param, events.MeteorsOf(LocalDay.Of(param)));
    }

    /// <summary>What each place sees at its own time belongs to the day that its row tells: a meeting often to that of the evening before its exact minute, and
    /// an eclipse that begins before midnight to the next one where it is seen after it. All stand in the order of the times that their rows tell.</summary>
    /// <remarks>Main thread.</remarks>
    public static IReadOnlyList<CalendarEvent> SeenOn(LocalDay day, DayEvents events, SkyParams place)
    {
        var (before, own, after) = (events.EventsOf(day.Add(-1)), events.EventsOf(day), events.EventsOf(day.Add(1)));
        if (!before.Concat(own).Concat(after).Any(static e => e.IsToldByPlace()) || ServiceInitializer.Instance<ISkyCore>()?.Navigator is not { } navigator)
            return own;
        return [.. before.Where(IsSeenThen).Concat(own.Where(e => !e.IsToldByPlace() || IsSeenThen(e))).Concat(after.Where(IsSeenThen))
            .OrderBy(e => EventsHere.Of(e, place, navigator).ToldAt)];

        bool IsSeenThen(CalendarEvent e) => e.IsToldByPlace() && LocalDay.Of(EventsHere.Of(e, place, navigator).ToldAt, place.TimeZone) == day;
    }

    public virtual void Reset() => _index = null;

    /// <summary>The index for a zone. It is built once, and again after news.</summary>
    protected virtual DayEvents EventsIn(AstronomyTimeZoneInfo? zone)
    {
        if (_index is { } known && Equals(known.Zone, zone))
            return known;
        _index = BuildIndex(zone);
        AskForNews();
        return _index;
    }

    protected void AskForNews() => _calendarDataProvider?.Update();

    /// <summary>Any thread.</summary>
    protected DayEvents BuildIndex(AstronomyTimeZoneInfo? zone)
    {
        var cache = new SkyObjectCache();
        return new(_calendarDataProvider?.GetEvents() ?? [], zone,
            e => e.Objects?.Find(static it => it != CalendarEventObject.Earth) is { } shower ? cache.Get(shower) as Meteor : null);
    }

    /// <summary>The stored events have changed.</summary>
    protected virtual void ForgetEvents() => _index = null;

    private void CalendarDataUpdatedHandler(ICalendarDataProvider calendarDataProvider, bool success, bool notModified)
    {
        if (success && !notModified)
            ForgetEvents();
    }
}
