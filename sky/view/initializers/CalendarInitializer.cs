using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro.Initializers;

/// <summary>Keeps the calendar in the zone of the chosen place, and asks for its news once.</summary>
public sealed class CalendarInitializer
{
    public CalendarInitializer()
    {
        if (ServiceInitializer.Instance<ICalendarDataProvider>() is not { } calendar
            || ServiceInitializer.Instance<ISkyCore>() is not { LocationProvider: { } place })
            return;
        calendar.TimeZone = place.TimeZone;
        place.CurrentLocationChanged += _ => calendar.TimeZone = place.TimeZone;
        calendar.Update();
    }
}
