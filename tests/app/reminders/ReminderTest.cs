using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.UI.Controls.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The whole program at Greenwich: reminders are set, listed and followed with the mouse.</summary>
public abstract class ReminderTest : IDisposable
{
    protected const int SpaceStation = 25544;
    protected const string Old = "Its orbit is out of date.";

    protected static readonly Location Greenwich = new(2648000, "Greenwich", null, "Europe/London", "GB", 51.48, 0, 50);
    protected static readonly AstronomyTimeZoneInfo London = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London");

    protected readonly Stage Stage = new() { IsBlind = true };

    protected ReminderTest()
    {
        WallClock.Utc = new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(Stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        Stage.Step(5);
        Core.LocationProvider.CurrentLocation = Greenwich;
        Stage.Step(5);
    }

    protected static ISkyCore Core => ServiceInitializer.Instance<ISkyCore>()!;
    protected static IObjects Objects => ServiceInitializer.Instance<IObjects>()!;
    protected static INotificationProvider Reminders => ServiceInitializer.Instance<INotificationProvider>()!;
    protected static NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;
    protected static AlertReminder? Dialog => SceneObject.FindAny<AlertReminder>();

    public void Dispose() => Stage.Dispose();

    protected static double Moonrise => new AstroDate(2027, 3, 27, 0, 8, 0, London).Jd;
    protected static CalendarEvent Eclipse => ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvent("TotalSolarEclipse-0-2027-08-02")!;

    protected static List<NotificationCell> Rows
    {
        get
        {
            var rows = new List<NotificationCell>();
            SceneObject.FindAll(rows);
            return [.. rows.OrderByDescending(static it => it.ScreenMiddle.Y)];
        }
    }

    /// <summary>To a reminder whose time has come.</summary>
    protected void Answer(string name, Key key)
    {
        Assert.True(Stage.StepUntil(() => SceneObject.FindAny<AlertLocalNotification>()?.Title == name));
        Stage.Step(20);
        Stage.Press(key);
        Stage.Step(20);
    }

    protected void Click(Control control) => Stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);

    protected void Open(IPanelState state)
    {
        Navigation.Open(state);
        Settle();
    }

    protected void Settle() => Stage.ComeToRest(1, 10);
}
