/*
 * Opens the dialogs for dates, times and reminders, works their drums, sliders and fields, and
 * checks what they hand back or store. The constructor registers the settings and a Store for
 * notifications, then adds the alert manager and the controller through which the tests open
 * dialogs. A test opens one, steps 20 frames, finds it by type, and confirms with Return or closes
 * it. Moments are Julian dates, in which 1 is a day and 1 / 1440 a minute; At makes them from the
 * wall time of Berlin. Where the present matters to the outcome, WallClock.Utc is set before the
 * dialog opens.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Dialogs in which the user chooses a moment, or how long before it to be told.</summary>
public sealed class MomentDialogTests : IDisposable
{
    private static readonly AstronomyTimeZoneInfo _berlin = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
    private static readonly Location _home = new(52.5, 13.4, 40, "Europe/Berlin", Location.Type.User);

    private readonly Stage _stage = new(1280, 800, draw: false);
    private readonly AppSettings _settings;
    private readonly AlertController _dialogs;
    private readonly Store _store = new();

    public MomentDialogTests()
    {
        Dispatcher.Instance!.Ensure();
        _ = Orientation.Instance;
        _settings = new SceneObject("Settings").Add<AppSettings>();
        ServiceInitializer.RegisterInstance(_settings);
        ServiceInitializer.RegisterInstance<INotificationProvider>(_store);
        var home = BaseInterface.Create<BaseInterface>().SceneObject.AddFilling<Control>("dialogs").SceneObject;
        home.Add<AlertManager>();
        _dialogs = home.Add<AlertController>();
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(30, 0.25)]
    [InlineData(60, 0.5)]
    [InlineData(750, 0.75)]
    [InlineData(1440, 1)]
    public void An_hour_takes_the_first_half_of_the_slider(double minutes, double progress)
    {
        // Up to an hour the slider stands at minutes / 120, so 30 gives 0.25. Beyond that the
        // other half covers the remaining 1380 minutes: 750 gives 0.5 + 690 / 1380 / 2 = 0.75.
        // Both functions are checked, since each has to undo the other.
        Assert.Equal(progress, AlertReminder.ProgressOf(minutes), 1e-9);
        Assert.Equal(minutes, AlertReminder.MinutesOf(progress), 1e-9);
    }

    /// <summary>
    /// With steps of 5 an automatic value goes to the nearest one: 61.2 to 60, and 359.9999 to 360
    /// in spite of the lost fraction. Otherwise 61.2 goes up to 65, and yet 0.5 falls to 0, so
    /// simply rounding up would not do.
    /// </summary>
    [Theory]
    [InlineData(61.2, false, 65)]
    [InlineData(61.2, true, 60)]
    [InlineData(359.9999, true, 360)]
    [InlineData(0.5, false, 0)]
    public void Lead_times_are_round(double minutes, bool isAutomatic, double rounded) =>
        Assert.Equal(rounded, AlertReminder.RoundWithStep(minutes, isAutomatic, 5));

    /// <summary>
    /// Fractions of a minute are cut, not rounded: 59.9 is told as 59. Full hours drop their
    /// minutes, and 1440 has words of its own where 1439 is still counted out.
    /// </summary>
    [Theory]
    [InlineData("en", 59.9, "59 min")]
    [InlineData("en", 120, "2 h")]
    [InlineData("en", 170, "2 h 50 min")]
    [InlineData("ja", 170, "2時間50分")]
    [InlineData("ko", 1439, "23시간 59분")]
    [InlineData("en", 1440, "One day")]
    public void A_lead_time_is_told_to_the_minute(string language, double minutes, string text)
    {
        Localization.ActiveLanguage = language;
        Assert.Equal(text, Notification.FormatTimeComment(minutes));
    }

    /// <summary>On 30 March 2025 the clocks of Berlin go from 2:00 to 3:00.</summary>
    [Fact]
    public void A_change_of_the_clock_changes_no_lead_time()
    {
        // 3:30 in summer time is 1:30 in Greenwich. An hour earlier is 0:30 there, which in Berlin
        // is still winter time and so 1:30, not 2:30. Trimming the zero allows for both 01:30 and
        // 1:30.
        var reminder = new Notification("x", At(2025, 3, 30, 3, 30));
        Assert.Equal("1:30", reminder.FormatTime(60, false).TrimStart('0'));

        WallClock.Utc = new(2025, 3, 1, 12, 0, 0, DateTimeKind.Utc);
        SkyParams? chosen = null;
        _dialogs.SetDateTime(At(2025, 3, 30, 1, 30), false, (_, moment, _) => chosen = moment, false, null, null);
        _stage.Step(20);
        // 2:30 doesn't exist in that night, but the drums can be turned to it.
        SceneObject.FindAny<AlertSetDateTime>()!.TimePickView.TimePicker.Time = (2025, 3, 30, 2, 30);
        _stage.Step(2);
        _stage.Press(Key.Return);
        // Any moment near the gap will do, as long as the dialog answers with one. From 1:00 to
        // 4:00 only two real hours pass that night. If the callback was not called, chosen is null
        // and this throws.
        Assert.InRange(chosen!.Value.Jd, At(2025, 3, 30, 1, 0).Jd, At(2025, 3, 30, 4, 0).Jd);
    }

    /// <summary>Half past two comes twice that night, and the drums show no seconds.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Who_turns_no_drum_changes_nothing(int hour)
    {
        // 0:30 and 1:30 in Greenwich are both 2:30 in Berlin on 26 October 2025, once in summer
        // and once in winter time. The 45 seconds are there because the drums can't show them.
        var (utc, chosen) = (new AstroDate(2025, 10, 26, hour, 30, 45, AstronomyTimeZoneInfo.Utc).Jd, 0.0);
        _dialogs.SetDateTime(new(utc, _home, _berlin), true, (_, moment, _) => chosen = moment.Jd, false, null, null);
        _stage.Step(20);
        _stage.Press(Key.Return);
        // Compared exactly: a moment put together again from the drums would lose the seconds, and
        // in one of the two cases perhaps an hour. Only the untouched original passes.
        Assert.Equal(utc, chosen);
    }

    [Fact]
    public void The_drums_follow_the_clock_until_they_are_touched()
    {
        // One second before the next minute; 8:15 in Greenwich is 10:15 in Berlin in June.
        WallClock.Utc = new(2025, 6, 1, 8, 15, 59, DateTimeKind.Utc);
        bool? isNow = null;
        _dialogs.SetDateTime(new(TimeUtils.GetNowJD(), _home, _berlin), true, (_, _, now) => isNow = now, true, null, null);
        _stage.Step(20);
        var picker = SceneObject.FindAny<AlertSetDateTime>()!.TimePickView.TimePicker;
        Assert.Equal((10, 15), (picker.Time.Hour, picker.Time.Minute));
        _stage.Step(60);
        Assert.Equal((10, 16), (picker.Time.Hour, picker.Time.Minute));

        picker.Minute.ScrollToIndex(20);
        _stage.Step(1);
        // One frame after the turn the drum is still on its way, and until it rests there is no
        // moment to confirm.
        Assert.False(((ButtonDisabled)SceneObject.FindAny<AlertSetDateTime>()!.OkButton!).Enabled);
        _stage.Step(180);
        // The 180 frames would have let the clock take the drum back if it still led it.
        Assert.Equal(20, picker.Time.Minute);
        _stage.Press(Key.Return);
        // Fails on null too, so it also shows that the callback was called.
        Assert.False(isNow);
    }

    [Fact]
    public void The_title_says_what_can_be_chosen()
    {
        var now = At(2025, 3, 31, 12, 0);
        foreach (var (title, open) in ((string, Action)[])[("Time", () => _dialogs.SetTime(now, null, false)),
            ("Date", () => _dialogs.SetDate(now, null, false, null, null)), ("Date and time", () => _dialogs.SetDateTime(now, true, null, false, null, null))])
        {
            open();
            _stage.Step(20);
            var dialog = SceneObject.FindAny<AlertSetDateTime>()!;
            Assert.Equal(title, dialog.Title);
            // Closed and stepped before the next turn, or FindAny could find the old dialog and
            // read its title.
            dialog.CloseImmediately();
            _stage.Step(2);
        }
    }

    [Fact]
    public void Limits_hold_with_both_ends()
    {
        WallClock.Utc = new(2025, 1, 1, 8, 0, 0, DateTimeKind.Utc);
        _dialogs.SetDateTime(At(2025, 3, 31, 23, 59), false, null, false, At(2025, 3, 1, 0, 0), At(2025, 3, 31, 23, 59));
        _stage.Step(20);
        var dialog = SceneObject.FindAny<AlertSetDateTime>()!;
        // The moment shown is the upper limit itself, and it may be chosen. A minute later, at
        // 0:00 on 1 April, it may not.
        Assert.True(((ButtonDisabled)dialog.OkButton!).Enabled);
        dialog.TimePickView.TimePicker.Time = (2025, 4, 1, 0, 0);
        _stage.Step(2);
        Assert.False(((ButtonDisabled)dialog.OkButton!).Enabled);
    }

    /// <summary>The clock of the sky runs through whole years of Greenwich, which begin at 1:00 in Berlin.</summary>
    [Theory]
    [InlineData("en", 1356538.5, 3182029.5, "From 999 BC to 3999.")]
    [InlineData("de", 1356538.5, 3182029.5, "Von 999 v. Chr. bis 3999.")]
    [InlineData("en", 2443375.5, 2462850.5, "From 20/8/1977 to 15/12/2030.")]
    [InlineData("en", 2460735.5, 2460739.5, "From 1/3/2025 1:00 to 5/3/2025 1:00.")]
    public void Limits_are_written_as_exactly_as_they_matter(string language, double from, double to, string text)
    {
        Localization.ActiveLanguage = language;
        SystemCulture.Use(System.Globalization.CultureInfo.GetCultureInfo("de-DE"));
        _dialogs.SetDateTime(At(2025, 3, 2, 12, 0), false, null, false, new(from, _home, _berlin), new(to, _home, _berlin));
        _stage.Step(20);
        var dialog = SceneObject.FindAny<AlertSetDateTime>()!;
        // The wider the span, the less is said: whole years over millennia, days over decades, and
        // the hour only over a few days. The last year named is 3999, because the upper limit is
        // the very beginning of 4000.
        Assert.Equal(text, dialog.Text);

        // However fast they are turned, the years end there.
        var years = dialog.TimePickView.TimePicker.Year;
        // A day inside each limit, because the limits lie on the edge of a year: the upper one is
        // already 1 January 4000 in Berlin, while the day before still belongs to 3999, the last
        // year the drum may reach.
        foreach (var (way, end) in ((int, double)[])[(-1, from + 1), (1, to - 1)])
        {
            for (var flick = 0; flick < 8; flick++)
                years.OnSlide(default, new(0, 400 * way), 0.05f);
            // The drum runs on after the flicks, and its index counts only once it rests.
            Assert.True(_stage.StepUntil(() => !years.IsScrolling));
            Assert.Equal(new AstroDate(end, _berlin).Year, years.CurrentIndex);
        }
    }

    /// <summary>Both dialogs of a reminder, in which the longest line is that of the place.</summary>
    [Fact]
    public void A_long_place_is_told_whole()
    {
        WallClock.Utc = new(2025, 6, 1, 8, 0, 0, DateTimeKind.Utc);
        Location far = new(1, "Newcastle upon Tyne, Tyne and Wear, North East of England", null, "Europe/London", "GB", 54.97, -1.61, 0);
        // A day ahead, so that neither dialog takes the event for one that has passed.
        Notification reminder = new("x", new SkyParams(TimeUtils.GetNowJD() + 1, far, _berlin));
        _dialogs.CreateReminderForSave(reminder, null, ReminderSource.Passes);
        Check<AlertReminder>(static dialog => dialog.LocationText);
        _dialogs.CreateLocalNotification(reminder, static _ => { });
        Check<AlertLocalNotification>(static dialog => dialog.LocationText);

        // Serves both dialogs, which have no common property for the place and so pass a function
        // that finds it. It closes the dialog at the end, so that the next one opens alone.
        void Check<T>(Func<T, SpriteText> placeOf) where T : Alert
        {
            _stage.Step(20);
            var dialog = SceneObject.FindAny<T>()!;
            var place = placeOf(dialog);
            // Line breaks made by wrapping are turned back into spaces. What still differs from
            // the full text has been cut off.
            Assert.Equal(place.Text, place.DisplayString.Replace('\n', ' '));
            // The wrapped text also has to fit into the height that is laid out for it, or it
            // would run over its neighbours.
            Assert.InRange(place.RealTextHeight, 24, place.DesignSize.Y);
            dialog.CloseImmediately();
            _stage.Step(2);
        }
    }

    /// <summary>A name that is longer already stays whole.</summary>
    [Theory]
    [InlineData(10, 200)]
    [InlineData(300, 300)]
    public void Of_a_book_that_is_pasted_as_a_name_the_beginning_is_kept(int before, int after)
    {
        _dialogs.EditReminder(new("x", new SkyParams(TimeUtils.GetNowJD() + 1, _home, _berlin)) { Name = new('a', before) }, null);
        _stage.Step(20);
        var field = SceneObject.FindAny<AlertReminder>()!.Edit;
        // A name of 300 is not shortened merely by being opened.
        Assert.Equal(before, field.Text.Length);
        // The field has to have the keyboard before anything typed can reach it.
        field.TurnKeyboard(true);
        _stage.Type(new('b', 10_000));
        _stage.Step();
        // The limit is 200, or the length the name already had if that is more: 10 letters grow to
        // 200, and 300 take nothing more.
        Assert.Equal(after, field.Text.Length);
    }

    [Fact]
    public void What_keeps_a_reminder_from_being_set_is_said()
    {
        WallClock.Utc = new(2025, 6, 1, 8, 0, 0, DateTimeKind.Utc);
        // Ten minutes ahead, which is less than the usual lead time of 30.
        var soon = new SkyParams(TimeUtils.GetNowJD() + (10 / 1440.0), _home, _berlin);
        _dialogs.CreateReminderForSave(new("x", soon), null, ReminderSource.Passes);
        _stage.Step(20);
        var dialog = SceneObject.FindAny<AlertReminder>()!;
        dialog.Edit.Text = "Look up";
        _stage.Step(2);
        // The usual 30 minutes no longer fit before the event, so the dialog offers 5 by itself
        // and can be confirmed as soon as there is a name.
        Assert.Equal((true, 5), (IsOn(dialog), dialog.Notification.AlertTime));
        // In the first half the slider's place is minutes / 120, so this asks for 15 minutes, more
        // than the 10 that are left, and the next call for 5.
        dialog.Slider.OnChanged!(dialog.Slider, 15 / 120.0, false);
        Assert.Equal((false, false), (IsOn(dialog), dialog.IsIntervalValid));
        dialog.Slider.OnChanged!(dialog.Slider, 5 / 120.0, false);
        Assert.True(IsOn(dialog));
        dialog.Edit.Text = "";
        _stage.Step(2);
        // Without a name the dialog can't be confirmed, and the frame around the field shows why.
        Assert.Equal((false, true), (IsOn(dialog), dialog.EditFrame!.SceneObject.Active));
        dialog.Edit.Text = "Look up";
        _stage.Step(2);
        _stage.Press(Key.Return);
        _stage.Step(30);

        // What was too near for the usual lead time leaves that as it is.
        Assert.Equal(("Look up", 5, 30), (_store.All.Single().Name, _store.All[0].AlertTime, _settings.OffsetReminder.Value));

        // The same once more.
        _dialogs.CreateReminderForSave(new("x", soon), null, ReminderSource.Passes);
        _stage.Step(20);
        dialog = SceneObject.FindAny<AlertReminder>()!;
        dialog.Edit.Text = "Look up";
        _stage.Step(2);
        // The Store now holds an equal reminder, and a second one can't be confirmed.
        Assert.Equal((false, true), (IsOn(dialog), dialog.HasNotification));
        dialog.CloseImmediately();

        // Of one that was missed an earlier lead time is advised only while that helps.
        foreach (var (minutes, text) in new[] { (10, "It is too late for that. Choose a time closer to the event."), (-10, "Missed") })
        {
            // In both cases the 30 minutes of lead time have already begun. Ten minutes before the
            // event a shorter one still helps, so that is advised; ten minutes after it nothing
            // does.
            _dialogs.EditReminder(new("x", new SkyParams(TimeUtils.GetNowJD() + (minutes / 1440.0), _home, _berlin)) { AlertTime = 30 }, null);
            _stage.Step(20);
            dialog = SceneObject.FindAny<AlertReminder>()!;
            Assert.Equal((text, false), (dialog.IntervalText.Text, IsOn(dialog)));
            dialog.CloseImmediately();
            _stage.Step(2);
        }

        // What has passed can't be reminded of.
        _dialogs.CreateReminderForSave(new("x", new SkyParams(TimeUtils.GetNowJD() - 1, _home, _berlin)), null, ReminderSource.Passes);
        _stage.Step(20);
        Assert.Null(SceneObject.FindAny<AlertReminder>());
        // Another dialog has to stand in its place, or the user would press and see nothing
        // happen.
        Assert.True(_dialogs.IsAnyOpened);

        // Reads the button's own state. The cast throws if a dialog has another kind of button, or
        // none.
        static bool IsOn(Alert alert) => ((ButtonDisabled)alert.OkButton!).Enabled;
    }

    [Fact]
    public void Time_may_run_out_in_the_frame_in_which_the_dialog_closes()
    {
        WallClock.Utc = new(2025, 6, 1, 8, 0, 0, DateTimeKind.Utc);
        _dialogs.EditReminder(new("x", new SkyParams(TimeUtils.GetNowJD() + (1 / 24.0), _home, _berlin)), null);
        _stage.Step(20);
        var dialog = SceneObject.FindAny<AlertReminder>()!;
        // The event is an hour ahead and the clock jumps by two just as the dialog closes, so
        // whatever still runs in that frame finds the event in the past.
        dialog.OnDidClose += static _ => WallClock.Utc += TimeSpan.FromHours(2);
        dialog.OnBackButtonPressed();
        _stage.Step(30);
        Assert.Null(SceneObject.FindAny<AlertReminder>());
        // What goes wrong within a frame is gathered by the stage, so the test has to ask for it.
        Assert.Empty(_stage.Failures);
    }

    /// <summary>
    /// Reads the numbers as wall time in Berlin, so the same hour is another moment in winter than
    /// in summer: 12:00 is 11:00 in Greenwich in January and 10:00 in July.
    /// </summary>
    private static SkyParams At(int year, int month, int day, int hour, int minute) =>
        new(new AstroDate(year, month, day, hour, minute, 0, _berlin).Jd, _home, _berlin);

    /// <summary>
    /// Keeps reminders in a plain list, so that a test can see what a dialog has saved. Only
    /// adding, removing and looking up have an effect; preparing, updating, replacing and selecting
    /// do nothing, and a test that needs them has to fill them in first.
    /// </summary>
    private sealed class Store : INotificationProvider
    {
        /// <summary>
        /// Empty accessors satisfy the interface: handlers are accepted but not kept, and the event
        /// is never raised.
        /// </summary>
        public event Action<Notification>? EventNotificationReceived { add { } remove { } }
        public List<Notification> All { get; } = [];
        /// <summary>
        /// A new array at each reading, so changing it doesn't touch the list.
        /// </summary>
        public Notification[] Notifications => [.. All];
        public Task<bool> Saved => Task.FromResult(true);
        public Notification? PreparedNotification => null;
        public void PrepareNotification(SkyObject obj, SkyParams param, NotificationType type) { }
        public void PrepareNotification(CalendarEvent calendarEvent, SkyParams param) { }
        public void Add(Notification notification) => All.Add(notification);
        public void Remove(Notification notification) => All.Remove(notification);
        public void RemoveAndAdd(List<Notification>? notificationsToRemove, List<Notification>? notificationsToAdd) { }
        public void Update(Notification notification) { }
        /// <summary>
        /// Contains goes by Equals, so a reminder built anew for the same event counts as present
        /// only if Notification compares by content, which the test of the second reminder relies
        /// on.
        /// </summary>
        public bool HasNotification(Notification notification) => All.Contains(notification);
        public void SelectNotification(Notification notification) { }
    }
}
