using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The calendar over the running sky, used like a user does.</summary>
public sealed class CalendarTests : IDisposable
{
    private static readonly Location London = new(51.48, 0, 50, "Europe/London", Location.Type.User),
        Auckland = new(-36.85, 174.76, 20, "Pacific/Auckland", Location.Type.User);

    private readonly Stage _stage = new(draw: false) { SkipsPictures = true };
    private CalendarPanel _panel = null!;

    public CalendarTests()
    {
        WallClock.Utc = new DateTime(2027, 3, 10, 23, 58, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        Sky.LocationProvider.CurrentLocation = London;
    }

    private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    private CalendarGridController Controller => _panel.gridController;
    private CalendarGrid Page => Controller.grid.CurrentGrid;

    public void Dispose() => _stage.Dispose();

    /// <summary>A page turns in 0.2 s, and its days light up within 0.6 s more.</summary>
    [Fact]
    public void A_year_is_leafed_through_in_each_mode()
    {
        // Months are worked out before anybody asks.
        _stage.SkipsPictures = false;
        Open(new CalendarPanelState(NavigationSource.Button));
        KnowYear();
        foreach (var mode in new[] { "0", "1", "2", "3", "3" })
        {
            if (mode == "3" && Controller.calendarTab.Selected == "3")
                Click(Controller.visibilityButton.ActiveControl!);
            else
                Click(Controller.calendarTab.elements[mode]);
            _stage.Step(60);
            Assert.All(Cells(), cell => Assert.Equal(1, cell.animControl.alpha));
            for (var month = 1; month <= 12; month++)
            {
                Click(Controller.bar.nextButton);
                _stage.Step(52);
                Assert.Equal((2027 + ((month + 2) / 12), ((month + 2) % 12) + 1), Controller.bar.SkyParams.Month());
                Assert.All(Cells(), cell => Assert.Equal(1, cell.animControl.alpha));
            }

            Click(Controller.bar.resetButton);
            _stage.Step(60);
            Assert.Equal((2027, 3), Controller.bar.SkyParams.Month());
        }

        // Whatever is far away is one page away too.
        Controller.UpdateDate(new(TimeUtils.StartOfDay(1969, 7, 20, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now));
        _stage.Step(30);
        Assert.Equal((1969, 7), Controller.bar.SkyParams.Month());
        Assert.Equal([20], Marked("ChosenDay"));
        Assert.Empty(_stage.Failures);
    }

    /// <summary>Where the last day of Greenwich ends in the next year, and where the first one begins in the year before.</summary>
    [Fact]
    public void It_ends_with_the_years_that_it_offers()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Sky.LocationProvider.CurrentLocation = new(35.69, 139.69, 40, "Asia/Tokyo", Location.Type.User);
        Controller.UpdateDate(new(Sky.TimeProvider.MaxJd, Sky.SkyParamsProvider().Now));
        _stage.Step(60);
        Assert.Equal(((3999, 12), false), (Controller.bar.SkyParams.Month(), Controller.bar.nextButton.SceneObject.Active));
        Assert.Equal([31], Marked("ChosenDay"));
        Sky.LocationProvider.CurrentLocation = new(40.71, -74.01, 10, "America/New_York", Location.Type.User);
        Controller.UpdateDate(new(Sky.TimeProvider.MinJd, Sky.SkyParamsProvider().Now));
        _stage.Step(60);
        Assert.Equal((1, false), (Controller.bar.SkyParams.Month().Month, Controller.bar.prevButton.SceneObject.Active));
        Assert.Equal([1], Marked("ChosenDay"));
    }

    [Fact]
    public void Drags_flicks_and_notches_turn_one_page()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        var middle = Middle(Cells()[16]);
        Drag(-250, 4, 0.3, 4);
        Drag(-40, 0, 0.2, 4);
        Drag(250, 0, 0.05, 3);
        _stage.Point(middle.X, middle.Y);
        _stage.Wheel(-1);
        _stage.Step(30);
        Assert.Equal(4, Controller.bar.SkyParams.Month().Month);

        // Two quick swipes over the day are two days.
        var block = Middle(Controller.calendarInfo) - new Vector2(0, 200);
        for (var i = 0; i < 2; i++)
            _stage.Drag(block, block - new Vector2(200, 0), 0.03);
        _stage.Step(60);
        Assert.Equal((3, 12), (Controller.SelectedParams.Date().month, Controller.SelectedParams.Date().day));

        void Drag(float way, float tremble, double seconds, int month)
        {
            _stage.Drag(middle, middle + new Vector2(way, tremble), seconds);
            _stage.Step(60);
            Assert.Equal(month, Controller.bar.SkyParams.Month().Month);
        }
    }

