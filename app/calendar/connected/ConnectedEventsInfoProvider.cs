using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Files a few events under the same days as the calendar.</summary>
public sealed class ConnectedEventsInfoProvider
{
    private CalendarEvent[] _events = [];
    private DayEvents? _days;

    public void Init(CalendarEvent[] events) => (_events, _days) = (events, null);

    /// <summary>Answers at once.</summary>
    public void GetEvents(SkyParams param, EventsCompletionHandler completion)
    {
        // Days belong to a zone.
        if (_days == null || !Equals(_days.Zone, param.TimeZone))
            _days = new(_events, param.TimeZone, static _ => null);
        completion(param, BaseDayInfoProvider.SeenOn(LocalDay.Of(param), _days, param));
    }
}
