/*
 * Leafs, drags, clicks and types through the opened calendar and compares the month in the bar,
 * the marked cells, the selected day and the control that holds the keyboard. Each test opens a
 * panel first and steps the stage after its input, because pages turn and cells light up over
 * several frames. The page shown, the selected day and the day ringed by the keyboard are three
 * separate things here, and several tests rely on one moving while another stays.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>From page to page and from day to day.</summary>
public sealed class CalendarTests : CalendarTest
{
    /// <summary>A page turns in 0.2 s, and its days light up within 0.6 s more.</summary>
    [Fact]
    public void A_year_is_leafed_through_in_each_mode()
    {
        // Months are worked out before anybody asks.
        Stage.SkipsPictures = false;
        Open(new CalendarPanelState(NavigationSource.Button));
        // Fills the moon data first, so that the checks of Alpha below time the turning of pages
        // and not the calculation.
        KnowYear();
        // The second "3" finds its tab selected already and so clicks the active control of
        // VisibilityButton instead; the year is then leafed through once more in that mode.
        foreach (var mode in new[] { "0", "1", "2", "3", "3" })
        {
            if (mode == "3" && Controller.CalendarTab.Selected == "3")
                Click(Controller.VisibilityButton.ActiveControl!);
            else
                Click(Controller.CalendarTab.Elements[mode]);
            Stage.Step(60);
            Assert.All(Cells(), cell => Assert.Equal(1, cell.AnimControl.Alpha));
            for (var month = 1; month <= 12; month++)
            {
                Click(Controller.Bar.NextButton);
                // At 60 frames a second the 0.8 s of turning and lighting up are 48 frames, which
                // leaves four to spare.
                Stage.Step(52);
                // Counted on from March 2027: after 1 click 3 / 12 = 0 and 3 % 12 + 1 = 4, April
                // 2027; after 10 clicks 12 / 12 = 1 and 0 + 1 = 1, January 2028; after 12 it is
                // March 2028.
                Assert.Equal((2027 + ((month + 2) / 12), ((month + 2) % 12) + 1), Controller.Bar.SkyParams.Month());
                Assert.All(Cells(), cell => Assert.Equal(1, cell.AnimControl.Alpha));
            }

            Click(Controller.Bar.ResetButton);
            Stage.Step(60);
            Assert.Equal((2027, 3), Controller.Bar.SkyParams.Month());
        }

        // Whatever is far away is one page away too.
        Controller.UpdateDate(new(TimeUtils.StartOfDay(1969, 7, 20, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now));
        Stage.Step(30);
        Assert.Equal((1969, 7), Controller.Bar.SkyParams.Month());
        Assert.Equal([20], Marked("ChosenDay"));
        Assert.Empty(Stage.Failures);
    }

    /// <summary>Where the last day of Greenwich ends in the next year, and where the first one begins in the year before.</summary>
    [Fact]
    public void It_ends_with_the_years_that_it_offers()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        // Tokyo is nine hours ahead, so the last moment on offer already falls on 1 January there.
        // The calendar must still stay on 31 December and offer no next page.
        Sky.LocationProvider.CurrentLocation = new(35.69, 139.69, 40, "Asia/Tokyo", Location.Type.User);
        Controller.UpdateDate(new(Sky.TimeProvider.MaxJd, Sky.SkyParamsProvider().Now));
        Stage.Step(60);
        Assert.Equal(((3999, 12), false), (Controller.Bar.SkyParams.Month(), Controller.Bar.NextButton.SceneObject.Active));
        Assert.Equal([31], Marked("ChosenDay"));
        // New York is behind Greenwich, so the first moment on offer still falls on 31 December
        // there. The calendar must show 1 January, with no page before it.
        Sky.LocationProvider.CurrentLocation = new(40.71, -74.01, 10, "America/New_York", Location.Type.User);
        Controller.UpdateDate(new(Sky.TimeProvider.MinJd, Sky.SkyParamsProvider().Now));
        Stage.Step(60);
        Assert.Equal((1, false), (Controller.Bar.SkyParams.Month().Month, Controller.Bar.PrevButton.SceneObject.Active));
        Assert.Equal([1], Marked("ChosenDay"));
    }

    [Fact]
    public void Drags_flicks_and_notches_turn_one_page()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        var middle = Middle(Cells()[16]);
        // March turns to April although the hand trembles by 4 pixels; the slow 40 pixels after it
        // turn nothing; the quick way back leads to March again. Each expected month builds on the
        // one before.
        Drag(-250, 4, 0.3, 4);
        Drag(-40, 0, 0.2, 4);
        Drag(250, 0, 0.05, 3);
        Stage.Point(middle.X, middle.Y);
        // One notch down from March is April, and only one page.
        Stage.Wheel(-1);
        Stage.Step(30);
        Assert.Equal(4, Controller.Bar.SkyParams.Month().Month);

        // Two quick swipes over the day are two days.
        var block = Middle(Controller.CalendarInfo) - new Vector2(0, 200);
        // Leafing has left the selected day at the 10th, so two swipes to the left make it the
        // 12th. No frames are stepped between them here, so the second must not be lost in the
        // movement of the first.
        for (var i = 0; i < 2; i++)
            Stage.Drag(block, block - new Vector2(200, 0), 0.03);
        Stage.Step(60);
        Assert.Equal((3, 12), (Controller.SelectedParams.Date().Month, Controller.SelectedParams.Date().Day));

        void Drag(float way, float tremble, double seconds, int month)
        {
            Stage.Drag(middle, middle + new Vector2(way, tremble), seconds);
            Stage.Step(60);
            Assert.Equal(month, Controller.Bar.SkyParams.Month().Month);
        }
    }

    /// <summary>In March 2027, whose weeks begin with a Sunday, over both ends of the month.</summary>
    [Fact]
    public void Arrow_keys_lead_from_day_to_day()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        // The 10th becomes the selected day and the place the arrow keys start from.
        Click(Cells()[9]);
        Stage.Step(30);
        // Left and Right go by one day, Up and Down by seven. From 3 March, Up is 3 − 7 = −4,
        // counted back from 28 February: the 24th. From 31 March, Down is 38 − 31 = 7 April.
        foreach (var (key, month, day) in new[]
        {
            (Key.Left, 3, 9), (Key.Up, 3, 2), (Key.Right, 3, 3), (Key.Up, 2, 24), (Key.Down, 3, 3), (Key.Down, 3, 10), (Key.Down, 3, 17), (Key.Down, 3, 24),
            (Key.Down, 3, 31), (Key.Right, 4, 1), (Key.Left, 3, 31), (Key.Down, 4, 7),
        })
        {
            Stage.Press(key);
            Stage.Step(30);
            var ringed = Cells().Single(cell => cell.Button == SceneObject.FindAny<BaseInterface>()!.KeyboardControl).SkyParams.Date();
            Assert.Equal((month, day), (ringed.Month, ringed.Day));
            // Arrow keys move only the ring; the selected day waits for Return.
            Assert.Equal(10, Controller.SelectedParams.Date().Day);
        }

        Stage.Press(Key.Return);
        Stage.Step(60);
        Assert.Equal([7], Marked("ChosenDay"));
    }

    /// <summary>And not into the events beside them.</summary>
    [Fact]
    public void Down_leads_from_the_tabs_to_the_days_below()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Stage.Step(60);
        var root = SceneObject.FindAny<BaseInterface>()!;
        foreach (var tab in Controller.CalendarTab.Elements.Values)
        {
            // The keyboard is put back on a tab each time, because Down has just led it away to a
            // day.
            root.LeadKeyboardTo(tab);
            Stage.Press(Key.Down);
            Assert.Contains(root.KeyboardControl, Cells().Select(cell => cell.Button));
        }
    }

    /// <summary>Whoever wants to get past the month needn't press it for each of them.</summary>
    [Fact]
    public void Tab_stops_once_among_the_days()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Stage.Step(60);
        var root = SceneObject.FindAny<BaseInterface>()!;
        root.LeadKeyboardTo(Controller.CalendarTab.Elements["0"]);
        var stops = new HashSet<Control>();
        // Add returns false at the first control met twice, so the loop ends when Tab has come
        // round, and stops then holds every control on the way.
        while (stops.Add(root.KeyboardControl!))
            Stage.Press(Key.Tab);
        // Exactly one cell may be among the stops, and it is that of the selected day.
        Assert.Equal(10, Assert.Single(Cells(), cell => stops.Contains(cell.Button!)).SkyParams.Date().Day);
        Assert.Contains(Controller.CalendarTab.Elements["3"], stops);
    }

    [Fact]
    public void On_a_new_page_the_first_arrow_key_leads_to_the_chosen_day_or_the_first_one()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Assert.Equal(10, Reached());
        Click(Controller.CalendarTab.Elements["1"]);
        Stage.Step(30);
        Assert.Equal(10, Reached());
        // April doesn't contain the selected 10 March, so the first arrow key falls back to the
        // 1st.
        Click(Controller.Bar.NextButton);
        Stage.Step(60);
        Assert.Equal(1, Reached());

        int Reached()
        {
            Stage.Press(Key.Down);
            Stage.Step(2);
            return Cells().Single(cell => cell.Button == SceneObject.FindAny<BaseInterface>()!.KeyboardControl).SkyParams.Date().Day;
        }
    }

    [Fact]
    public void A_new_place_leaves_nothing_of_the_old_one()
    {
        Open(new CalendarPanelState("3", NavigationSource.Button));
        Assert.Equal("3", Controller.CalendarTab.Selected);
        Assert.True(Stage.StepUntil(() => Cells().All(cell => cell.IsReady)));
        Sky.LocationProvider.CurrentLocation = Auckland;
        // The cells of London are ready already. Without these frames the next wait could end on
        // them, before the new place has reached the page.
        Stage.Step(5);
        Assert.True(Stage.StepUntil(() => Cells().All(cell => cell.IsReady) && Controller.CalendarInfo.VisibleItems.Values.Any(block => block != null)));
        Assert.All(Cells(), cell => Assert.Equal(Auckland, cell.SkyParams.Location));
        Assert.Equal((3, 31), (Controller.Bar.SkyParams.Month().Month, Cells().Count));

        // Sunrise there on 10 March, by the clocks there.
        var block = (VisibilityBlock)Controller.CalendarInfo.VisibleItems.Values.Single()!;
        // Any minute from 7:10 to 7:19 will do.
        Assert.Contains("7:1", block.SunTimes[0].Text.Text.Text, StringComparison.Ordinal);

        // The mode left last is that of the next calendar; one that was left in another mode comes back in its own.
        var second = new CalendarPanelState(NavigationSource.Button);
        // This state names no mode, so it takes over the "3" in which the calendar was left.
        Panel.SetState(second, () => { });
        Assert.Equal("3", Controller.CalendarTab.Selected);
        // Chosen while second is the state of the panel, so it must be remembered there and
        // outlast the visit to "2" below.
        Controller.SelectMode("1");
        Panel.SetState(new CalendarPanelState("2", NavigationSource.URL), () => { });
        Panel.SetState(second, () => { });
        Assert.Equal("1", Controller.CalendarTab.Selected);
    }

    private void KnowYear()
    {
        var (days, waiting) = (ServiceInitializer.Instance<IDayInfoProvider>()!, 425);
        SkyParams day = new(TimeUtils.StartOfDay(2027, 2, 15, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now);
        // 425 days from 15 February 2027 end on 14 April 2028, which covers every page from March
        // to March with days to spare on both sides. The loop counts with its own i, because a
        // callback that comes at once already lowers waiting.
        for (var i = waiting; i > 0; i--, day = day.StartOfNextDay())
            days.GetMoonInfo(day, (_, _) => waiting--);
        Assert.True(Stage.StepUntil(() => waiting == 0, 60));
    }
}
