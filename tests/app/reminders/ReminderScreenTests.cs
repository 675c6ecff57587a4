using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.UI.Controls.Notifications;
using Ostrel.Service.Notification;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Where reminders are set, and what the list shows of them.</summary>
public sealed class ReminderScreenTests : ReminderTest
{
    private static ISkyObjectAutoNotificationProvider Passes => ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>()!;

    [Fact]
    public void A_time_that_is_held_anywhere_asks_for_a_reminder_of_it()
    {
        var station = Objects.SkyObject(SkyObjectType.Satellite, SpaceStation)!;

        // Old elements lead nowhere.
        string PlaceIn(int days) =>
            new Notification("x", new(Core.TimeProvider.NowJd + days, Greenwich, London), station, NotificationType.Object_Custom).FormatAltAzm();
        Assert.Contains("°", PlaceIn(0));
        Assert.Equal(Localization.Localize("ORBIT_OUT_OF_DATE"), PlaceIn(90));

        // A pass begins at the horizon, to a second of arc.
        Assert.Equal(["0°", "−0°50'", "+10°", "+56°"], new[] { -1.14 / 3600, -49.6 / 60, 9.996, 55.84 }.Select(ReminderTexts.FormatAltitude));

        // Jupiter over Sydney's north.
        var north = new Notification("x", new(new AstroDate(2026, 12, 25, 17, 36, 0, London).Jd, new(-33.87, 151.21, 0), London),
            Objects.SkyObject(SkyObjectType.Planet, 5), NotificationType.Object_Max);
        Assert.EndsWith("Azimuth 0°", north.FormatAltAzm(), StringComparison.Ordinal);
        foreach (var state in new IPanelState[]
        {
            new ObjectInfoCardState(Objects.Moon!, NavigationSource.Sky) { TabName = "1" },
            new EventInfoCardState(Eclipse, NavigationSource.Item),
            new CalendarPanelState("1", NavigationSource.Button),
            new VisibleTonightViewState(NavigationSource.Button, DirectionSelectionStatus.None, default, default, restoreTime: false),
            new SearchPanelState(NavigationSource.Button),
            new PassesViewState(station, (Core.SkyParamsProvider().Now, true), NavigationSource.Button),
            new ObjectInfoCardState(station, NavigationSource.Sky) { TabName = "2" },
        })
        {
            Open(state);
            // Rows still come while the list is worked out: a time that has moved below the pointer is held again.
            Assert.True(Stage.StepUntil(() => Times().Count > 0), $"{state.PanelType} shows no times");
            var isAsked = false;
            for (var tries = 0; tries < 10 && !isAsked; tries++)
            {
                foreach (var time in Times().TakeWhile(_ => !isAsked))
                {
                    Stage.Drag(time.ScreenMiddle, time.ScreenMiddle, 1.7);
                    Stage.Step(20);
                    isAsked = Dialog != null;
                    if (isAsked)
                        Stage.Press(Key.Escape);
                    Stage.Step(20);
                }
            }

            Assert.True(isAsked, $"{state.PanelType} asks for nothing");
            if (state is not ObjectInfoCardState { TabName: "2" })
                Navigation.BackToMainScreen();
            Settle();
        }

        // One click on the bell below the passes asks for all of them.
        Click(SceneObject.FindAny<PassesListContainer>()!.PassesReminderButton!);
        Stage.Step(20);
        Assert.True(Dialog!.Notification.IsAutomatic);
        Click(Dialog.OkButton!);
        Assert.True(Stage.StepUntil(() => Reminders.Notifications.Length == 16));
        Navigation.BackToMainScreen();
        Settle();

        // The time machine's own moment lies ahead.
        Core.TimeProvider.Jd = Moonrise;
        Stage.Step(5);
        Click(SceneObject.FindAny<TimeMachine>()!.UpBell);
        Stage.Step(20);
        Assert.Equal(Moonrise, Dialog!.Notification.Param.Jd, SkyParams.Minute);
        Dialog.Edit.Text = "  ";
        Stage.Step();
        Assert.Equal((false, Localization.Localize("REMINDER_ALERT_NAME_NEEDED", "alerts")),
            (((ButtonDisabled)Dialog.OkButton!).Enabled, Dialog.IntervalText.Text));
        Stage.Press(Key.Escape);
        Stage.Step(20);

        // A time that was clicked before may be told twice, with half an hour and an hour to go.
        ServiceInitializer.Instance<ISelector>()!.Select(Objects.Moon!);
        Stage.Step(60);
        Reminders.PrepareNotification(Objects.Moon!, new(Moonrise, Greenwich, London), NotificationType.Object_Rise);
        Core.TimeProvider.Jd = Moonrise;
        Stage.Step(5);
        foreach (var isLater in new[] { false, true })
        {
            Click(SceneObject.FindAny<TimeMachine>()!.UpBell);
            Stage.Step(20);
            if (isLater)
                Click(Dialog!.Slider);
            Stage.Step(5);
            Click(Dialog!.OkButton!);
            Stage.Step(30);
        }

        Assert.Equal([30, 60], NotificationScript.Instance!.ScheduledLocalNotifications
            .Select(static it => Notification.FromLocal(it, null, Objects)!).Where(static it => !it.IsAutomatic).Select(static it => it.AlertTime).Order());
    }

