using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.NoctovaPro.UI.Controls.Notifications;
using Ostrel.Service.Notification;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What a reminder is of: how it is named, and where it leads.</summary>
public sealed class ReminderSubjectTests : ReminderTest
{
    /// <summary>As the event's card does. The eclipse of July 2028 is one of the other side of the Earth.</summary>
    [Fact]
    public void An_event_that_is_not_seen_from_the_place_says_so_wherever_it_is_told()
    {
        var words = Localization.Localize("EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION");
        var dialogs = ServiceInitializer.Instance<IReminderAlertController>()!;
        var farAway = ServiceInitializer.Require<ICalendarDataProvider>().GetEvent("TotalSolarEclipse-0-2028-07-22")!;
        var station = (Satellite)Objects.SkyObject(SkyObjectType.Satellite, SpaceStation)!;
        var cairo = new Location(30.04, 31.24, 20, "Africa/Cairo", Location.Type.User);
        var passes = new SatelliteAppearancesProvider(station, new Navigator(new Observer(Objects.Earth!, cairo)), Objects.Sun);
        var now = Core.TimeProvider.NowJd;
        var shadow = passes.AllAppearances(int.MaxValue, now + 0.1, now + 7, London).First(pass => station.CheckIntervalInEarthShadow(pass.Rise, pass.Set));
        foreach (var (reminder, isSeen) in new[]
        {
            (About(Eclipse), true), (About(farAway), false),
            (Pass(passes.VisibleAppearances(1, now + 0.1, now + 7, London)[0].Rise), true), (Pass(shadow.Rise), false), (Pass(shadow.Set), false),
        })
        {
            var told = new List<string?>();
            dialogs.EditReminder(reminder, null);
            Stage.Step(20);
            told.Add(Dialog!.CoordinatesText.Text);
            Stage.Press(Key.Escape);
            Stage.Step(20);

            Reminders.Add(reminder);
            Open(new NotificationsPanelState(NavigationSource.Menu));
            told.Add(Assert.Single(Rows).Object!.Text);
            Assert.True(Stage.StepUntil(() => NotificationScript.Instance!.ScheduledLocalNotifications.Count == 1));
            told.Add(NotificationScript.Instance!.ScheduledLocalNotifications.Single().AlertBody!.Split('\n')[^1]);

            dialogs.CreateLocalNotification(reminder, static _ => { });
            Stage.Step(20);
            told.Add(SceneObject.FindAny<AlertLocalNotification>()!.CoordinatesText.Text);
            Stage.Press(Key.Escape);
            Stage.Step(20);
            Assert.All(told, text => Assert.Equal(isSeen, text != words));
            Reminders.Remove(reminder);
            Navigation.BackToMainScreen();
            Settle();
        }

        static Notification About(CalendarEvent e) => new("An eclipse", new(e.StartDate, Greenwich, London), e, Objects.Sun, NotificationType.Event);
        Notification Pass(double jd) => new("A pass", new(jd, cairo, London), station, NotificationType.Object_Custom);
    }

    /// <summary>Both dialogs have the name on top. One that the user has chosen doesn't say what it is about.</summary>
    [Theory]
    [InlineData("Total solar eclipse", "")]
    [InlineData("To Luxor!", "Total solar eclipse")]
    [InlineData("Moon rises", "", NotificationType.Object_Rise)]
    [InlineData("Moonlight", "Moon", NotificationType.Object_Rise)]
    public void A_dialog_tells_its_subject_once(string name, string told, NotificationType type = NotificationType.Event)
    {
        var dialogs = ServiceInitializer.Require<IReminderAlertController>();
        var reminder = type == NotificationType.Event ? new Notification(name, new(Eclipse.StartDate, Greenwich, London), Eclipse, Objects.Sun, type)
            : new(name, new(Moonrise, Greenwich, London), Objects.Moon, type);
        dialogs.EditReminder(reminder, null);
        Stage.Step(20);
        Assert.Equal((told, name), (Dialog!.ObjectText.Text, Dialog.Edit.Text));

        // Without a gap between the other lines.
        Assert.Equal(told.Length == 0, Dialog.LocationText.BorderMax.Y == Dialog.ObjectText.BorderMax.Y);
        Stage.Press(Key.Escape);
        Stage.Step(20);
        dialogs.CreateLocalNotification(reminder, static _ => { });
        Stage.Step(20);
        Assert.Equal(told, SceneObject.FindAny<AlertLocalNotification>()!.ObjectText.Text);
    }

