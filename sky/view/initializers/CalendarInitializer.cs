using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro.Initializers;

/// <summary>Keeps the calendar in the zone of the chosen place, with this month ready to be shown, and asks for its news once.</summary>
public sealed class CalendarInitializer
{
    public CalendarInitializer()
    {
        if (ServiceInitializer.Instance<ICalendarDataProvider>() is not { } calendar
            || ServiceInitializer.Instance<ISkyCore>() is not { LocationProvider: { } place })
            return;
        Follow();
        place.CurrentLocationChanged += _ =>
        {
            // The place of a photo isn't the user's.
            if (!SkyScreen.IsUsed)
                Follow();
        };
        calendar.Update();

        void Follow()
        {
            calendar.TimeZone = place.TimeZone;
            ServiceInitializer.Instance<ThreadDayInfoProvider>()?.PrepareMonth(new(TimeUtils.GetNowJD(), place.CurrentLocation, place.TimeZone));
        }
    }
}
