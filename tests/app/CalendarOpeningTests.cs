/*
 * Starts the program with its two scenes and goes in and out of the calendar with clicks and panel
 * states. The constructor sets the clock, loads, waits for the scenes and the viewer, and then
 * fetches the navigation manager, because the services are there after the start. Panel and
 * Controller look up the panel on top at each use, so they work while the calendar is open.
 * WallClock is shared, and a test moves it to see which day is marked.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The ways to the calendar, from it to the sky, and back.</summary>
public sealed class CalendarOpeningTests : IDisposable
{
    private readonly Stage _stage = new(800, 600) { IsBlind = true };
    private readonly NavigationManager _navigation;

    public CalendarOpeningTests()
    {
        // Two minutes before midnight. London keeps UTC until 28 March, so three minutes lead into
        // the 11th.
        WallClock.Utc = new DateTime(2027, 3, 10, 23, 58, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        Sky.LocationProvider.CurrentLocation = new(51.48, 0, 50, "Europe/London", Location.Type.User);
        _navigation = ServiceInitializer.Instance<NavigationManager>()!;
    }

    private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    private CalendarPanel Panel => Assert.IsType<CalendarPanel>(_navigation.TopPanel);
    private CalendarGridController Controller => Panel.GridController;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void One_click_shows_today_and_goes_on_with_it_until_a_day_is_chosen()
    {
        Click(SceneObject.FindAny<MainButtonsBar>()!.CalendarButton);
        Settle();
        Assert.Equal((2027, 3), Controller.Bar.SkyParams.Month());
        Assert.Equal((10, 10), (Marked("TodayMark"), Marked("ChosenDay")));

        // Three minutes later.
        _stage.Step(3, 60);
        // Three steps of 60 seconds lead from 23:58 to 0:01. No day was chosen, so both marks move
        // on.
        Assert.Equal((11, 11), (Marked("TodayMark"), Marked("ChosenDay")));

        // The clock was wrong, and is set right.
        WallClock.Utc -= TimeSpan.FromDays(2);
        _stage.Step(2);
        Assert.Equal((9, 9), (Marked("TodayMark"), Marked("ChosenDay")));

        // Also into the next month, but not away from one that somebody looks at.
        WallClock.Utc = new DateTime(2027, 4, 1, 0, 1, 0, DateTimeKind.Utc);
        _stage.Step(60);
        Assert.Equal(((2027, 4), 1, 1), (Controller.Bar.SkyParams.Month(), Marked("TodayMark"), Marked("ChosenDay")));
        Click(Controller.Bar.NextButton);
        _stage.Step(60);
        WallClock.Utc += TimeSpan.FromDays(1);
        _stage.Step(60);
        // The page stays in May, but the selected day still follows today: 2 April gives day 2.
        Assert.Equal(((2027, 5), 2), (Controller.Bar.SkyParams.Month(), Controller.SelectedParams.Date().Day));
        Click(Controller.Bar.ResetButton);
        _stage.Step(60);

        // A day that was chosen stays.
        Controller.UpdateDate(Controller.SelectedParams.AddDays(3));
        // Today is the 2nd, and three days more is the 5th. A day later the mark of today is on
        // the 3rd and the chosen one still on the 5th.
        WallClock.Utc += TimeSpan.FromDays(1);
        _stage.Step(5);
        Assert.Equal((3, 5), (Marked("TodayMark"), Marked("ChosenDay")));
    }

    [Fact]
    public void A_time_leads_under_its_sky_and_the_strip_back_to_the_same_day()
    {
        Open(new CalendarPanelState("1", NavigationSource.Button));
        Assert.True(_stage.StepUntil(() => Controller.CalendarInfo.VisibleItems.Values.Any(block => block != null)));
        _stage.Step(5);
        var block = (MoonCalendarBlock)Controller.CalendarInfo.VisibleItems.Values.Single()!;
        var rise = block.Appearances.First(line => line.Time.ArrowUp.SceneObject.Active);
        Click(Below<HrefButton>(rise)[0]);
        Settle();
        _stage.Step(60);
        Assert.True(Panel.IsMinimized);
        // The link has set the time of the sky to the rise, so the Moon must be within 0.3 degrees
        // of the horizon.
        Assert.Equal(0, ServiceInitializer.Instance<IObjects>()!.Moon!.GetCorrectedAltitude(Sky.TimeProvider.Jd, Sky.Navigator), 0.3);
        _navigation.MaximizeTopPanel();
        Settle();
        Assert.Equal(("1", 10), (Controller.CalendarTab.Selected, Controller.SelectedParams.Date().Day));
    }

    /// <summary>Its pictures go when the calendar closes, and are read again while it opens.</summary>
    [Fact]
    public void The_large_moon_is_there_again_at_the_next_opening()
    {
        for (var i = 0; i < 2; i++)
        {
            Open(new CalendarPanelState("1", NavigationSource.Button));
            Assert.True(_stage.StepUntil(() => SceneObject.FindAny<MoonPhasePhotoControl>() is { Alpha: 1 }), $"opening {i + 1}");

            // Sharp in a larger window, too.
            var moon = SceneObject.FindAny<MoonPhasePhotoControl>()!;
            // First 2560 by 1600, then 3840 by 2400. The picture must grow past 256 and then 512
            // pixels, and its texture must be as wide as it is, save for one pixel.
            _stage.Resize(1280 * (i + 2), 800 * (i + 2), i + 2);
            Assert.True(_stage.StepUntil(() => moon.PixelSize.X > 256 * (i + 1) && moon.RealTex!.Width >= moon.PixelSize.X - 1));
            _navigation.Back();
            Settle();
        }
    }

    /// <summary>Chance draws whether a new profile begins with rings or with bars.</summary>
    [Fact]
    public void The_chart_that_was_seen_first_is_there_after_the_next_start()
    {
        Open(new CalendarPanelState("3", NavigationSource.Button));
        var seen = ServiceInitializer.Instance<ICalendarSettings>()!.IsCircleChartSelected;
        // A new state with the same key but the opposite default can agree with the first only if
        // the value was stored: when true was seen, the default is false, and true must come from
        // storage.
        Assert.Equal(seen.Value, new BoolState(!seen.Value, seen.Key, seen.Prefix).Value);
    }

    [Fact]
    public void Days_that_are_ready_when_the_calendar_has_closed_are_for_nobody()
    {
        Open(new CalendarPanelState("1", NavigationSource.Button));
        var cell = Below<CalendarCell>(Controller.Grid.CurrentGrid).Last(static cell => cell.SceneObject.Active);
        Assert.True(cell.IsActual(cell.SkyParams));
        _navigation.Back();
        Settle();
        _navigation.DestroyPanel(typeof(CalendarPanel));
        // The cell was actual for the same parameters while the calendar was open. Once the panel
        // is destroyed it no longer is, so a late result that asks IsActual finds no taker.
        Assert.False(cell.IsActual(cell.SkyParams));
    }

    [Fact]
    public void Many_openings_leave_nothing_behind()
    {
        // The first round may make things that stay for good, so counting begins after it.
        Use();
        var before = Count();
        for (var i = 0; i < 5; i++)
            Use();
        Assert.Equal(before, Count());

        void Use()
        {
            Open(new CalendarPanelState("0", NavigationSource.Button));
            foreach (var mode in new[] { "1", "2", "3", "0" })
            {
                Controller.SelectMode(mode);
                Wait(5);
            }

            // Calls the handler itself, one month on and one back, so the round ends in March as
            // it began.
            Controller.Bar.PrevNextClick!(1);
            Wait(30);
            Controller.Bar.PrevNextClick!(-1);
            Wait(30);

            // One click, one month, also the third time.
            Assert.Equal(3, Controller.Bar.SkyParams.Month().Month);
            _navigation.Back();
            Settle();
        }

        // Days are worked out beside the frames, and bring their own parts.
        void Wait(int frames)
        {
            _stage.Step(frames);
            // Cells that are not shown count as done, so the wait does not hang on days that
            // nobody sees.
            Assert.True(_stage.StepUntil(() =>
                Below<CalendarCell>(Controller.Grid.CurrentGrid).TrueForAll(cell => cell.IsReady || !cell.SceneObject.ActiveInHierarchy)));
            _stage.Step(5);
        }

        (int, int) Count()
        {
            var all = new List<Component>();
            SceneObject.FindAny<InterfaceScript>()!.SceneObject.All(all);
            return (all.Count, RenderTarget.InUse);
        }
    }

    private void Open(IPanelState state)
    {
        _navigation.Open(state);
        Settle();
    }

    private void Settle() => _stage.ComeToRest(1, 5);

    private static List<T> Below<T>(Control control) where T : class
    {
        var found = new List<T>();
        control.SceneObject.All(found);
        return found;
    }

    private void Click(Control control) => _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);

    /// <summary>The one day on the page that has a mark.</summary>
    private int Marked(string mark)
    {
        var all = new List<CalendarCell>();
        Controller.Grid.CurrentGrid.SceneObject.All(all);
        // Cells that are not shown may still carry a mark, so they count only when active in the
        // hierarchy. Single fails with no marked day or with two, and Contains lets the name have
        // an addition.
        return all.Single(cell => cell.SceneObject.ActiveInHierarchy
            && cell.SceneObject.Children.Any(child => child.Active && child.Name.Contains(mark, StringComparison.Ordinal))).SkyParams.Date().Day;
    }
}