    /// <summary>The pass at 16:46 begins too soon for half an hour's notice, and the next one comes at 18:23.</summary>
    [Fact]
    public void Who_asks_for_passes_learns_when_the_first_reminder_comes()
    {
        WallClock.Utc = new(2026, 11, 24, 16, 30, 0, DateTimeKind.Utc);
        Stage.Step(5);
        var template = Passes.CreateTemplateNotification((SkyObjectType.Satellite, SpaceStation), Greenwich, London)!;
        ServiceInitializer.Instance<IReminderAlertController>()!.CreateReminderForSave(template, null, ReminderSource.Passes_All);
        Stage.Step(20);
        Click(Dialog!.OkButton!);
        Assert.True(Stage.StepUntil(() => SceneObject.FindAny<InfoNotice>()?.Message.Contains("The reminder is set.", StringComparison.Ordinal) == true));
        var told = SceneObject.FindAny<InfoNotice>()!.Message;
        Assert.True(Regex.IsMatch(told, "Reminder: .*, 2026, 17:5[0-9]$"), told);
    }

    /// <summary>For passes it is rounded to an hour.</summary>
    [Fact]
    public void A_lead_time_that_nobody_touched_stays_the_usual_one()
    {
        var usual = ServiceInitializer.Require<IReminderSettings>().OffsetReminder;
        usual.Value = 90;
        var template = Passes.CreateTemplateNotification((SkyObjectType.Satellite, SpaceStation), Greenwich, London)!;
        ServiceInitializer.Instance<IReminderAlertController>()!.CreateReminderForSave(template, null, ReminderSource.Passes_All);
        Stage.Step(20);
        Assert.Equal(60, Dialog!.Notification.AlertTime);
        Click(Dialog.OkButton!);
        Stage.Step(30);
        Assert.Equal(90, usual.Value);
    }

    [Fact]
    public void A_lead_time_that_would_be_over_before_the_dialog_is_read_isnt_proposed()
    {
        var soon = new Notification("Moon", new(Core.TimeProvider.NowJd + (5.5 / 1440), Greenwich, London), Objects.Moon, NotificationType.Object_Custom);
        ServiceInitializer.Instance<IReminderAlertController>()!.CreateReminderForSave(soon, null, ReminderSource.Passes_All);
        Stage.Step(20);
        Assert.Equal(0, Dialog!.Notification.AlertTime);
    }

