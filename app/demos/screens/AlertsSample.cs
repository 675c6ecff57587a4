/*
 * Opens each dialog from a button and writes its result in the room when the callback comes. Fill
 * adds the late services, asks the calendar for an update and makes the buttons. The two simple
 * dialogs go through room.Alerts, the others through controllers taken from ServiceInitializer;
 * where one of these is null, nothing opens. Both reminder buttons share OpenReminderAlert, which
 * tells them apart by the name of their scene object.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel;

/// <summary>The dialogs of the program, each with a button. What one answers stands below.</summary>
internal static class AlertsSample
{
    private const int London = 2643743;
    private const string Creation = "AlertCreateReminder";

    [Scene("Alerts", "Every dialog, each with a button")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("Alerts", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        // The value is dropped: the property is read for what its getter does, before any button
        // needs it.
        _ = room.Alerts;
        ServiceInitializer.Require<ICalendarDataProvider>().Update();
        room.AddButton("OK", () => OpenOkAlert(room));
        room.AddButton("OK or Cancel", () => OpenOkCancelAlert(room));
        room.AddButton("Coordinates", () => OpenSetLocationAlert(room));
        room.AddButton("Date and time", () => OpenSetDateTimeAlert(room));

        // The dialog for a new reminder and the one for a known one are told apart by the button.
        Button create = null!, change = null!;
        // The handler captures the variable and not its value, so it finds the button there at a
        // click, though the variable is still null when the handler is made.
        create = room.AddButton("Create reminder", () => OpenReminderAlert(room, create));
        // OpenReminderAlert compares this name; without it, this button would open the dialog for
        // a known reminder.
        create.SceneObject.Name = Creation;
        change = room.AddButton("Change reminder", () => OpenReminderAlert(room, change));
        OpenOkAlert(room);
    }

    private static void OpenOkAlert(SampleRoom room) =>
        room.Alerts.ShowAlertOk("AlertOk", Localization.Localize("ALERT_OK_TITLE"), Localization.Localize("ALERT_OK_TEXT"), action =>
        {
            if (action == Alert.ButtonOk)
                room.SayError("Result Ok");
        });

    private static void OpenOkCancelAlert(SampleRoom room) =>
        room.Alerts.ShowAlert("AlertOkCancel", Localization.Localize("ALERT_OK_CANCEL_TITLE"), Localization.Localize("ALERT_OK_CANCEL_TEXT"),
            Localization.Localize("COMMON_OK", "common"), Localization.Localize("COMMON_CANCEL", "common"), action =>
        {
            // Any other action writes nothing.
            if (action is Alert.ButtonOk or Alert.ButtonCancel)
                room.SayError(action == Alert.ButtonOk ? "Result Ok" : "Result Cancel");
        });

    private static void OpenSetLocationAlert(SampleRoom room) => ServiceInitializer.Instance<ILocationAlertController>()?.SetCoordinates(new(),
        (success, location) => room.Say($"OpenSetLocationAlert.Result: {success} param: {location}"), null);

    /// <summary>
    /// Invariant keeps the point in the Julian date, as in 2460000.5, where some cultures would
    /// write a comma.
    /// </summary>
    private static void OpenSetDateTimeAlert(SampleRoom room) => ServiceInitializer.Instance<IDateTimeAlertController>()?.SetDateTime(
        new(TimeUtils.GetNowJD(), null, null), allowToSwitch: true,
        (success, param, _) => room.Say(FormattableString.Invariant($"OpenSetDateTimeAlert.Result: {success} param: {param.Jd}")), isNow: true, null, null);

    /// <remarks>The sky moves to London, and stays there.</remarks>
    private static void OpenReminderAlert(SampleRoom room, Button who)
    {
        // Without the database or the place it ends here, before the sky has been moved.
        if (LocationsDB.Instance?.GetLocation(London) is not { } place)
            return;
        ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation = place;
        // The reminder gets the present moment, the same place as the sky and that place's own
        // time zone.
        var at = new SkyParams(TimeUtils.GetNowJD(), place, AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!));
        var reminder = new Notification("test", at, ServiceInitializer.Require<IObjects>().Moon, NotificationType.Object_Custom);
        if (ServiceInitializer.Instance<IReminderAlertController>() is not { } alerts)
            return;
        if (who.SceneObject.Name == Creation)
            alerts.CreateReminder(reminder, Tell);
        else
            alerts.EditReminder(reminder, Tell);

        void Tell(bool success) => room.SayError($"Result: {success}");
    }
}
