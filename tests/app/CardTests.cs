using Ostrel.Interface.Media;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The ways to a card, through it and back.</summary>
public sealed class CardTests(RunningProgram program) : ObjectCardTest(program)
{
    [Fact]
    public void A_pass_leads_into_the_sky_and_back_to_the_card_as_it_was()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(31), "0");
        Click(Card.TabControl.Elements["2"]);
        var row = Assert.IsType<PassesInfoItem>(Card.EventsTab.Passes.PassesList.GetItem(0, 0));

        // Where its first letters stand.
        Stage.Click(row.MaxText.ScreenMiddle.X - (row.MaxText.PixelSize.X / 2) + 12, row.MaxText.ScreenMiddle.Y);
        Settle();
        Assert.True(Card.IsMinimized);
        Assert.Equal("23:17", AstroDateFormatter.FormatTime(new(Sky.TimeProvider.Jd, AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Short));
        Assert.Equal(31, ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject!.Id);

        Navigation.MaximizeTopPanel();
        Settle();
        Assert.True(Card.EventsTab.IsRunning);
    }

    [Fact]
    public void An_hour_of_the_graph_comes_to_the_middle_and_then_into_the_sky()
    {
        // Mars, half an hour after midnight. How late it is on the card depends on how busy the machine is.
        const double Highest = 2460688.5213;
        Start("2025-01-12T20:20:00");
        Open(Planet(4), "1");
        var graph = Card.FiguresTab.FigureTabContentContainer.GraphContainer;
        var mark = graph.Graph.HorizontalGridControl.SceneObject.Children.Where(child => child.Active)
            .Select(child => child.Get<EventTimeItem>()).OfType<EventTimeItem>().MinBy(it => Math.Abs(it.Jd - Highest))!;
        Click(mark.Label!);
        Stage.Step(60);
        Assert.False(Card.IsMinimized);
        Assert.Equal(Highest, Card.TimeProvider.Jd, 1 / 1440.0);
        Click(mark.Label!);
        Assert.True(Card.IsMinimized);
        Assert.Equal(Highest, Sky.TimeProvider.Jd, 1 / 1440.0);
        Assert.Equal(4, ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject!.Id);
    }

    /// <summary>A winter's day is short: its three hours stand side by side.</summary>
    [Fact]
    public void Each_hour_above_a_curve_takes_its_own_clicks()
    {
        Start("2026-12-21T12:00:00");
        Stage.Resize(800, 600);
        Open(Planet(0), "1");
        var (marks, links) = (new List<EventTimeItem>(), new List<HrefButton>());
        Card.SceneObject.All(marks, inactive: false);
        Assert.True(marks.Count > 2);
        foreach (var label in marks.Select(static mark => mark.Label!).Where(static it => it.FinalAlpha > 0.5f))
        {
            label.SceneObject.All(links);
            Assert.Same(links[0], MouseManager.ControlAt(links[0].ScreenMiddle));
        }
    }

    /// <summary>Tags stand in the order of brightness, which is another one when the card opens again.</summary>
    [Fact]
    public void A_tag_in_a_narrow_window_opens_what_it_names()
    {
        Start("2026-11-24T12:00:00");
        Stage.Resize(480, 860);
        var stations = Objects.SkyObjects(SkyObjectType.SatelliteGroup).First(its => Order(its).Length > 1);
        Open(stations, "0");
        var before = Order(stations);
        Navigation.Back();
        Settle();
        for (var hour = 0; hour < 24 && Order(stations).SequenceEqual(before); hour++)
        {
            WallClock.Utc += TimeSpan.FromHours(1);
            Stage.Step();
        }

        Assert.NotEqual(before, Order(stations));
        Open(stations, "0");
        var tag = Card.BannerTab.TagList.SceneObject.Children.First(static it => it.Active).Get<Button>()!;
        var name = tag.GetChildRecursively<SpriteText>("Text")!.Text;
        Click(tag);
        Assert.Equal(name, ServiceInitializer.Require<ISkyObjectsInfoProvider>().GetTitle(((ObjectInfoCardState)Navigation.OpenedStack[^1]).Object));

        static SkyObject[] Order(SkyObject group)
        {
            using var provider = new ObjectInfoProvider(group);
            return provider.ConnectedObjectsByMagnitude;
        }
    }

    /// <summary>The sky has nothing of it to show.</summary>
    [Fact]
    public void The_Earth_is_no_goal_in_its_own_sky()
    {
        Start("2027-01-01T20:20:00");
        var round = SceneObject.FindAny<FloatingButton>()!;
        var perihelion = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(Sky.TimeProvider.NowJd, 5, startDuringPeriod: true)
            .First(static e => e.Type == CalendarEventType.Perihelion);
        foreach (var (card, alpha) in new (IPanelState, float)[] { (new ObjectInfoCardState(Planet(3), NavigationSource.Sky), 0),
            (new ObjectInfoCardState(Planet(31), NavigationSource.Sky), 1), (new EventInfoCardState(perihelion, NavigationSource.Sky), 0) })
        {
            Navigation.Open(card);
            Settle();
            Assert.Equal(alpha, round.Alpha);
        }

        // Nobody sees it rise, and so nobody is reminded of that. The next object has its bell again.
        foreach (var (planet, hasBell) in new[] { (Planet(3), false), (Planet(31), true) })
        {
            Open(planet, "1");
            Assert.Equal((true, hasBell), (Card.TimeMachine.IsRunning, Card.TimeMachine.UpBell.IsRunning));
        }

        var favourites = ServiceInitializer.Require<IFavoritesProvider>();
        favourites.Add(Planet(3), null, NavigationSource.Button);
        Navigation.Open(new FavoritesState(NavigationSource.Menu, 0));
        Settle();
        var rows = new List<ObjectCell>();
        SceneObject.FindAll(rows);
        var earth = rows.Single(static row => row.TextsControl!.NameText.Text == "Earth");
        Assert.Equal((false, ""), (earth.TargetButton!.SceneObject.Active, earth.TextsControl!.DatePhraseText.Text));
        favourites.Remove(Planet(3), null, NavigationSource.Button);

        // A click on the time of its event leads there, without looking at the ground.
        var selector = ServiceInitializer.Require<ISelector>();
        foreach (var from in new[] { Planet(3), null })
        {
            Sky.TimeProvider.Now = true;
            selector.Select(perihelion, new(perihelion.StartDate, Sky.SkyParamsProvider().Now), now: false, from);
            Stage.Step(5);
            Assert.Equal(perihelion.StartDate, Sky.TimeProvider.Jd, 1e-6);
            Assert.Null(selector.Selection!.SelectedObject);
        }
    }

    /// <summary>All parts move between the columns, and what was chosen stays chosen.</summary>
    [Fact]
    public void The_chosen_tabs_survive_another_shape_of_the_window()
    {
        Start("2025-01-12T20:20:00");
        Open(Objects.SkyObjects(SkyObjectType.Comet).First(comet => comet.Name == "1P/Halley"), "1", "2");
        Assert.True(Card.FigureTabs.IsRunning && Card.FiguresTab.FigureTabContentContainer.Space.IsRunning);
        foreach (var (width, height) in new[] { (500, 900), (1280, 800) })
        {
            Stage.Resize(width, height);
            Stage.Step(40);
            var (row, hidden) = width < height ? (Card.FiguresTab.Tab, Card.FigureTabs) : (Card.FigureTabs, Card.FiguresTab.Tab);
            Assert.Equal((true, false, "2"), (row.IsRunning, hidden.IsRunning, row.Selected));
            Assert.True(Card.FiguresTab.FigureTabContentContainer.Space.IsRunning);
        }
    }

    /// <summary>Where it was scrolled to, on its tab, at its moment; another card has taken its place meanwhile.</summary>
    [Fact]
    public void The_way_back_leads_to_a_card_as_it_was_left()
    {
        Start("2025-01-12T20:20:00");
        Stage.Resize(500, 640);
        Open(Planet(31), "1");
        Card.TimeProvider.Jd += 3 / 24.0;
        Stage.Step(2);
        var (left, jd) = (Navigation.OpenedStack[^1], Card.TimeProvider.Jd);
        Scrolled().ScrollToPos(150, animated: false, discrete: false);
        Stage.Step(2);
        Open(Planet(4), "1");
        Open(Planet(5), "0");
        Navigation.Back(left);
        Stage.Step(2);
        Assert.Equal(150, Scrolled().ScrollPosition, 0.5);
        Settle();
        Assert.Equal((150, jd, "1"), (Math.Round(Scrolled().ScrollPosition), Card.TimeProvider.Jd, Card.TabControl.Selected));

        ListControl Scrolled()
        {
            var lists = new List<ListControl>();
            SceneObject.FindAny<InterfaceScript>()!.RootContent.SceneObject.All(lists, inactive: false);
            return lists.Last(static list => list.CanScrollContent);
        }
    }

    [Fact]
    public void The_full_view_from_space_goes_on_from_the_same_angle()
    {
        Start("2027-02-10T20:20:00");
        Open(Objects.SkyObjects(SkyObjectType.Comet).First(comet => comet.Name == "2P/Encke"), "1", "2");
        var (view, content) = (ServiceInitializer.Instance<SpaceCaptureManager>()!, Card.FiguresTab.FigureTabContentContainer);
        var (first, middle) = (view.UserRotation, content.Space.ScreenMiddle);
        Stage.Drag(middle, middle - new System.Numerics.Vector2(120, 130), 0.5);
        Stage.Step(120);
        var (tan, turned) = (view.UserTan, view.UserRotation);
        Assert.True(QuaternionD.Angle(first, turned) > 0.2);

        // The scene goes with the tab, the view stays.
        foreach (var tab in new[] { "2", "1" })
        {
            Click(Card.TabControl.Elements[tab]);
            Stage.Step(20);
        }

        Assert.Equal(tan, view.UserTan, 1e-3);
        Assert.Equal(0, QuaternionD.Angle(turned, view.UserRotation), 0.01);

        Click(content.OpenSpaceButton);
        Assert.IsType<SpaceInfoCard>(Navigation.TopPanel);
        Assert.Equal(tan, view.UserTan, 1e-3);
        Assert.Equal(0, QuaternionD.Angle(turned, view.UserRotation), 0.01);
    }

    [Fact]
    public void Cards_that_close_leave_nothing_behind()
    {
        Start("2025-01-12T20:20:00");
        SkyObject[] subjects = [Planet(31), Planet(4), Objects.SkyObject(SkyObjectType.Star, 32349)!];
        var counts = new List<(int, int, int)>();
        for (var round = 0; round < 3; round++)
        {
            foreach (var subject in subjects)
                foreach (var tab in new[] { "0", "1", "2" })
                {
                    Open(subject, tab);
                    Navigation.Back();
                    Settle();
                }

            // Their pictures go twenty seconds after the last one, and what is still being read may end a little later.
            Stage.Step(21, 1);
            var (living, looks) = (0, 0);
            Assert.True(Stage.StepUntil(() =>
            {
                (living, looks) = (Texture.Living, Texture.Living == living ? looks + 1 : 0);
                return looks == 20;
            }, frame: 0));

            var all = new List<Component>();
            SceneObject.FindAny<InterfaceScript>()!.SceneObject.All(all);
            counts.Add((all.Count, Texture.Living, RenderTarget.InUse));
        }

        Assert.Single(counts.Skip(1).Distinct());
    }

    private void Click(Control control)
    {
        var at = control.ScreenMiddle;
        Stage.Click(at.X, at.Y);
        Settle();
    }
}