    [Fact]
    public void The_list_follows_what_becomes_of_the_reminders()
    {
        Reminders.Add(new("Moon rises", new(Moonrise, Greenwich, London), Objects.Moon, NotificationType.Object_Rise));
        Reminders.Add(new("Moon <3 & Venus", new(Moonrise - 100, Greenwich, London), new System.Numerics.Vector2(5, 20), 1));
        Reminders.Add(new("An eclipse", new(Eclipse.StartDate, Greenwich, London), Eclipse, Objects.Sun, NotificationType.Event));
        var template = Passes.CreateTemplateNotification((SkyObjectType.Satellite, SpaceStation), Greenwich, London)!;
        template.Name = "The station";
        Passes.AddOrUpdate(template, null);
        Assert.True(Stage.StepUntil(() => Reminders.Notifications.Length == 19));

        Open(new MainMenuState(NavigationSource.Button, 0));
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        Click(texts.First(static it => it.Text == "Reminders"));
        Settle();
        Assert.Equal(["The station", "Moon <3 & Venus", "Moon rises", "An eclipse"], Rows.Select(static it => it.Title!.Text));
        Assert.Equal(["ISS", "Moon"], new[] { Rows[0], Rows[2] }.Select(static it => it.Object!.Text));
        Assert.StartsWith("Altitude ", Rows[1].Object!.Text);
        Assert.Equal(("Mar 27, 2027, 0:08", "Mar 26, 23:38 (30 min)"), (Rows[2].Time!.Text, Rows[2].Interval!.Text));
        Assert.Equal("Nov 24, 2026, 16:46", Rows[0].Time!.Text);

        // New rows are right at once, since a screen that opens shows a picture of its first layout.
        var (list, lines) = (SceneObject.FindAny<NotificationsList>()!, Rows.ConvertAll(static it => it.Title!.BorderMax.Y));
        list.ResetContent();
        list.Layout(list.Parent);
        Assert.Equal(lines, Rows.ConvertAll(static it => it.Title!.BorderMax.Y));

        // A name for each kind.
        foreach (var row in new[] { 0, 2 })
        {
            Click(Rows[row].EditButton!);
            Stage.Step(20);
            Dialog!.Edit.Text = "Look up";
            Stage.Step(2);
            Click(Dialog.OkButton!);
            Assert.True(Stage.StepUntil(() => Rows.Count == 4 && Rows[row].Title!.Text == "Look up"));
            Stage.Step(20);
        }

        // Each kind leads to its moment, and the way back to the list.
        foreach (var row in new[] { 0, 1, 2 })
        {
            Click(Rows[row].FrameButton!);
            Stage.Step(20);
            Click(SceneObject.FindAny<Alert>()!.OkButton!);
            Assert.True(Stage.StepUntil(() => Navigation.TopPanel!.IsMinimized));
            Stage.Step(10);
            Assert.Equal(Reminders.Notifications.Where(static it => !it.IsAutomatic).Select(static it => it.Param.Jd).Prepend(FirstPass).ElementAt(row),
                Core.TimeProvider.Jd, SkyParams.Minute);
            Navigation.MaximizeTopPanel();
            Settle();
        }

        // It has passed. No desktop tells it here, so the window does, and the row is that of the next one.
        Stage.Step(1, 5 * 3600);
        Answer("Look up", Key.Escape);
        Assert.True(Stage.StepUntil(() => Rows.Count == 4 && Rows[0].Time!.Text == "Nov 24, 2026, 18:23"));

        foreach (var left in new[] { 3, 2 })
        {
            Click(Rows[0].DeleteButton!);
            Stage.Step(20);
            Click(SceneObject.FindAny<Alert>()!.OkButton!);
            Assert.True(Stage.StepUntil(() => Rows.Count == left));
            Stage.Step(20);
        }

        Assert.Equal(["Look up", "An eclipse"], Reminders.Notifications.Select(static it => it.Name));

        // A long list stays where it is.
        for (var day = 1; day <= 20; day++)
            Reminders.Add(new($"{day}", new(Moonrise + day, Greenwich, London), Objects.Moon, NotificationType.Object_Custom));
        list.ScrollToPos(500, animated: false, discrete: false);
        Stage.Step(2);
        Reminders.Remove(Reminders.Notifications[^1]);
        Stage.Step(2);
        Assert.Equal((500, 21), (list.ScrollPosition, list.ItemCount(0)));

        // Once a clock that ran ahead is set right nothing is missed any more.
        foreach (var (days, isMissed) in new[] { (900, true), (-900, false) })
        {
            WallClock.Utc += TimeSpan.FromDays(days);
            Stage.Step(2);
            Assert.Equal(isMissed, Rows.Exists(static row => row.Interval!.Text == Localization.Localize("REMINDER_MISSED")));
        }

        // A month on nobody knows whether there are passes.
        WallClock.Utc += TimeSpan.FromDays(30);
        Passes.AddOrUpdate(template, null);
        list.ScrollToPos(0, animated: false, discrete: false);
        Assert.True(Stage.StepUntil(() => Rows.Any(IsOld)));
        Click(Rows.First(IsOld).EditButton!);
        Stage.Step(20);
        Assert.StartsWith(Old, Dialog!.IntervalText.Text, StringComparison.Ordinal);

        static bool IsOld(NotificationCell row) => row.Time!.Text.StartsWith(Old, StringComparison.Ordinal);
    }

    /// <summary>Its owner wants to be told later than it was set to, and is still choosing when the first time comes.</summary>
    [Fact]
    public void A_reminder_that_comes_due_while_it_is_edited_gets_its_new_time()
    {
        Reminders.Add(new("Moon", new(Core.TimeProvider.NowJd + (32 / 1440.0), Greenwich, London), Objects.Moon, NotificationType.Object_Custom));
        Open(new NotificationsPanelState(NavigationSource.Menu));
        Click(Rows[0].EditButton!);
        Stage.Step(30);
        Stage.Step(3, 60);
        Stage.Step(30);
        Assert.Empty(Reminders.Notifications);
        var slider = Dialog!.Slider;
        Stage.Click(slider.ScreenMiddle.X - (0.4f * slider.PixelSize.X), slider.ScreenMiddle.Y);
        Stage.Step(5);
        var lead = Dialog.Notification.AlertTime;
        Assert.InRange(lead, 5, 25);
        Click(Dialog.OkButton!);
        Stage.Step(60);
        var left = Assert.Single(Reminders.Notifications);
        Assert.Equal(("Moon", lead), (left.Name, left.AlertTime));
        Assert.Single(NotificationScript.Instance!.ScheduledLocalNotifications);

        // Its moment may come between the telling and the list, in one frame.
        WallClock.Utc = left.FireDate!.Value;
        SceneObject.FindAny<NotificationsList>()!.UpdateContent();
        Stage.Step(2);
        Assert.Empty(Rows);
    }

    private static double FirstPass => new AstroDate(2026, 11, 24, 16, 46, 20, London).Jd;

    private static List<HrefButton> Times()
    {
        var all = new List<HrefButton>();
        SceneObject.FindAll(all);
        return [.. all.Where(static it => it.ScreenMiddle is { X: > 0 and < 1280, Y: > 80 and < 800 }).OrderByDescending(static it => it.ScreenMiddle.X)];
    }
}