    /// <summary>Which passes the Earth's shadow cuts is known from those that are told whole.</summary>
    [Fact]
    public void A_satellite_that_the_shadow_takes_goes_out_of_view_and_does_not_set()
    {
        var station = (Satellite)Objects.SkyObject(SkyObjectType.Satellite, SpaceStation)!;
        var passes = new SatelliteAppearancesProvider(station, new Navigator(new Observer(Objects.Earth!, Greenwich)), Objects.Sun);
        var now = Core.TimeProvider.NowJd;
        var whole = passes.AllAppearances(int.MaxValue, now, now + 7, London).SelectMany(static pass => new[] { pass.Rise, pass.Set }).ToList();
        var told = new SortedSet<string>();
        foreach (var pass in passes.VisibleAppearances(int.MaxValue, now + 0.1, now + 6, London))
            foreach (var (jd, type) in new[] { (pass.Rise, NotificationType.Object_Rise), (pass.Set, NotificationType.Object_Set) })
                told.Add(ReminderTexts.DefaultName(new("", new(jd, Greenwich, London), station, type))
                    + (whole.Exists(end => Math.Abs(end - jd) < SkyParams.Minute / 2) ? " at the horizon" : " above it"));
        Assert.Equal(["ISS goes out of view above it", "ISS rises at the horizon", "ISS sets at the horizon"], told);
    }

    /// <summary>The elements of the space station hold until noon of 2 December.</summary>
    [Fact]
    public void Of_a_satellite_only_days_are_named_for_which_its_orbit_is_known()
    {
        var station = Objects.SkyObject(SkyObjectType.Satellite, SpaceStation)!;
        var answers = new List<bool>();
        foreach (var (later, dialog, card) in new[] { (0, "the next 7 days", "the next 7 days"), (6, Old, "No known events") })
        {
            WallClock.Utc += TimeSpan.FromDays(later);
            Open(new ObjectInfoCardState(station, NavigationSource.Item) { TabName = "2" });
            Assert.Contains(card, SceneObject.FindAny<InfoEventListContainer>()!.EventMessageText!.Text, StringComparison.Ordinal);
            ServiceInitializer.Instance<IReminderAlertController>()!.SelectNoPassesObjectAlert(station, answers.Add);
            Stage.Step(20);
            Assert.Contains(dialog, SceneObject.FindAny<Alert>()!.Text, StringComparison.Ordinal);
            Stage.Press(Key.Return);
            Stage.Step(20);
            Navigation.BackToMainScreen();
            Settle();
        }

        // What nobody can place isn't shown.
        Assert.Equal([true, false], answers);
    }

    /// <summary>In Sydney the Moon of 22 January 2027 is nearest in the morning and full at night.</summary>
    [Fact]
    public void The_bell_offers_the_event_that_led_into_the_sky()
    {
        Core.LocationProvider.CurrentLocation = new(-33.87, 151.21, 58, "Australia/Sydney", Location.Type.User);
        Stage.Step(5);
        var fullMoon = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(new AstroDate(2027, 1, 22, 0, 0, 0, London).Jd, 1, startDuringPeriod: true)
            .Single(static it => it.Type == CalendarEventType.FullMoon);
        Open(new SearchPanelState(NavigationSource.Button));
        ((SearchPanel)Navigation.TopPanel!).OnEventViewInSkyClicked(fullMoon);
        Settle();
        Assert.True(Stage.StepUntil(() => Selected == Objects.Moon));
        Click(SceneObject.FindAny<TimeMachine>()!.UpBell);
        Stage.Step(20);
        Assert.Equal((fullMoon, "Full Moon"), (Dialog!.Notification.ConnectedEvent, Dialog.Edit.Text));
    }

