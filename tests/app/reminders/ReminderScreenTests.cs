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

/// <summary>The whole program at Greenwich: reminders are set, listed and followed with the mouse.</summary>
public sealed class ReminderScreenTests : IDisposable
{
    private const int SpaceStation = 25544;
    private const string Old = "Its orbit is out of date.";

    private static readonly Location Greenwich = new(2648000, "Greenwich", null, "Europe/London", "GB", 51.48, 0, 50);
    private static readonly AstronomyTimeZoneInfo London = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London");

    private readonly Stage _stage = new() { IsBlind = true };

    public ReminderScreenTests()
    {
        WallClock.Utc = new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        Core.LocationProvider.CurrentLocation = Greenwich;
        _stage.Step(5);
    }

    private static ISkyCore Core => ServiceInitializer.Instance<ISkyCore>()!;
    private static IObjects Objects => ServiceInitializer.Instance<IObjects>()!;
    private static INotificationProvider Reminders => ServiceInitializer.Instance<INotificationProvider>()!;
    private static ISkyObjectAutoNotificationProvider Passes => ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>()!;
    private static NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;
    private static AlertReminder? Dialog => SceneObject.FindAny<AlertReminder>();

    public void Dispose() => _stage.Dispose();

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
        var north = new Notification("x", new(new AstroDate(2026, 12, 25, 17, 36, 0, London).jd, new(-33.87, 151.21, 0), London),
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
            Assert.True(_stage.StepUntil(() => Times().Count > 0), $"{state.PanelType} shows no times");
            var isAsked = false;
            for (var tries = 0; tries < 10 && !isAsked; tries++)
            {
                foreach (var time in Times().TakeWhile(_ => !isAsked))
                {
                    _stage.Drag(time.ScreenMiddle, time.ScreenMiddle, 1.7);
                    _stage.Step(20);
                    isAsked = Dialog != null;
                    if (isAsked)
                        _stage.Press(Key.Escape);
                    _stage.Step(20);
                }
            }

            Assert.True(isAsked, $"{state.PanelType} asks for nothing");
            if (state is not ObjectInfoCardState { TabName: "2" })
                Navigation.BackToMainScreen();
            Settle();
        }

        // One click on the bell below the passes asks for all of them.
        Click(SceneObject.FindAny<PassesListContainer>()!._passesReminderButton!);
        _stage.Step(20);
        Assert.True(Dialog!.Notification.IsAutomatic);
        Click(Dialog.buttonOk!);
        Assert.True(_stage.StepUntil(() => Reminders.Notifications.Length == 16));
        Navigation.BackToMainScreen();
        Settle();

        // The time machine's own moment lies ahead.
        Core.TimeProvider.Jd = Moonrise;
        _stage.Step(5);
        Click(SceneObject.FindAny<TimeMachine>()!.upBell);
        _stage.Step(20);
        Assert.Equal(Moonrise, Dialog!.Notification.Param.Jd, SkyParams.Minute);
        Dialog.Edit.Text = "";
        _stage.Step();
        Assert.Equal((false, Localization.Localize("REMINDER_ALERT_NAME_NEEDED", "alerts")),
            (((ButtonDisabled)Dialog.buttonOk!).Enabled, Dialog.IntervalText.Text));
        _stage.Press(Key.Escape);
        _stage.Step(20);

        // A time that was clicked before may be told twice, with half an hour and an hour to go.
        ServiceInitializer.Instance<ISelector>()!.Select(Objects.Moon!);
        _stage.Step(60);
        Reminders.PrepareNotification(Objects.Moon!, new(Moonrise, Greenwich, London), NotificationType.Object_Rise);
        Core.TimeProvider.Jd = Moonrise;
        _stage.Step(5);
        foreach (var isLater in new[] { false, true })
        {
            Click(SceneObject.FindAny<TimeMachine>()!.upBell);
            _stage.Step(20);
            if (isLater)
                Click(Dialog!.Slider);
            _stage.Step(5);
            Click(Dialog!.buttonOk!);
            _stage.Step(30);
        }

