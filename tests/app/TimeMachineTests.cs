/*
 * Drives the time machine as a user would, by wheel, finger, click and key, and reads the result
 * from the clock it shares with the control. Begin sets the clock and the unit, Pull drags the
 * scale, and Shown writes the clock's moment in UTC. One unit is 60 points wide on the scale, and
 * the distances below are counted in that. After an input the stage must run some frames, because
 * the scale glides and settles over time.
 */
using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class TimeMachineTests : IDisposable
{
    // The middle of the scale in the full view.
    private static readonly Vector2 _scale = new(320, 700);

    private readonly Stage _stage = new(640, 800) { IsBlind = true };
    private readonly TimeManager _manager = new();
    private readonly Sky.TimeProvider _clock;
    private readonly TimeMachine _machine;
    private readonly AppSettings _settings;

    /// <summary>
    /// The settings are registered before the machine is made. SetLayer comes after that, so that
    /// the machine, which hangs under the root by then, gets the root's layer too.
    /// </summary>
    public TimeMachineTests()
    {
        ServiceInitializer.RegisterInstance<IUISettings>(_settings = new SceneObject("settings").Add<AppSettings>());
        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        _clock = new SceneObject("clock").Add<Sky.TimeProvider>();
        _clock.Init(_manager, () => AstronomyTimeZoneInfo.Utc);
        _machine = TemplateParts.Create<TimeMachine>("Templates/TimeMachine/MainScreen",
            root, machine => (machine.CompactMode, machine.BorderMax) = (false, new(0, 8)))!;
        root.SetLayer(root.Layer);
        _machine.TimeProvider = _clock;
        _stage.Step(3);
    }

    // The finger's places are single numbers, and their sum is off by a hair.
    private AstroDate Date => new(_clock.Jd, AstronomyTimeZoneInfo.Utc);
    /// <summary>
    /// Rounds to the nearest of the day's 86400 seconds before writing, as a moment just short of
    /// 10:20:30 has to read 10:20:30.
    /// </summary>
    private string Shown => Write(Math.Round(_clock.Jd * 86400) / 86400);

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// At 60 points a unit, 120 points are two units on and -60 one back. 125 points also give
    /// exactly two days, so the scale settles on whole steps, and a quick pull of 5 frames is held
    /// to the same rule as a slow one of 240.
    /// </summary>
    [Theory]
    [InlineData("year", 120, 30, "2028-12-31 10:20:30")]
    [InlineData("day", 120, 240, "2027-01-02 10:20:30")]
    [InlineData("day", 125, 30, "2027-01-02 10:20:30")]
    [InlineData("hour", 120, 30, "2026-12-31 12:20:30")]
    [InlineData("minute", -60, 5, "2026-12-31 10:19:30")]
    [InlineData("second", 120, 30, "2026-12-31 10:20:32")]
    public void Each_segment_pulled_through_is_a_unit(string unit, float points, int frames, string expected)
    {
        Begin(unit, 2026, 12, 31, 10, 20, 30);
        Pull(points, frames);
        Assert.Equal(expected, Shown);
    }

    [Theory]
    [InlineData("hour", "2026-12-31 12:20:30")]
    [InlineData("year", "2028-12-31 10:20:30")]
    public void Each_notch_of_the_wheel_is_a_unit(string unit, string expected)
    {
        foreach (var place in new[] { _scale, _machine.TimeTabContainer.ScreenMiddle })
        {
            Begin(unit, 2026, 12, 31, 10, 20, 30);
            _stage.Point(place.X, place.Y);
            for (var notch = 0; notch < 2; notch++)
            {
                _stage.Wheel(-1);
                _stage.Step(10);
            }
            Assert.Equal(expected, Shown);
        }
    }

    [Fact]
    public void On_a_card_the_wheel_turns_the_hours_too()
    {
        // A second machine on the same clock. Begin chooses the unit of _machine only, and two
        // notches, one over the card's fields and one over its scale, have to move the shared
        // clock by an hour each.
        var card = TemplateParts.Create<TimeMachine>("Templates/TimeMachine/Card", _machine.SceneObject.Parent!)!;
        (card.Anchor, card.TimeProvider) = ([AnchorRule.CENTER, AnchorRule.MIN_SIDE], _clock);
        card.SceneObject.SetLayer(_machine.SceneObject.Layer);
        Begin("hour", 2026, 12, 31, 10, 20, 30);
        foreach (var place in new[] { card.TimeTabContainer.ScreenMiddle, card.TimeSpinner.ScreenMiddle })
        {
            _stage.Point(place.X, place.Y);
            _stage.Wheel(-1);
            _stage.Step(10);
        }

        Assert.Equal("2026-12-31 12:20:30", Shown);
    }

    /// <summary>Berlin, where the clocks go from two to three on 31 March 2024; and a leap year is a year as any other.</summary>
    [Theory]
    [InlineData("day", false, "2024-03-30 02:30:00", "2024-03-31 03:30:00", "2024-04-01 02:30:00")]
    [InlineData("day", true, "2024-03-30 02:30:00", "2024-03-31 03:30:00", "2024-04-01 02:30:00")]
    [InlineData("year", false, "2023-03-31 02:30:00", "2024-03-31 03:30:00", "2025-03-31 02:30:00")]
    [InlineData("year", true, "2023-03-31 02:30:00", "2024-03-31 03:30:00", "2025-03-31 02:30:00")]
    [InlineData("year", true, "2024-01-01 00:00:00", "2025-01-01 00:00:00", "2026-01-01 00:00:00")]
    public void Steps_keep_the_hour_also_after_a_day_that_lacks_it(string unit, bool isPulled, params string[] expected)
    {
        var berlin = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        _clock.Init(_manager, () => berlin);
        // Year, month, day, hour, minute and second of the first text. The hyphen separates, so
        // years below zero can't be given here. Begin can't serve, as it counts in UTC.
        var its = expected[0].Split('-', ' ', ':').Select(int.Parse).ToArray();
        _clock.Jd = new AstroDate(its[0], its[1], its[2], its[3], its[4], its[5], berlin).Jd;
        _machine.SelectedMode = unit;
        _stage.Step(2);
        // On 31 March 02:30 doesn't exist and becomes 03:30, but the next step has to give 02:30
        // again: the hour comes from the beginning, not from the day before.
        foreach (var next in expected.Skip(1))
        {
            if (isPulled)
            {
                Pull(60, 15);
                _stage.Step(60);
            }
            else
            {
                _stage.Point(_scale.X, _scale.Y);
                _stage.Wheel(-1);
                _stage.Step(10);
            }

            Assert.Equal(next, Write(_clock.Jd, berlin));
        }
    }

    /// <summary>Three on and three back; in between the day is changed, by another unit or by hand.</summary>
    [Theory]
    [InlineData("month", 2026, 12, "", "2027-01-31 2027-02-28 2027-03-31 2027-02-28 2027-01-31 2026-12-31")]
    [InlineData("year", 2028, 2, "", "2029-02-28 2030-02-28 2031-02-28 2030-02-28 2029-02-28 2028-02-29")]
    [InlineData("month", 2027, 1, "day", "2027-02-28 2027-03-31 2027-04-30 2027-03-30 2027-02-28 2027-01-30")]
    [InlineData("month", 2027, 1, "hand", "2027-02-28 2027-03-31 2027-04-30 2027-03-30 2027-02-28 2027-01-30")]
    public void Months_and_years_lead_back_to_the_day_they_began_with(string unit, int year, int month, string between, string expected)
    {
        Begin(unit, year, month, AstroDate.DaysInMonth(year, month));
        _stage.Point(_scale.X, _scale.Y);
        var found = new List<string>();
        for (var step = 0; step < 6; step++)
        {
            // Left alone, the wheel finds the 31st again after a shorter month: 31 March, 28
            // February, 31 January. A change in between, here one on and one back, makes 30 April
            // the new beginning, so the way back gives 30 March and 30 January.
            if (step == 3 && between == "day")
            {
                _machine.SelectedMode = "day";
                _stage.Wheel(-1);
                _stage.Wheel(1);
                _machine.SelectedMode = unit;
            }
            else if (step == 3 && between == "hand")
            {
                Pull(60, 15);
                _stage.Step(60);
                Pull(-60, 15);
                _stage.Step(60);
                _stage.Point(_scale.X, _scale.Y);
            }

            _stage.Wheel(step < 3 ? -1 : 1);
            _stage.Step(10);
            found.Add(Shown[..10]);
        }

        Assert.Equal(expected, string.Join(' ', found));
    }

    [Fact]
    public void Arrow_keys_turn_the_scale_too()
    {
        Begin("hour", 2026, 12, 31, 10, 20, 30);
        _stage.Press(Key.Tab);
        // Two to the right and one to the left make one hour at each stop, whatever has the focus:
        // 11:20:30 after the first round, 21:20:30 after the eleventh.
        for (var stop = 1; stop < 12; stop++)
        {
            _stage.Press(Key.Tab);
            _stage.Press(Key.Right);
            _stage.Press(Key.Right);
            _stage.Press(Key.Left);
            Assert.Equal($"2026-12-31 {10 + stop}:20:30", Shown);
        }

        // From everywhere, so that there is no stop on the scale itself or on its words.
        var stops = new List<Control>();
        MouseManager.CollectFocusable(stops);
        Assert.DoesNotContain(stops, stop => stop.SceneObject.Path.StartsWith(_machine.TimeSpinner.SceneObject.Path, StringComparison.Ordinal));
    }

    [Fact]
    public void A_click_on_a_field_gives_it_the_arrow_keys()
    {
        Begin("hour", 2026, 12, 31, 10, 20, 30);
        // The chosen unit is the hour, yet two presses take the 31st down to the 29th and minute
        // 20 up to 22: the clicked field decides.
        foreach (var (field, key) in new[] { (_machine.TimeTabContainer.TimeTab.Day, Key.Down), (_machine.TimeTabContainer.TimeTab.Minute, Key.Up) })
        {
            _stage.Click(field.ScreenMiddle.X, field.ScreenMiddle.Y);
            _stage.Press(key);
            _stage.Press(key);
        }
        Assert.Equal("2026-12-29 10:22:30", Shown);
    }

    [Fact]
    public void Months_end_on_the_last_day_that_there_is()
    {
        Begin("month", 2026, 1, 31);
        Pull(70, 100);
        Assert.Equal("2026-02-28 00:00:00", Shown);
        // Begins afresh from 31 January. This pull passes February, where the day drops to 28, and
        // keeps that in March, unlike turns of the wheel, which find the 31st again.
        Begin("month", 2026, 1, 31);
        Pull(135, 200);
        Assert.Equal("2026-03-28 00:00:00", Shown);
    }

    /// <summary>Drags of a mouse that end in full motion, with the same distance each time.</summary>
    [Theory]
    [InlineData("year", 60, 0.4, -3)]
    [InlineData("year", -60, 0.4, 3)]
    [InlineData("year", 60, 2, -3)]
    [InlineData("year", -250, 0.2, null)]
    [InlineData("month", 60, 0.4, -3)]
    [InlineData("month", -250, 0.2, null)]
    [InlineData("month", -250, 2, null)]
    [InlineData("day", 60, 0.4, null)]
    [InlineData("day", -250, 0.2, null)]
    [InlineData("hour", 250, 0.2, null)]
    [InlineData("minute", -250, 0.4, null)]
    public void After_every_drag_the_scale_stands_on_the_shown_date(string unit, float way, double seconds, int? units)
    {
        Begin(unit, 2026, 12, 24, 2, 5);
        for (var i = 0; i < 3; i++)
        {
            var before = _clock.Jd;
            // A positive way moves to the right, which is backwards, so the clock's change has the
            // opposite sign. The 240 frames let the motion run out before the scale is compared.
            _stage.Drag(_scale - new Vector2(way / 2, 0), _scale + new Vector2(way / 2, 0), seconds);
            _stage.Step(240);
            Assert.Equal(-Math.Sign(way), Math.Sign(_clock.Jd - before));

            // The word in the middle is that of the shown date, and the mark stands as far behind its tick as the date in its unit.
            var start = _machine.JdStartOf(_machine.Mode, _clock.Jd);
            var words = new List<SpinnerCaption>();
            SceneObject.FindAll(words);
            var tick = words.Single(word => word.IsRunning && word.SpriteText.ColorTag == "TextColor");
            Assert.Equal(new DateText(new AstroDate(start, _clock.TimeZone), Device.Is12HourFormat).Text(_machine.Mode), tick.SpriteText.Text);
            // In days, a date at 06:00 is a quarter of a unit past its tick, which then has to
            // stand 15 points left of the middle. The tolerance of 0.03 is not quite 2 points.
            var middle = _machine.CalendarSpinner.Size(true).X / 2;
            Assert.Equal((_clock.Jd - start) / _machine.TimeStep(_machine.Mode), (middle - tick.BorderMin.X) / 60, 0.03);
        }

        // The sum of three drags, one unit each. A month is compared without its year, so the
        // expected one has to lie in the same year: 12 - 3 is September.
        if (units is { } expected)
            Assert.Equal(unit == "year" ? 2026 + expected : 12 + expected, unit == "year" ? Date.Year : Date.Month);
    }

    [Fact]
    public void A_flick_glides_on_a_touch_stops_it_and_a_tap_on_a_word_goes_there()
    {
        Begin("hour", 2026, 6, 1, 12);
        // Without a rest before letting go the scale keeps its speed, and the hour gained after
        // the release is the glide's own.
        _stage.Pull(_scale, _scale - new Vector2(60, 0), 6, rest: 0);
        _stage.Step(3);
        var released = _clock.Jd;
        _stage.Step(15);
        Assert.True(_clock.Jd > released + (1 / 24.0));
        _stage.Touch(1, _scale);
        _stage.Step(2);
        // Two frames after the touch the clock must already stand, and lifting the finger mustn't
        // move it either, so the numbers are compared exactly.
        var touched = _clock.Jd;
        _stage.Step(10);
        _stage.Lift(1);
        _stage.Step(5);
        Assert.Equal(touched, _clock.Jd);

        Begin("hour", 2026, 6, 1, 12, 34, 56);
        // At 12:34 the tick of twelve stands 34 points left of the middle, and 120 further right
        // is that of 14:00. The tap leads to the tick itself, so minutes and seconds become zero.
        _stage.Click(_scale.X - 34 + 120, _scale.Y - 5);
        _stage.Step(30);
        Assert.Equal("2026-06-01 14:00:00", Shown);
    }

    [Theory]
    [InlineData(3999, 12, 3000, "4000-01-01 00:00:00")]
    [InlineData(-998, 1, -3000, "-998-01-01 00:00:00")]
    public void At_its_ends_the_clock_stands_exactly_there(int year, int month, float points, string expected)
    {
        Begin("month", year, month, 3, 5, 6, 7);
        // Five pulls of 300 points would be 25 months, far beyond the end, so the clock has to
        // stop at its limit and stay there. Shown is rounded, therefore the limit is also compared
        // exactly.
        for (var i = 0; i < 5; i++)
            Pull(points / 10, 4);
        Assert.Equal(expected, Shown);
        Assert.Equal(points > 0 ? _clock.MaxJd : _clock.MinJd, _clock.Jd);

        // PixelPosition counts from the middle of the 640 by 800 window, a click from its corner.
        var now = _machine.UpReset.PixelPosition + new Vector2(320, 400);
        _stage.Click(now.X, now.Y);
        Assert.True(_clock.Now);
        _stage.Step(2);
        Assert.Equal("2026", _machine.TimeTabContainer.TimeTab.Year.Text);
    }

    [Fact]
    public void The_scale_keeps_up_with_the_running_clock()
    {
        _machine.SelectedMode = "minute";
        _clock.Now = true;
        // These frames are about ten seconds, so the scale should stand about a sixth of a tick
        // after 12:00. SliderPos divided by RepeatPos gives ticks, here minutes, of which a day
        // has 1440; the tolerance of 0.02 is 1.2 seconds.
        _stage.Step(600);
        Assert.Equal("12", _machine.TimeTabContainer.TimeTab.Hour.Text);
        var start = new AstroDate(2026, 1, 1, 12, 0, 0, AstronomyTimeZoneInfo.Utc).Jd;
        Assert.Equal((_clock.Jd - start) * 1440, _machine.TimeSpinner.SliderPos / _machine.TimeSpinner.RepeatPos, 0.02);
    }

    /// <summary>Also when something else than the small clock leads the sky back to now.</summary>
    [Fact]
    public void Back_from_another_century_the_scale_has_its_words()
    {
        Begin("minute", 1604, 10, 9, 19, 0);
        _clock.Now = true;
        _stage.Step(3);
        var words = new List<SpinnerCaption>();
        _machine.SceneObject.All(words, inactive: false);
        var places = words.ConvertAll(static word => word.ScreenMiddle.X);
        places.Sort();
        // Guards the check after it, since a scale with one word or none has no distances that
        // could fail.
        Assert.True(places.Count > 5);
        Assert.All(places.Zip(places.Skip(1)), static pair => Assert.Equal(60, pair.Second - pair.First, 5.0));
    }

    /// <summary>In French an ancient year is twice as wide as the room that it has.</summary>
    [Fact]
    public void Only_beside_ancient_years_all_are_written_smaller()
    {
        (_machine.CalendarSpinner.MaxCaptionWidth, _machine.CalendarSpinner.FontSizeTag) = (40, "TextSize");
        var usual = Styles.Instance.FontSizeByKey("TextSize");
        Begin("year", 2026, 12, 27);
        Assert.Equal([usual], Sizes());
        Begin("year", -221, 12, 27);
        // Single also tells that the words share one size, so none is written smaller than its
        // neighbours.
        Assert.True(Assert.Single(Sizes()) < usual);

        IEnumerable<float> Sizes()
        {
            var words = new List<SpinnerCaption>();
            _machine.SceneObject.All(words, inactive: false);
            return words.Select(static word => word.BaseCharacterSize).Distinct();
        }
    }

    /// <summary>London: an hour is left out, or comes twice, and each tick has its own.</summary>
    [Theory]
    [InlineData(2027, 3, 28, "0 2 3")]
    [InlineData(2026, 10, 25, "0 1 1 2")]
    public void Every_hour_of_a_night_with_a_change_has_its_word(int year, int month, int day, string expected)
    {
        _clock.Init(_manager, static () => AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London"));
        // Begin counts in UTC: on 25 October its midnight is 01:00 in London, as summer time still
        // holds.
        foreach (var minute in new[] { 0, 59 })
        {
            Begin("hour", year, month, day, 0, minute);
            var found = new List<SpinnerCaption>();
            SceneObject.FindAll(found);
            var words = found.Where(static word => word.IsRunning).OrderBy(static word => word.BorderMin.X).ToList();
            // The remainder makes 12 and 00 the same, so the expected row holds whichever way the
            // hours are written.
            var hours = string.Join(' ', words.Select(static word => int.Parse(word.SpriteText.Text, CultureInfo.InvariantCulture) % 12));
            Assert.Contains(expected, hours);
            Assert.All(words.Zip(words.Skip(1)), static pair => Assert.Equal(60, pair.Second.BorderMin.X - pair.First.BorderMin.X, 0.1));
        }

        // The hour that begins with the change.
        _stage.Click(_scale.X - 59 + 60, _scale.Y - 5);
        _stage.Step(30);
        // The last round ended at minute 59, so the clicked tick stood one point right of the
        // middle: 01:00 UTC, the moment when London changes its clocks.
        Assert.Equal($"{year}-{month:00}-{day:00} 01:00:00", Shown);
    }

    [Theory]
    [InlineData("en-US", "en-GB", "21", "")]
    [InlineData("en-GB", "en-US", "09", "PM")]
    public void The_hour_is_told_as_the_desktop_tells_it_now(string before, string now, string hour, string half)
    {
        SystemCulture.Use(CultureInfo.GetCultureInfo(before));
        Begin("hour", 2026, 12, 31, 21, 28);
        SystemCulture.Use(CultureInfo.GetCultureInfo(now));
        // The date stays as it was; only the culture has changed, and two frames must be enough
        // for the fields and the scale to follow.
        _stage.Step(2);
        var words = new List<SpinnerCaption>();
        _machine.SceneObject.All(words, inactive: false);
        var tabs = _machine.TimeTabContainer.TimeTab;
        var word = words.Single(static word => word.SpriteText.ColorTag == "TextColor").SpriteText.Text;
        Assert.Equal((hour, half, half != "", hour), (tabs.Hour.Text, tabs.AmPm.Text, tabs.AmPm.IsRunning, word));
    }

    [Fact]
    public void A_drag_begins_at_the_moment_of_the_touch()
    {
        _machine.SelectedMode = "year";
        _clock.Now = true;
        _stage.Step(600);
        // One year back from a clock that has run for 600 frames. The seconds must begin with 1,
        // ten to nineteen, so the time that ran before the touch is kept.
        Pull(-60, 24);
        Assert.StartsWith("2025-01-01 12:00:1", Shown);
    }

    /// <summary>As on a card under another screen, when the window goes to a display with larger letters.</summary>
    [Fact]
    public void Words_that_nobody_saw_follow_another_scale()
    {
        Begin("hour", 2026, 12, 31, 10, 0, 0);
        // Hidden first, so that the machine isn't active while the window changes and has to place
        // its words when it returns.
        _machine.SetActive(false);
        _stage.Resize(960, 1200, 1.5f);
        _stage.Step(20);
        _machine.ReloadView();
        _machine.SetActive(true);
        _stage.Step(3);
        var words = new List<SpinnerCaption>();
        _machine.SceneObject.All(words, inactive: false);
        // The 10 may stand up to 46 points, here 69 pixels, from the middle, and some word has to
        // be more than 150 pixels to the right, so words in one heap would fail.
        Assert.Equal(_machine.CalendarSpinner.ScreenMiddle.X, words.Single(static word => word.SpriteText.Text == "10").ScreenMiddle.X, 46 * 1.5f);
        Assert.True(words.Max(static word => word.ScreenMiddle.X) > _machine.CalendarSpinner.ScreenMiddle.X + 150);
    }

    [Fact]
    public void Without_seconds_minutes_take_over()
    {
        _settings.TimeMachineWithSeconds.Value = true;
        Begin("second", 2026, 5, 4, 3, 2, 1);
        Assert.Equal(TimePickMode.Second, _machine.Mode);
        _settings.TimeMachineWithSeconds.Value = false;
        _stage.Step(2);
        Assert.Equal(TimePickMode.Minute, _machine.Mode);
        Pull(60, 10);
        Assert.Equal("2026-05-04 03:03:01", Shown);
    }

    /// <summary>A window that comes to a finer screen takes another picture, which has to follow itself as well.</summary>
    [Theory]
    [InlineData(1.5f)]
    [InlineData(2)]
    public void The_ticks_go_on_at_every_density(float scale)
    {
        _stage.Step();
        var before = _machine.TimeSpinner.RealTex;
        _machine.TimeSpinner.ForcedScale = scale;
        _stage.Step(2);
        var picture = _machine.TimeSpinner.RealTex!;
        Assert.NotSame(before, picture);
        Assert.Equal(Wrap.Repeat, picture.Wrap);
    }

    /// <summary>
    /// The numbers are UTC whatever zone the clock was given. The frames at the end bring the scale
    /// to the new date and unit, so that the next input meets it in place.
    /// </summary>
    private void Begin(string unit, int year, int month, int day, int hour = 0, int minute = 0, int second = 0)
    {
        _clock.Jd = new AstroDate(year, month, day, hour, minute, second, AstronomyTimeZoneInfo.Utc).Jd;
        _machine.SelectedMode = unit;
        _stage.Step(2);
    }

    /// <summary>To the left, which is forwards.</summary>
    private void Pull(float points, int frames)
    {
        // Starts as far on one side of the scale's middle as it ends on the other; negative points
        // go backwards. The rest before letting go takes the speed out, so nothing glides on,
        // unlike the flick with a rest of 0.
        _stage.Pull(_scale + new Vector2(points / 2, 0), _scale - new Vector2(points / 2, 0), frames, rest: 15);
        _stage.Step(5);
    }

    private static string Write(double jd, AstronomyTimeZoneInfo? zone = null)
    {
        // The year isn't padded, so -998 is written as it is, and the invariant culture keeps the
        // text the same whatever culture a test has set.
        var d = new AstroDate(jd, zone ?? AstronomyTimeZoneInfo.Utc);
        return string.Create(CultureInfo.InvariantCulture, $"{d.Year}-{d.Month:00}-{d.Day:00} {d.Hour:00}:{d.Minute:00}:{d.Seconds:00}");
    }
}