    /// <summary>In March 2027, whose weeks begin with a Sunday, over both ends of the month.</summary>
    [Fact]
    public void Arrow_keys_lead_from_day_to_day()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Click(Cells()[9]);
        _stage.Step(30);
        foreach (var (key, month, day) in new[]
        {
            (Key.Left, 3, 9), (Key.Up, 3, 2), (Key.Right, 3, 3), (Key.Up, 2, 24), (Key.Down, 3, 3), (Key.Down, 3, 10), (Key.Down, 3, 17), (Key.Down, 3, 24),
            (Key.Down, 3, 31), (Key.Right, 4, 1), (Key.Left, 3, 31), (Key.Down, 4, 7),
        })
        {
            _stage.Press(key);
            _stage.Step(30);
            var ringed = Cells().Single(cell => cell.button == SceneObject.FindAny<BaseInterface>()!.KeyboardControl).SkyParams.Date();
            Assert.Equal((month, day), (ringed.month, ringed.day));
            Assert.Equal(10, Controller.SelectedParams.Date().day);
        }

        _stage.Press(Key.Return);
        _stage.Step(60);
        Assert.Equal([7], Marked("ChosenDay"));
    }

    [Fact]
    public void On_a_new_page_the_first_arrow_key_leads_to_the_chosen_day_or_the_first_one()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Assert.Equal(10, Reached());
        Click(Controller.calendarTab.elements["1"]);
        _stage.Step(30);
        Assert.Equal(10, Reached());
        Click(Controller.bar.nextButton);
        _stage.Step(60);
        Assert.Equal(1, Reached());

        int Reached()
        {
            _stage.Press(Key.Down);
            _stage.Step(2);
            return Cells().Single(cell => cell.button == SceneObject.FindAny<BaseInterface>()!.KeyboardControl).SkyParams.Date().day;
        }
    }

    /// <summary>In a wide window, a narrow one and a low one.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 760)]
    [InlineData(1093, 614)]
    public void A_mark_stands_closest_to_its_own_day(int width, int height)
    {
        _stage.Resize(width, height);
        _stage.Step(5);
        Open(new CalendarPanelState(NavigationSource.Button));
        _stage.Step(60);
        var marks = Cells().SelectMany(cell => cell.animControl.SceneObject.Children.Where(static it => it.Active)
            .Select(it => (cell, At: it.Get<Control>()!.ScreenMiddle))).ToList();
        Assert.InRange(marks.Count, 8, 60);
        Assert.All(marks, mark =>
        {
            var byDistance = Cells().OrderBy(cell => Vector2.Distance(cell.date.ScreenMiddle, mark.At)).ToList();
            Assert.Same(mark.cell, byDistance[0]);
            Assert.True(Vector2.Distance(byDistance[1].date.ScreenMiddle, mark.At) > 1.5f * Vector2.Distance(mark.cell.date.ScreenMiddle, mark.At));
        });
    }

    [Fact]
    public void A_new_place_leaves_nothing_of_the_old_one()
    {
        Open(new CalendarPanelState("3", NavigationSource.Button));
        Assert.Equal("3", Controller.calendarTab.Selected);
        Assert.True(_stage.StepUntil(() => Cells().All(cell => cell.IsReady)));
        Sky.LocationProvider.CurrentLocation = Auckland;
        _stage.Step(5);
        Assert.True(_stage.StepUntil(() => Cells().All(cell => cell.IsReady) && Controller.calendarInfo.VisibleItems.Values.Any(block => block != null)));
        Assert.All(Cells(), cell => Assert.Equal(Auckland, cell.SkyParams.Location));
        Assert.Equal((3, 31), (Controller.bar.SkyParams.Month().Month, Cells().Count));

        // Sunrise there on 10 March, by the clocks there.
        var block = (VisibilityBlock)Controller.calendarInfo.VisibleItems.Values.Single()!;
        Assert.Contains("7:1", block._sunTimes[0].text.text.Text, StringComparison.Ordinal);

        // The mode left last is that of the next calendar; one that was left in another mode comes back in its own.
        var second = new CalendarPanelState(NavigationSource.Button);
        _panel.SetState(second, () => { });
        Assert.Equal("3", Controller.calendarTab.Selected);
        Controller.SelectMode("1");
        _panel.SetState(new CalendarPanelState("2", NavigationSource.URL), () => { });
        _panel.SetState(second, () => { });
        Assert.Equal("1", Controller.calendarTab.Selected);
    }

    /// <summary>The last day of the midnight Sun has no sunrise, and its sunset comes after midnight. So does its twilight, with both ends.</summary>
    [Fact]
    public void A_sunset_after_midnight_is_told_on_its_evening()
    {
        Sky.LocationProvider.CurrentLocation = new(69.65, 18.96, 10, "Europe/Oslo", Location.Type.User);
        Open(new CalendarPanelState("3", NavigationSource.Button));
        Choose(2027, 7, 26);
        Assert.True(_stage.StepUntil(() => Controller.calendarInfo.VisibleItems.Values.Any(block => block != null)));
        _stage.Step(3);
        var block = (VisibilityBlock)Controller.calendarInfo.VisibleItems.Values.Single()!;
        var twilight = block._twilights.periods[0];
        Assert.Equal([TextType.Dash, TextType.PlusOneHref, TextType.PlusOneHref, TextType.PlusOneHref],
            new[] { block._sunTimes[0], block._sunTimes[1], twilight.start, twilight.end }.Select(time => time.TextType));
        Assert.Equal((true, true, true), (twilight.start.SceneObject.Active, twilight.dash.SceneObject.Active, twilight.end.SceneObject.Active));
    }

    /// <summary>One that becomes half as wide and upright keeps the width of its column, and has less room for the picture.</summary>
    [Fact]
    public void Rings_fit_the_shape_of_the_window()
    {
        ServiceInitializer.Instance<ICalendarSettings>()!.IsCircleChartSelected.Value = true;
        Open(new CalendarPanelState("3", NavigationSource.Button));
        var wide = At(1000, 700);
        var narrow = At(500, 900);
        At(480, 900);
        Assert.Equal(At(500, 900), narrow);
        Assert.Equal((wide.Column, true), (narrow.Column, narrow.Chart < wide.Chart));

        (float Column, float Height, float Chart) At(int width, int height)
        {
            _stage.Resize(width, height);
            _stage.Step(5);
            Assert.True(_stage.StepUntil(() => Controller.calendarInfo.VisibleItems.Values.Any(block => block != null)));
            _stage.Step(3);
            var block = (VisibilityBlock_CircleChart)Controller.calendarInfo.VisibleItems.Values.Single()!;
            return (block.size.X, block.size.Y, block._chart.size.X);
        }
    }

    [Fact]
    public void While_the_window_changes_its_shape_nothing_overlaps()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        foreach (var mode in new[] { "0", "1", "2", "3" })
        {
            Controller.SelectMode(mode);
            for (var i = 0; i <= 26; i++)
            {
                var step = i <= 13 ? i : 26 - i;
                _stage.Resize(1280 - (step * 60), 800 + (step * 7));
                _stage.Step(4);
                var (month, day) = (Rectangle(_panel.column), Rectangle(Controller.calendarInfo));
                Assert.False(Overlap(month, day), $"{Screen.Width} x {Screen.Height} in mode {mode}");
                var cells = Cells().Select(Rectangle).ToList();
                Assert.True(cells.Count == 31 && !cells.Where((cell, n) => cells.Take(n).Any(other => Overlap(cell, other))).Any());
                Assert.All(cells, cell => Assert.True(cell.Left >= month.Left - 1 && cell.Right <= month.Right + 1));
            }

            Assert.Equal([10], Marked("ChosenDay"));
        }

        // Each number is whole beside its rings, and both stay in their cell.
        ServiceInitializer.Instance<ICalendarSettings>()!.IsCircleChartSelected.Value = true;
        _stage.Resize(900, 700);
        _stage.Step(5);
        Assert.True(_stage.StepUntil(() => Cells().All(cell => cell.IsReady)));
        _stage.Step(3);
        Assert.All(Cells().Cast<VisibilityCalendarCell_CircleChart>(), cell =>
        {
            Assert.Equal(cell.date.Text, cell.date.DisplayString);
            Assert.True(Rectangle(cell._chart).Right <= Rectangle(cell).Right + 1);
        });

        // Six weeks without a cut row.
        _stage.Resize(1366, 700);
        _stage.Step(5);
        Controller.UpdateDate(new(TimeUtils.StartOfDay(2027, 5, 31, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now));
        _stage.Step(60);
        Assert.False(_panel.column.CanScrollContent);
        Assert.All(Cells(), cell => Assert.True(Rectangle(cell).Bottom >= -350));
    }

    [Fact]
    public void Days_show_what_happens()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Choose(2027, 8, 2);
        var icons = new List<Sprite>();
        Chosen().animControl.SceneObject.All(icons);
        var first = icons.Where(icon => icon.SceneObject.Active).MinBy(icon => (-icon.position.Y, icon.position.X))!;
        Assert.Equal("moon-new", first.SceneObject.Name.Replace("(Clone)", ""));
        Assert.Contains(icons, icon => icon.SceneObject.Active && icon.SceneObject.Name.StartsWith("eclipse", StringComparison.Ordinal));
        Assert.True(Controller.calendarInfo.ItemCount(0) >= 2);

        Controller.SelectMode("2");
        Choose(2027, 8, 12);
        var cell = (MeteorsCalendarCell)Chosen();
        Assert.Equal([0, 2, 4, 6, 8], Enumerable.Range(0, 9).Where(lane => cell._meteorShowers[lane].SceneObject.Active));

        // In each week its name stands where the bar would begin.
        var names = new List<SpriteText>();
        Page.SceneObject.All(names, false);
        Assert.Equal(4, names.Count(name => name is { Text: "Perseids", SceneObject.ActiveInHierarchy: true }));

        // In December there are so many that some names give way, but not those of the great ones.
        Choose(2026, 12, 24);
        names.Clear();
        Page.SceneObject.All(names, false);
        names.RemoveAll(name => !name.SceneObject.ActiveInHierarchy || !name.colorTag.StartsWith("MeteorLane", StringComparison.Ordinal));
        Assert.Contains(names, name => name.Text == "Ursids");
        Assert.Equal(3, names.Count(name => name.Text == "Geminids"));
        Assert.All(names, name => Assert.DoesNotContain(names, other => other != name && Overlap(Letters(other), Letters(name))));
        var bars = Cells().SelectMany(it => ((MeteorsCalendarCell)it)._meteorShowers).Where(bar => bar.SceneObject.Active).Select(Rectangle).ToList();
        Assert.All(names, name => Assert.DoesNotContain(bars, bar => Overlap(bar, Letters(name))));

        // Ten days of October 1582 never were.
        Choose(1582, 10, 15);
        Assert.Equal([.. Enumerable.Range(1, 4), .. Enumerable.Range(15, 17)], Cells().Select(it => it.SkyParams.Date().day));

        Controller.SelectMode("0");
        _stage.Step(2);
        var empty = (EmptyListBlock)Controller.calendarInfo.VisibleItems.Values.Single()!;
        Assert.Equal(("No known events", "The Moon and the light of this day are in the other tabs."), (empty.title.Text, empty.text.Text));

        // The first quarter is lit on the right in London, and on the left in Auckland.
        Assert.Equal("moon-first-quarter", Phase());
        Sky.LocationProvider.CurrentLocation = Auckland;
        _stage.Step(5);
        Assert.Equal("moon-last-quarter", Phase());

        string Phase()
        {
            Choose(2027, 2, 14);
            return Chosen().animControl.SceneObject.Children.Single(icon => icon.Active && icon.Name.StartsWith("moon-", StringComparison.Ordinal))
                .Name.Replace("(Clone)", "");
        }
    }

    [Fact]
    public void Signs_of_events_keep_off_the_number_of_their_day()
    {
        Open(new CalendarPanelState(NavigationSource.Button));
        Choose(2026, 12, 24);
        foreach (var (width, height) in new[] { (1280, 800), (700, 700), (480, 800), (360, 640), (900, 600), (1366, 700) })
        {
            _stage.Resize(width, height);
            _stage.Step(10);
            var signs = Cells().SelectMany(static cell => cell.animControl.SceneObject.Children.Where(static icon => icon.Active)
                .Select(icon => (Day: cell.date, Icon: icon.Get<Control>()!))).ToList();
            Assert.True(signs.Count > 10);
            Assert.All(signs, it =>
            {
                var (icon, digits, half) = (Rectangle(it.Icon), Letters(it.Day), it.Day.RealTextWidth * it.Day.PixelScale / 2);
                (digits.Left, digits.Right) = (it.Day.position.X - half, it.Day.position.X + half);
                Assert.False(Overlap(icon, digits), $"{width} x {height}, {it.Day.Text}: {icon} {digits}");
            });
        }
    }

    [Fact]
    public void Connected_events_are_in_the_month_and_in_the_list()
    {
        WallClock.Utc = new DateTime(2027, 1, 10, 12, 0, 0, DateTimeKind.Utc);
        _stage.Step(5);
        var mars = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, CalendarEventObject.Mars.Number)!;
        var state = new ConnectedEventsViewState(new ObjectInfoProvider(mars), (Sky.SkyParamsProvider().Now, true), NavigationSource.Item);
        var view = Open<ConnectedEventsView>(state);
        Assert.False(view.gridController.bar.prevButton.SceneObject.Active);
        Click(view.gridController.bar.nextButton);
        _stage.Step(60);
        var cells = new List<EventsCalendarCell>();
        view.gridController.grid.CurrentGrid.SceneObject.All(cells);
        var opposition = cells.Single(cell => cell.SceneObject.ActiveInHierarchy && cell.SkyParams.Date().day == 19);
        Assert.Contains(opposition.animControl.SceneObject.Children, icon => icon.Active && icon.Name.StartsWith("opposition", StringComparison.Ordinal));
        Click(opposition);
        _stage.Step(90);
        var (row, index) = view.eventList.FirstVisibleItem;
        Assert.Contains("Opposition", ((EventCell)view.eventList.GetItem(row, index)!).textsControl!.nameText.Text, StringComparison.Ordinal);

        // Back from an event's card: the chosen day cuts off nothing that comes before it.
        var count = view.eventList.ItemCount(0);
        view.SetState(state, () => { });
        _stage.Step(3);
        Assert.Equal(count, view.eventList.ItemCount(0));
        Assert.True(view.gridController.bar.prevButton.SceneObject.Active);
    }

    private void KnowYear()
    {
        var (days, waiting) = (ServiceInitializer.Instance<IDayInfoProvider>()!, 425);
        SkyParams day = new(TimeUtils.StartOfDay(2027, 2, 15, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now);
        for (var i = waiting; i > 0; i--, day = day.StartOfNextDay())
            days.GetMoonInfo(day, (_, _) => waiting--);
        Assert.True(_stage.StepUntil(() => waiting == 0, 60));
    }

    private static Vector2 Middle(Control control) => control.ScreenMiddle;

    /// <summary>Small letters and capitals, without the room above and below them.</summary>
    private static (float Left, float Right, float Bottom, float Top) Letters(SpriteText text)
    {
        var (left, right, _, _) = Rectangle(text);
        var half = text.RealCharacterSize * 0.3f;
        return (left, right, text.position.Y - half, text.position.Y + half);
    }

    private static (float Left, float Right, float Bottom, float Top) Rectangle(Control control) =>
        (control.position.X - (control.size.X / 2), control.position.X + (control.size.X / 2),
            control.position.Y - (control.size.Y / 2), control.position.Y + (control.size.Y / 2));

    private static bool Overlap((float Left, float Right, float Bottom, float Top) a, (float Left, float Right, float Bottom, float Top) b) =>
        a.Left < b.Right - 0.5f && b.Left < a.Right - 0.5f && a.Bottom < b.Top - 0.5f && b.Bottom < a.Top - 0.5f;

    private void Open(IPanelState state) => _panel = Open<CalendarPanel>(state);

    /// <summary>In front of everything, without a way there.</summary>
    private T Open<T>(IPanelState state) where T : MonthPanel
    {
        var panel = TemplateParts.Create<T>($"Templates/Panels/{typeof(T).Name}", SceneObject.FindAny<InterfaceScript>()!.RootContent.SceneObject)!;
        panel.SceneObject.LocalPosition = new(0, 0, -200);
        panel.SetState(state, () => { });
        _stage.Step(3);
        return panel;
    }

    private void Click(Control control)
    {
        var at = Middle(control);
        _stage.Click(at.X, at.Y);
    }

    private void Choose(int year, int month, int day)
    {
        Controller.UpdateDate(new(TimeUtils.StartOfDay(year, month, day, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now));
        _stage.Step(60);
    }

    /// <summary>The days of the page shown, in their order.</summary>
    private List<CalendarCell> Cells()
    {
        var all = new List<CalendarCell>();
        Page.SceneObject.All(all);
        return [.. all.Where(cell => cell.SceneObject.ActiveInHierarchy).OrderBy(cell => cell.SkyParams.Jd)];
    }

    private CalendarCell Chosen() => Cells().Single(cell => cell.IsActual(Controller.SelectedParams));

    /// <summary>The days that have a mark.</summary>
    private List<int> Marked(string mark) =>
        [.. Cells().Where(cell => cell.SceneObject.Children.Any(child => child.Active && child.Name.StartsWith(mark, StringComparison.Ordinal)))
            .Select(cell => cell.SkyParams.Date().day)];
}