        Assert.Equal([30, 60], NotificationScript.Instance!.ScheduledLocalNotifications
            .Select(static it => Notification.FromLocal(it, null, Objects)!).Where(static it => !it.IsAutomatic).Select(static it => it.AlertTime).Order());
    }

    /// <summary>The pass at 16:46 begins too soon for half an hour's notice, and the next one comes at 18:23.</summary>
    [Fact]
    public void Who_asks_for_passes_learns_when_the_first_reminder_comes()
    {
        WallClock.Utc = new(2026, 11, 24, 16, 30, 0, DateTimeKind.Utc);
        _stage.Step(5);
        var template = Passes.CreateTemplateNotification((SkyObjectType.Satellite, SpaceStation), Greenwich, London)!;
        ServiceInitializer.Instance<IReminderAlertController>()!.CreateReminderForSave(template, null, ReminderSource.Passes_All);
        _stage.Step(20);
        Click(Dialog!.buttonOk!);
        Assert.True(_stage.StepUntil(() => SceneObject.FindAny<InfoNotice>()?.Message.Contains("The reminder is set.", StringComparison.Ordinal) == true));
        Assert.Matches("Reminder: .*, 2026, 17:5[0-9]$", SceneObject.FindAny<InfoNotice>()!.Message);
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
        Assert.True(_stage.StepUntil(() => Reminders.Notifications.Length == 19));

        Open(new MainMenuState(NavigationSource.Button, 0));
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        Click(texts.First(static it => it.Text == "Reminders"));
        Settle();
        Assert.Equal(["The station", "Moon <3 & Venus", "Moon rises", "An eclipse"], Rows.Select(static it => it._title!.Text));
        Assert.Equal(["ISS", "Moon"], new[] { Rows[0], Rows[2] }.Select(static it => it._object!.Text));
        Assert.StartsWith("Altitude ", Rows[1]._object!.Text);
        Assert.Equal(("Mar 27, 2027 0:08", "Mar 26, 23:38 (30 min)"), (Rows[2]._time!.Text, Rows[2]._interval!.Text));
        Assert.Equal("Nov 24, 2026 16:46", Rows[0]._time!.Text);

        // New rows are right at once, since a screen that opens shows a picture of its first layout.
        var (list, lines) = (SceneObject.FindAny<NotificationsList>()!, Rows.ConvertAll(static it => it._title!.BorderMax.Y));
        list.ResetContent();
        list.Layout(list.parent);
        Assert.Equal(lines, Rows.ConvertAll(static it => it._title!.BorderMax.Y));

        // A name for each kind.
        foreach (var row in new[] { 0, 2 })
        {
            Click(Rows[row]._editButton!);
            _stage.Step(20);
            Dialog!.Edit.Text = "Look up";
            _stage.Step(2);
            Click(Dialog.buttonOk!);
            Assert.True(_stage.StepUntil(() => Rows.Count == 4 && Rows[row]._title!.Text == "Look up"));
            _stage.Step(20);
        }

        // Each kind leads to its moment, and the way back to the list.
        foreach (var row in new[] { 0, 1, 2 })
        {
            Click(Rows[row]._frameButton!);
            _stage.Step(20);
            Click(SceneObject.FindAny<Alert>()!.buttonOk!);
            Assert.True(_stage.StepUntil(() => Navigation.TopPanel!.IsMinimized));
            _stage.Step(10);
            Assert.Equal(Reminders.Notifications.Where(static it => !it.IsAutomatic).Select(static it => it.Param.Jd).Prepend(FirstPass).ElementAt(row),
                Core.TimeProvider.Jd, SkyParams.Minute);
            Navigation.MaximizeTopPanel();
            Settle();
        }

        // It has passed. No desktop tells it here, so the window does, and the row is that of the next one.
        _stage.Step(1, 5 * 3600);
        Answer("Look up", Key.Escape);
        Assert.True(_stage.StepUntil(() => Rows.Count == 4 && Rows[0]._time!.Text == "Nov 24, 2026 18:23"));

        foreach (var left in new[] { 3, 2 })
        {
            Click(Rows[0]._deleteButton!);
            _stage.Step(20);
            Click(SceneObject.FindAny<Alert>()!.buttonOk!);
            Assert.True(_stage.StepUntil(() => Rows.Count == left));
            _stage.Step(20);
        }

        Assert.Equal(["Look up", "An eclipse"], Reminders.Notifications.Select(static it => it.Name));

        // A long list stays where it is.
        for (var day = 1; day <= 20; day++)
            Reminders.Add(new($"{day}", new(Moonrise + day, Greenwich, London), Objects.Moon, NotificationType.Object_Custom));
        list.ScrollToPos(500, animated: false, discrete: false);
        _stage.Step(2);
        Reminders.Remove(Reminders.Notifications[^1]);
        _stage.Step(2);
        Assert.Equal((500, 21), (list.scrollPosition, list.ItemCount(0)));

        // Once a clock that ran ahead is set right nothing is missed any more.
        foreach (var (days, isMissed) in new[] { (900, true), (-900, false) })
        {
            WallClock.Utc += TimeSpan.FromDays(days);
            _stage.Step(2);
            Assert.Equal(isMissed, Rows.Exists(static row => row._interval!.Text == Localization.Localize("REMINDER_MISSED")));
        }

        // A month on nobody knows whether there are passes.
        WallClock.Utc += TimeSpan.FromDays(30);
        Passes.AddOrUpdate(template, null);
        list.ScrollToPos(0, animated: false, discrete: false);
        Assert.True(_stage.StepUntil(() => Rows.Any(IsOld)));
        Click(Rows.First(IsOld)._editButton!);
        _stage.Step(20);
        Assert.StartsWith(Old, Dialog!.IntervalText.Text, StringComparison.Ordinal);

        static bool IsOld(NotificationCell row) => row._time!.Text.StartsWith(Old, StringComparison.Ordinal);
    }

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
        var shadow = passes.AllAppearances(int.MaxValue, now + 0.1, now + 7, London).First(pass => station.CheckIntervalInEarthShadow(pass.rise, pass.set));
        foreach (var (reminder, isSeen) in new[]
        {
            (About(Eclipse), true), (About(farAway), false),
            (Pass(passes.VisibleAppearances(1, now + 0.1, now + 7, London)[0].rise), true), (Pass(shadow.rise), false), (Pass(shadow.set), false),
        })
        {
            var told = new List<string?>();
            dialogs.EditReminder(reminder, null);
            _stage.Step(20);
            told.Add(Dialog!.CoordinatesText.Text);
            _stage.Press(Key.Escape);
            _stage.Step(20);

            Reminders.Add(reminder);
            Open(new NotificationsPanelState(NavigationSource.Menu));
            told.Add(Assert.Single(Rows)._object!.Text);
            Assert.True(_stage.StepUntil(() => NotificationScript.Instance!.ScheduledLocalNotifications.Count == 1));
            told.Add(NotificationScript.Instance!.ScheduledLocalNotifications.Single().AlertBody!.Split('\n')[^1]);

            dialogs.CreateLocalNotification(reminder, static _ => { });
            _stage.Step(20);
            told.Add(SceneObject.FindAny<AlertLocalNotification>()!.CoordinatesText.Text);
            _stage.Press(Key.Escape);
            _stage.Step(20);
            Assert.All(told, text => Assert.Equal(isSeen, text != words));
            Reminders.Remove(reminder);
            Navigation.BackToMainScreen();
            Settle();
        }

        static Notification About(CalendarEvent e) => new("An eclipse", new(e.StartDate, Greenwich, London), e, Objects.Sun, NotificationType.Event);
        Notification Pass(double jd) => new("A pass", new(jd, cairo, London), station, NotificationType.Object_Custom);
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
            Assert.Contains(card, SceneObject.FindAny<InfoEventListContainer>()!._eventMessageText!.Text, StringComparison.Ordinal);
            ServiceInitializer.Instance<IReminderAlertController>()!.SelectNoPassesObjectAlert(station, answers.Add);
            _stage.Step(20);
            Assert.Contains(dialog, SceneObject.FindAny<Alert>()!.Text, StringComparison.Ordinal);
            _stage.Press(Key.Return);
            _stage.Step(20);
            Navigation.BackToMainScreen();
            Settle();
        }

        // What nobody can place isn't shown.
        Assert.Equal([true, false], answers);
    }

    /// <summary>Its owner wants to be told later than it was set to, and is still choosing when the first time comes.</summary>
    [Fact]
    public void A_reminder_that_comes_due_while_it_is_edited_gets_its_new_time()
    {
        Reminders.Add(new("Moon", new(Core.TimeProvider.NowJd + (32 / 1440.0), Greenwich, London), Objects.Moon, NotificationType.Object_Custom));
        Open(new NotificationsPanelState(NavigationSource.Menu));
        Click(Rows[0]._editButton!);
        _stage.Step(30);
        _stage.Step(3, 60);
        _stage.Step(30);
        Assert.Empty(Reminders.Notifications);
        var slider = Dialog!.Slider;
        _stage.Click(slider.ScreenMiddle.X - (0.4f * slider.size.X), slider.ScreenMiddle.Y);
        _stage.Step(5);
        var lead = Dialog.Notification.AlertTime;
        Assert.InRange(lead, 5, 25);
        Click(Dialog.buttonOk!);
        _stage.Step(60);
        var left = Assert.Single(Reminders.Notifications);
        Assert.Equal(("Moon", lead), (left.Name, left.AlertTime));
        Assert.Single(NotificationScript.Instance!.ScheduledLocalNotifications);
    }

    /// <summary>In Sydney the Moon of 22 January 2027 is nearest in the morning and full at night.</summary>
    [Fact]
    public void The_bell_offers_the_event_that_led_into_the_sky()
    {
        Core.LocationProvider.CurrentLocation = new(-33.87, 151.21, 58, "Australia/Sydney", Location.Type.User);
        _stage.Step(5);
        var fullMoon = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(new AstroDate(2027, 1, 22, 0, 0, 0, London).jd, 1, startDuringPeriod: true)
            .Single(static it => it.Type == CalendarEventType.FullMoon);
        Open(new SearchPanelState(NavigationSource.Button));
        ((SearchPanel)Navigation.TopPanel!).OnEventViewInSkyClicked(fullMoon);
        Settle();
        Assert.True(_stage.StepUntil(() => Selected == Objects.Moon));
        Click(SceneObject.FindAny<TimeMachine>()!.upBell);
        _stage.Step(20);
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
            card._timeProvider.Jd += isOver ? 3 : 0;
            _stage.Step(5);
            Click(card._timeMachine.upBell);
            _stage.Step(20);
            Assert.Equal(isOver ? (null, Objects.Sun) : (Eclipse, null), (Dialog!.Notification.ConnectedEvent, Dialog.Notification.ConnectedObject));
            _stage.Press(Key.Escape);
            _stage.Step(20);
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
        _stage.Step(60);
        Assert.Null(SceneObject.FindAny<AlertLocalNotification>());

        _stage.Press(Key.Escape);
        Answer(ReminderTexts.DefaultName(moon), Key.Escape);
        Open(new ObjectInfoCardState(Objects.Moon!, NavigationSource.Item));
        Navigation.MinimizeTopPanel();
        Settle();
        Answer("My Sun", Key.Return);
        Assert.True(_stage.StepUntil(() => Selected == Objects.Sun));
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
        Localization.activeLanguage = "de";
        using var next = new NotificationProvider();
        Assert.True(_stage.StepUntil(() => Titles().Contains(ReminderTexts.DefaultName(given))));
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

    private static double FirstPass => new AstroDate(2026, 11, 24, 16, 46, 20, London).jd;
    private static double Moonrise => new AstroDate(2027, 3, 27, 0, 8, 0, London).jd;
    private static CalendarEvent Eclipse => ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvent("TotalSolarEclipse-0-2027-08-02")!;
    private static SkyObject? Selected => ServiceInitializer.Instance<ISelector>()?.Selection?.SelectedObject;

    private static List<NotificationCell> Rows
    {
        get
        {
            var rows = new List<NotificationCell>();
            SceneObject.FindAll(rows);
            return [.. rows.OrderByDescending(static it => it.ScreenMiddle.Y)];
        }
    }

    private static List<HrefButton> Times()
    {
        var all = new List<HrefButton>();
        SceneObject.FindAll(all);
        return [.. all.Where(static it => it.ScreenMiddle is { X: > 0 and < 1280, Y: > 80 and < 800 }).OrderByDescending(static it => it.ScreenMiddle.X)];
    }

    /// <summary>To a reminder whose time has come.</summary>
    private void Answer(string name, Key key)
    {
        Assert.True(_stage.StepUntil(() => SceneObject.FindAny<AlertLocalNotification>()?.Title == name));
        _stage.Step(20);
        _stage.Press(key);
        _stage.Step(20);
    }

    private void Click(Control control) => _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);

    private void Open(IPanelState state)
    {
        Navigation.Open(state);
        Settle();
    }

    private void Settle()
    {
        _stage.Step();
        Assert.True(_stage.StepUntil(() => !Navigation.IsTransitInProgress, 7));
        _stage.Step(10);
    }
}
