using System.Globalization;
using Ostrel.Interface.Media;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The cards of objects in the running program.</summary>
public sealed class CardTests(RunningProgram program) : IClassFixture<RunningProgram>, IDisposable
{
    private Stage _stage = null!;
    private NavigationManager _navigation = null!;

    private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    private static IObjects Objects => ServiceInitializer.Instance<IObjects>()!;
    private ObjectInfoCard Card => Assert.IsType<ObjectInfoCard>(_navigation.TopPanel);

    public void Dispose() => program.End();

    /// <summary>They shine through each other.</summary>
    [Fact]
    public void The_picture_of_a_galaxy_takes_the_place_of_its_sign_also_when_it_comes_later()
    {
        Start("2025-01-12T20:20:00");
        Open(DeepSky("AndromedaGalaxy"), "0");
        Assert.True(_stage.StepUntil(() => Card._picture.Sprite.SceneObject.Active));
        Assert.False(Card._header.iconContainer!.SceneObject.Active);
    }

    /// <summary>Of an almanac, for Greenwich. Below the Moon three hours later, while the sky stands still.</summary>
    [Fact]
    public void Figures_are_those_of_the_cards_own_moment()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(4), "1");
        Assert.Equal(("−1.4", "0.64 au", "1.62 au"), (Figure("VISUAL_MAGNITUDE"), Figure("DISTANCE_FROM_EARTH"), Figure("DISTANCE_FROM_SUN")));
        Assert.StartsWith("8h 00m 2", Figure("RA"));
        Assert.StartsWith("+24° 52'", Figure("DEC"));

        _navigation.Back();
        Settle();
        Open(Planet(31), "1");
        Assert.Equal((372_620, "98%"), (Kilometres(50, 372_620), Figure("ILLUMINATION")));
        var before = Sky.TimeProvider.Jd;
        Card._timeProvider.Jd += 3 / 24.0;
        _stage.Step(2);
        Assert.Equal((372_090, "99%"), (Kilometres(50, 372_090), Figure("ILLUMINATION")));
        Assert.Equal(before, Sky.TimeProvider.Jd, 1e-4);

        int Kilometres(double tolerance, int expected) =>
            Math.Abs(double.Parse(Figure("DISTANCE_FROM_EARTH").Split(' ')[0], CultureInfo.InvariantCulture) - expected) <= tolerance ? expected : 0;
    }

    [Theory]
    [InlineData("AndromedaGalaxy", 2_500_000)]
    [InlineData("OrionNebula", 1_300)]
    [InlineData("Pleiades", 440)]
    public void Deep_sky_objects_have_their_distance(string tag, double lightYears)
    {
        Start("2025-01-12T20:20:00");
        using var provider = new ObjectInfoProvider(DeepSky(tag));
        var figures = provider.StaticFigures(Sky.SkyParamsProvider().Now);
        var text = figures.Values[Array.IndexOf(figures.Keys, "DISTANCE_FROM_SUN")];
        Assert.Equal(lightYears, double.Parse(text.Split(" / ")[1].Split(' ')[0], CultureInfo.InvariantCulture), lightYears * 0.05);
    }

    [Fact]
    public void A_pass_leads_into_the_sky_and_back_to_the_card_as_it_was()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(31), "0");
        Click(Card._tabControl.elements["2"]);
        var row = Assert.IsType<PassesInfoItem>(Card._eventsTab._passes._passesList.GetItem(0, 0));

        // Where its first letters stand.
        _stage.Click(row.maxText.ScreenMiddle.X - (row.maxText.size.X / 2) + 12, row.maxText.ScreenMiddle.Y);
        Settle();
        Assert.True(Card.IsMinimized);
        Assert.Equal("23:17", AstroDateFormatter.FormatTime(new(Sky.TimeProvider.Jd, AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Short));
        Assert.Equal(31, ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject!.id);

        _navigation.MaximizeTopPanel();
        Settle();
        Assert.True(Card._eventsTab.IsRunning);
    }

    [Fact]
    public void An_hour_of_the_graph_comes_to_the_middle_and_then_into_the_sky()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(4), "1");
        var graph = Card._figuresTab.figureTabContentContainer._graphContainer;
        var highest = Card._timeProvider.Jd + (250 / 1440.0);
        var mark = graph._graph._horizontalGridControl.SceneObject.Children.Where(child => child.Active)
            .Select(child => child.Get<EventTimeItem>()).OfType<EventTimeItem>().MinBy(it => Math.Abs(it.Jd - highest))!;
        Click(mark.Label!);
        _stage.Step(60);
        Assert.False(Card.IsMinimized);
        Assert.Equal(highest, Card._timeProvider.Jd, 1 / 1440.0);
        Click(mark.Label!);
        Assert.True(Card.IsMinimized);
        Assert.Equal(highest, Sky.TimeProvider.Jd, 1 / 1440.0);
        Assert.Equal(4, ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject!.id);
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
            _navigation.Open(card);
            Settle();
            Assert.Equal(alpha, round.alpha);
        }

        // Nobody sees it rise, and so nobody is reminded of that. The next object has its bell again.
        foreach (var (planet, hasBell) in new[] { (Planet(3), false), (Planet(31), true) })
        {
            Open(planet, "1");
            Assert.Equal((true, hasBell), (Card._timeMachine.IsRunning, Card._timeMachine.upBell.IsRunning));
        }

        var favourites = ServiceInitializer.Require<IFavoritesProvider>();
        favourites.Add(Planet(3), null, NavigationSource.Button);
        _navigation.Open(new FavoritesState(NavigationSource.Menu, 0));
        Settle();
        var rows = new List<ObjectCell>();
        SceneObject.FindAll(rows);
        var earth = rows.Single(static row => row.textsControl!.nameText.Text == "Earth");
        Assert.Equal((false, ""), (earth.targetButton!.SceneObject.Active, earth.textsControl!.datePhraseText.Text));
        favourites.Remove(Planet(3), null, NavigationSource.Button);

        // A click on the time of its event leads there, without looking at the ground.
        var selector = ServiceInitializer.Require<ISelector>();
        foreach (var from in new[] { Planet(3), null })
        {
            Sky.TimeProvider.Now = true;
            selector.Select(perihelion, new(perihelion.StartDate, Sky.SkyParamsProvider().Now), now: false, from);
            _stage.Step(5);
            Assert.Equal(perihelion.StartDate, Sky.TimeProvider.Jd, 1e-6);
            Assert.Null(selector.Selection!.SelectedObject);
        }
    }

    /// <summary>All parts move between the columns, and what was chosen stays chosen.</summary>
    [Fact]
    public void The_chosen_tabs_survive_another_shape_of_the_window()
    {
        Start("2025-01-12T20:20:00");
        Open(Objects.SkyObjects(SkyObjectType.Comet).First(comet => comet.name == "1P/Halley"), "1", "2");
        Assert.True(Card._figureTabs.IsRunning && Card._figuresTab.figureTabContentContainer._space.IsRunning);
        foreach (var (width, height) in new[] { (500, 900), (1280, 800) })
        {
            _stage.Resize(width, height);
            _stage.Step(40);
            var (row, hidden) = width < height ? (Card._figuresTab._tab, Card._figureTabs) : (Card._figureTabs, Card._figuresTab._tab);
            Assert.Equal((true, false, "2"), (row.IsRunning, hidden.IsRunning, row.Selected));
            Assert.True(Card._figuresTab.figureTabContentContainer._space.IsRunning);
        }
    }

    /// <summary>The window has as many pixels as before, and its scale is told a moment later.</summary>
    [Fact]
    public void On_a_display_of_another_density_the_picture_keeps_its_column()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(4), "0");
        var (banner, views) = (SceneObject.FindAny<BannerPicture>()!, new List<SequentialView>());
        SceneObject.FindAll(views);
        var picture = Assert.Single(views, static view => view.IsRunning);
        Assert.True(_stage.StepUntil(() => picture.Front?.OptionalTexture != null));
        _stage.Resize(1280, 800, scale: 2);
        _stage.Step(30);
        Assert.Equal(640, banner.size.X, 1f);
        Assert.Equal(640, picture.Front!.size.X, 1f);
    }

    /// <summary>Where it was scrolled to, on its tab, at its moment; another card has taken its place meanwhile.</summary>
    [Fact]
    public void The_way_back_leads_to_a_card_as_it_was_left()
    {
        Start("2025-01-12T20:20:00");
        _stage.Resize(500, 640);
        Open(Planet(31), "1");
        Card._timeProvider.Jd += 3 / 24.0;
        _stage.Step(2);
        var (left, jd) = (_navigation.OpenedStack[^1], Card._timeProvider.Jd);
        Scrolled().ScrollToPos(150, animated: false, discrete: false);
        _stage.Step(2);
        Open(Planet(4), "1");
        Open(Planet(5), "0");
        _navigation.Back(left);
        _stage.Step(2);
        Assert.Equal(150, Scrolled().scrollPosition, 0.5);
        Settle();
        Assert.Equal((150, jd, "1"), (Math.Round(Scrolled().scrollPosition), Card._timeProvider.Jd, Card._tabControl.Selected));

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
        Open(Objects.SkyObjects(SkyObjectType.Comet).First(comet => comet.name == "2P/Encke"), "1", "2");
        var (view, content) = (ServiceInitializer.Instance<SpaceCaptureManager>()!, Card._figuresTab.figureTabContentContainer);
        var (first, middle) = (view.UserRotation, content._space.ScreenMiddle);
        _stage.Drag(middle, middle - new System.Numerics.Vector2(120, 130), 0.5);
        _stage.Step(120);
        var (tan, turned) = (view.UserTan, view.UserRotation);
        Assert.True(QuaternionD.Angle(first, turned) > 0.2);

        // The scene goes with the tab, the view stays.
        foreach (var tab in new[] { "2", "1" })
        {
            Click(Card._tabControl.elements[tab]);
            _stage.Step(20);
        }

        Assert.Equal(tan, view.UserTan, 1e-3);
        Assert.Equal(0, QuaternionD.Angle(turned, view.UserRotation), 0.01);

        Click(content._openSpaceButton);
        Assert.IsType<SpaceInfoCard>(_navigation.TopPanel);
        Assert.Equal(tan, view.UserTan, 1e-3);
        Assert.Equal(0, QuaternionD.Angle(turned, view.UserRotation), 0.01);
    }

    /// <summary>Shipped elements hold until the beginning of December.</summary>
    [Fact]
    public void A_satellite_with_old_elements_has_facts_and_no_place()
    {
        Start("2027-02-01T20:00:00");
        var station = Objects.SkyObject(SkyObjectType.Satellite, 25544)!;
        using var provider = new ObjectInfoProvider(station);
        var now = Sky.SkyParamsProvider().Now;
        Assert.Contains("420,000 kg", provider.StaticFigures(now).Values);
        Assert.True(provider.DynamicFigures(now).IsEmpty && !provider.IsValidAppearanceExists(now.Jd));
        Assert.Equal((0, 0, default), (provider.AllAppearances(now).Length, provider.VisibleAppearances(now).Length, provider.Visibility(now)));
        Open(station, "2");
        Assert.Equal(PassesListMessage.NoValidPasses, Card._eventsTab._passes._passesList.Message);
        Assert.False(Card._eventsTab._passes._passesReminderButton!.IsRunning);
        Assert.Equal(now.Jd, Card._timeProvider.Jd, 0.01);
    }

    /// <summary>Halley is on its way back from the far end of its orbit.</summary>
    [Fact]
    public void What_no_telescope_shows_has_no_marks_and_no_passes()
    {
        Start("2026-12-24T02:00:00");
        var halley = Objects.SkyObjects(SkyObjectType.Comet).Single(static it => it.name == "1P/Halley");
        Open(halley, "2");
        var passes = Card._eventsTab._passes;
        Assert.Equal((PassesListMessage.TooFaint, false), (passes._passesList.Message, passes._viewAllPassesButton!.IsRunning));
        Assert.Equal("Too faint for a telescope", passes._passesList.messageText!.Text);
        using var provider = new ObjectInfoProvider(halley);
        var now = Sky.SkyParamsProvider().Now;
        Assert.True(provider.Altitude(now) > 20);
        Assert.Equal(default, provider.Visibility(now));
    }

    /// <summary>From London Polaris never sets, Canopus never rises, and Fomalhaut never climbs high enough. The Moon rises daily.</summary>
    [Fact]
    public void Nobody_is_promised_passes_that_never_come()
    {
        Start("2026-12-24T02:00:00");
        bool IsOffered(SkyObjectType type, int id)
        {
            Open(Objects.SkyObject(type, id)!, "2");
            return Card._eventsTab._passes._passesReminderButton!.IsRunning;
        }

        Assert.Equal([false, false, false, true, true], new[] { 11767, 30438, 113368, 32349 }.Select(star => IsOffered(SkyObjectType.Star, star))
            .Append(IsOffered(SkyObjectType.Planet, 31)));
    }

    /// <summary>Not up to a minute later: the row would tell a set that is over as one to come.</summary>
    [Fact]
    public void A_pass_leaves_the_card_when_the_Sun_has_set()
    {
        Start("2027-08-01T12:00:00");
        Open(Objects.Sun!, "2");
        var passes = Card._eventsTab._passes._passesList;
        var set = passes.FirsAppearanceSet;
        _stage.Step(1, ((set - TimeUtils.GetNowJD()) * 86400) - 10);
        _stage.Step(2);
        Assert.Equal(set, passes.FirsAppearanceSet);
        _stage.Step(1, 15);
        _stage.Step(2);
        Assert.Equal(set + 1, passes.FirsAppearanceSet, 0.01);
    }

    /// <summary>At Christmas 2026 Jupiter doesn't set on Svalbard: the bell stands where the way to the passes would.</summary>
    [Fact]
    public void Below_no_passes_the_bell_leaves_no_gap()
    {
        Start("2026-12-24T02:00:00");
        Sky.LocationProvider.CurrentLocation = new(78.2, 15.6, 0);
        Open(Planet(5), "2");
        var passes = Card._eventsTab._passes;
        Assert.Equal((PassesListMessage.AlwaysAboveHorizon, false, true),
            (passes._passesList.Message, passes._viewAllPassesButton!.IsRunning, passes._passesReminderButton!.IsRunning));
        Assert.Equal(passes._passesList.ScreenMiddle.X - (passes._passesList.size.X / 2), passes._passesReminderButton.ScreenMiddle.X - 20, 1.0);
    }

    /// <summary>The almanac has two ends. After the summer of 1999 Mars isn't next at opposition in 2025, and in 2035 it is as near as ever.</summary>
    [Fact]
    public void Beyond_the_almanac_nobody_says_what_comes_next()
    {
        Start("2026-12-24T02:00:00");
        var mars = Objects.SkyObjects(SkyObjectType.Planet).Single(static it => it.name == "Mars");
        foreach (var (year, isKnown) in new[] { (1999, false), (2027, true), (2035, false) })
        {
            var then = new SkyParams(TimeUtils.StartOfDay(year, 8, 20, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now);
            _navigation.Open(new ObjectInfoCardState(mars, (then, false), NavigationSource.Sky) { TabName = "2" });
            Settle();
            var events = SceneObject.FindAny<InfoEventListContainer>()!;
            Assert.Equal((!isKnown, isKnown), (events._eventMessageText!.SceneObject.Active, events._viewAllEventsButton!.SceneObject.Active));
            if (!isKnown)
                Assert.Equal("No known events", events._eventMessageText.Text);
        }
    }

    /// <summary>Who counts in miles reads the same rows and finds miles in them, also where there is nothing to convert: light years are the same for
    /// all.</summary>
    [Fact]
    public void No_figure_is_lost_in_miles()
    {
        Start("2026-12-24T02:00:00");
        var (now, isImperial) = (Sky.SkyParamsProvider().Now, ServiceInitializer.Instance<IUnitSettings>()!.IsImperial);
        string[] Rows(SkyObject its, bool inMiles)
        {
            isImperial.Value = inMiles;
            using var provider = new ObjectInfoProvider(its);
            return [its.name ?? "", .. provider.StaticFigures(now).Keys, .. provider.DynamicFigures(now).Keys];
        }

        string[] Values(SkyObject its)
        {
            isImperial.Value = true;
            using var provider = new ObjectInfoProvider(its);
            return [.. provider.StaticFigures(now).Values, .. provider.DynamicFigures(now).Values];
        }

        var kinds = Enum.GetValues<SkyObjectType>().SelectMany(static type => Objects.SkyObjects(type).Take(40)).ToList();
        Assert.True(kinds.Count > 200);
        try
        {
            Assert.All(kinds, its => Assert.Equal(Rows(its, inMiles: false), Rows(its, inMiles: true)));
            Assert.DoesNotContain(kinds.SelectMany(Values),
                static value => value.Contains("km", StringComparison.Ordinal) && !value.Contains("mi", StringComparison.Ordinal));
        }
        finally
        {
            isImperial.Value = false;
        }
    }

    /// <summary>A server may have several of each; only those of events include a map.</summary>
    [Fact]
    public void Among_the_pictures_of_an_object_nothing_leads_to_a_map()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(31), "0");
        var banner = Card._bannerTab._mediaPictures.Banner!;
        var picture = banner.GetMedia(0)!;
        banner.Init([picture, picture], 0);
        Assert.False(banner.SceneObject.Find("to-map")!.Active);
        banner.MoveToIndex(BannerPicture.MapIndex);
        Assert.False(banner.SceneObject.Find("open-map")!.Active);
    }

    [Fact]
    public void A_picture_that_comes_late_leaves_the_text_where_it_is()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(31), "0");
        var (tab, pictures, text) = (Card._bannerTab, Card._bannerTab._mediaPictures, Card._bannerTab._infoFigureItem);
        var (banner, picture) = (pictures.Banner!, pictures.Banner!.GetMedia(0)!);
        banner.Activate(false);
        pictures.ResetContent!();
        _stage.Step(90);
        var place = text.ScreenMiddle.Y;
        banner.Init([picture], 0);
        pictures.ResetContent();
        _stage.Step(5);
        Assert.Equal(place, text.ScreenMiddle.Y, 1f);
        Assert.InRange(tab.scrollPosition, banner.DesignSize.Y - 1, banner.DesignSize.Y + 1);
        tab.ScrollToPos(0, animated: false, discrete: false);
        _stage.Step(2);
        Assert.True(banner.IsRunning);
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
                    _navigation.Back();
                    Settle();
                }

            var all = new List<Component>();
            SceneObject.FindAny<InterfaceScript>()!.SceneObject.All(all);
            counts.Add((all.Count, Texture.Living, RenderTarget.InUse));
        }

        Assert.Single(counts.Skip(1).Distinct());
    }

    private static SkyObject DeepSky(string tag) => Objects.SkyObjects(SkyObjectType.DeepSpace)
        .First(it => ServiceInitializer.Require<ISkyObjectsInfoProvider>().GetMainTag(it) == tag);

    private static SkyObject Planet(int id) => Objects.SkyObject(SkyObjectType.Planet, id)!;

    /// <summary>As it stands on the card.</summary>
    private string Figure(string key)
    {
        var rows = Card._figuresTab._figuresController.GetFigure(0)!._figure.SceneObject.Children.Select(child => child.Get<InfoFigureItem>())
            .OfType<InfoFigureItem>();
        var row = rows.Single(its => its.keyText.Text == Localization.Localize(InfoFigureData.KeyTag(key), "infotags"));
        return row.SceneObject.Children.Select(child => child.Get<SpriteText>()).OfType<SpriteText>().Single(text => text != row.keyText).Text;
    }

    private void Start(string utc)
    {
        _stage = program.Begin(DateTime.Parse(utc, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal),
            draw: true);
        Sky.LocationProvider.CurrentLocation = new(51.48, 0, 50);
        _stage.Step(5);
        _navigation = ServiceInitializer.Instance<NavigationManager>()!;
    }

    private void Open(SkyObject obj, string tab, string figuresTab = "0")
    {
        _navigation.Open(new ObjectInfoCardState(obj, NavigationSource.Sky) { TabName = tab, FiguresTabName = figuresTab });
        Settle();
    }

    private void Click(Control control)
    {
        var at = control.ScreenMiddle;
        _stage.Click(at.X, at.Y);
        Settle();
    }

    private void Settle()
    {
        _stage.Step();
        Assert.True(_stage.StepUntil(() => !_navigation.IsTransitInProgress, 7));
        _stage.Step(10);
    }
}