    /// <summary>The eclipse is over a few hours after its beginning.</summary>
    [Fact]
    public void The_bell_of_an_events_card_names_the_event_until_it_is_over()
    {
        Open(new EventInfoCardState(Eclipse, NavigationSource.Item) { TabName = "1" });
        var card = (EventInfoCard)Navigation.TopPanel!;
        foreach (var isOver in new[] { false, true })
        {
            card.TimeProvider.Jd += isOver ? 3 : 0;
            Stage.Step(5);
            Click(card.TimeMachine.UpBell);
            Stage.Step(20);
            Assert.Equal(isOver ? (null, Objects.Sun) : (Eclipse, null), (Dialog!.Notification.ConnectedEvent, Dialog.Notification.ConnectedObject));
            Stage.Press(Key.Escape);
            Stage.Step(20);
        }
    }

    /// <summary>Two at once, one from a time in another language, while something else is being asked, and the user has moved away meanwhile.</summary>
    [Fact]
    public void A_message_that_is_clicked_leads_to_its_moment_and_place()
    {
        var (moon, sun) = (new Notification("Mondaufgang", new(Moonrise, Greenwich, London), Objects.Moon, NotificationType.Object_Rise),
            new Notification("My Sun", new(Eclipse.StartDate, new(), London), Objects.Sun, NotificationType.Object_Custom) { IsCustomName = true });
        Core.LocationProvider.CurrentLocation = new(35.7, 139.7, 40);
        Open(new SearchPanelState(NavigationSource.Button));
        ServiceInitializer.Instance<IReminderAlertController>()!.NotificationBellDisabled();
        foreach (var reminder in new[] { moon, sun })
            NotificationScript.OnLocalPushAccepted(Json.Serialize(reminder.UserInfo));
        Stage.Step(60);
        Assert.Null(SceneObject.FindAny<AlertLocalNotification>());

        Stage.Press(Key.Escape);
        Answer(ReminderTexts.DefaultName(moon), Key.Escape);
        Open(new ObjectInfoCardState(Objects.Moon!, NavigationSource.Item));
        Navigation.MinimizeTopPanel();
        Settle();
        Answer("My Sun", Key.Return);
        Assert.True(Stage.StepUntil(() => Selected == Objects.Sun));
        Assert.Equal((Eclipse.StartDate, 51.48, 1), (Core.TimeProvider.Jd, Core.LocationProvider.CurrentLocation.Latitude, Navigation.OpenedStack.Count));

        // Not without a word.
        Assert.StartsWith("Your place is now that of the reminder: 51°", SceneObject.FindAny<InfoNotice>()?.Message, StringComparison.Ordinal);
    }

    /// <summary>Not so a name that was typed, nor one that an earlier version has stored without telling who gave it.</summary>
    [Fact]
    public void Names_that_nobody_typed_follow_the_language()
    {
        var (given, typed, old) = (Make(10), Make(20), Make(30));
        (typed.Name, typed.IsCustomName) = ("My eclipse", true);
        Reminders.Add(given);
        Reminders.Add(typed);
        var message = old.Local(old.FireDate!.Value);
        message.UserInfo.Remove("IsCustomName");
        NotificationScript.Instance!.ScheduleLocalNotifications([message]);

        ((IDisposable)Reminders).Dispose();
        Localization.ActiveLanguage = "de";
        using var next = new NotificationProvider();
        Assert.True(Stage.StepUntil(() => Titles().Contains(ReminderTexts.DefaultName(given))));
        Assert.Equal(["My eclipse", given.Name, ReminderTexts.DefaultName(given)], Titles());
        Assert.Equal(Titles(), next.Notifications.Select(static it => it.Name).Order());

        static IEnumerable<string?> Titles() => NotificationScript.Instance!.ScheduledLocalNotifications.Select(static it => it.Title).Order();

        Notification Make(double lead)
        {
            var reminder = new Notification("", new(Eclipse.StartDate, Greenwich, London), Eclipse, Objects.Sun, NotificationType.Event) { AlertTime = lead };
            reminder.Name = ReminderTexts.DefaultName(reminder);
            return reminder;
        }
    }

    private static SkyObject? Selected => ServiceInitializer.Instance<ISelector>()?.Selection?.SelectedObject;
}
