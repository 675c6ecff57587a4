/*
 * Shows the list of reminders and lets the user add one for a coming calendar event. Create sets
 * the place, searches day by day from tomorrow for an event, and passes the reminder to the alert
 * controller, whose callback adds it to the provider and refreshes the list. The day reached is
 * kept between clicks, so each click goes on from there.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel;

/// <summary>The user's reminders. The button makes one for the next event of the calendar, from tomorrow on, and asks for its time.</summary>
internal static class NotificationsListSample
{
    private const int London = 2643743, MostDays = 500;

    [Scene("NotificationsList", "The list of reminders")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("NotificationsList", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        // Days after tomorrow at which the search stands, shared by all calls of Create.
        var (alerts, days) = (room.Alerts, 0);
        _ = room.Screen;
        var calendar = ServiceInitializer.Require<ICalendarDataProvider>();
        calendar.Update();
        var reminders = ServiceInitializer.Require<INotificationProvider>();
        var list = room.Middle.AddReminders();
        list.Init(reminders, null);
        room.AddButton("Create", Create);
        Create();

        void Create()
        {
            // Does nothing while an alert is open, so clicks cannot stack up questions, or when
            // the place is not in the database.
            if (alerts.IsAlertOpened || LocationsDB.Instance?.GetLocation(London) is not { } place)
                return;
            ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation = place;
            // A Julian date counts in days, so adding 1 gives the same time tomorrow.
            var tomorrow = new SkyParams(TimeUtils.GetNowJD() + 1, place, AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!));
            Notification? made = null;
            while (made == null)
            {
                // The pattern matches only a list with at least one event; null and an empty list
                // both move on to the next day.
                if (calendar.GetEvents(tomorrow.Jd + days, startDuringPeriod: false) is [var first, ..])
                    made = new("Test", tomorrow, first, NotificationType.Event);
                else
                    days++;
                // Ends a search that finds nothing: when day 500 is empty too, days becomes 501
                // and the loop is left with a message.
                if (days <= MostDays)
                    continue;
                room.SayError("No Notification events!");
                break;
            }

            // Steps past the day just used. After an event on day 3, the next click starts at day
            // 4.
            days++;
            if (made == null)
                return;

            // Whatever one answers.
            ServiceInitializer.Instance<IReminderAlertController>()?.CreateReminder(made, _ =>
            {
                // Added before the refresh, because the list draws from this provider.
                reminders.Add(made);
                list.UpdateContent();
            });
        }
    }
}
