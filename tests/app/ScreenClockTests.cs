/*
 * Checks which moment the panels, cards and lists show when the sky's time, the wall clock or the
 * place changes. The constructor sets the clock to a fixed evening before the program loads, then
 * moves it to London; dates and orders expected below rest on both. Most tests open a panel by its
 * state, change the time or the place, and read the texts or the Julian date again. Several then
 * open the same thing anew and compare: what stayed open must equal what a fresh panel shows. Open
 * and Settle let the stage come to rest, and Texts turns a list into comparable strings.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Which moment the screens show: their own, that of an event, and the present for as long as they stay open.</summary>
public sealed class ScreenClockTests : IDisposable
{
    private static readonly Location _london = new(51.48, 0, 50, "Europe/London", Location.Type.User),
        _newYork = new(40.71, -74.01, 10, "America/New_York", Location.Type.User);

    private readonly Stage _stage = new(1280, 800) { IsBlind = true };
    private readonly NavigationManager _navigation;

    public ScreenClockTests()
    {
        // Set before the program loads, so that nothing in it starts from the real time. In March
        // before the change of clocks, London is at UTC, so it is 22:00 there too.
        WallClock.Utc = new DateTime(2027, 3, 10, 22, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        Sky.LocationProvider.CurrentLocation = _london;
        _navigation = ServiceInitializer.Require<NavigationManager>();
    }

    private static ISkyCore Sky => ServiceInitializer.Require<ISkyCore>();

    public void Dispose() => _stage.Dispose();

    /// <summary>The sky still flies through the days when the panel opens. Both stop there.</summary>
    [Fact]
    public void A_panel_and_the_sky_beside_it_tell_the_same_moment()
    {
        var (main, bar) = (SceneObject.FindAny<MainScreenControlsRoot>()!, SceneObject.FindAny<MainButtonsBar>()!);
        Click(main.TimeMachine);
        _stage.Step(30);
        // Each button comes with a function instead of a clock, because its panel exists only
        // after the click.
        foreach (var (button, clock) in ((Button, Func<ITimeProvider>)[])[
            (bar.CalendarButton, () => ((CalendarPanel)_navigation.TopPanel!).TimeProvider),
            (bar.VisibleTonightButton, () => ((VisibleTonightView)_navigation.TopPanel!).TimeProvider!),
            (bar.SearchButton, () => ((SearchPanel)_navigation.TopPanel!).TimeProvider!)])
        {
            var scale = main.TimeMachine.TimeSpinner.ScreenMiddle;
            // A quick pull of 200 pixels across the scale, which leaves the sky's time running on
            // by itself.
            _stage.Drag(scale + new Vector2(100, 0), scale - new Vector2(100, 0), 0.1);
            var before = Sky.TimeProvider.Jd;
            _stage.Step(2);
            // Makes sure that the sky is still moving when the button is clicked; on a resting sky
            // the rest would prove nothing.
            Assert.NotEqual(before, Sky.TimeProvider.Jd);
            Click(button);
            Settle();
            var shown = clock().Jd;
            _stage.Step(60);
            // Jd counts days, so 2 / 86400.0 allows two seconds. Both clocks are held against the
            // same value, which was read 60 steps before: a sky that still flew through days would
            // be far outside.
            Assert.Equal(shown, clock().Jd, 2 / 86400.0);
            Assert.Equal(shown, Sky.TimeProvider.Jd, 2 / 86400.0);
            _navigation.Back();
            Settle();
        }
    }

    /// <summary>Whoever travels in time isn't sent back to today by a favourite.</summary>
    [Fact]
    public void Favourites_stand_at_the_moment_of_the_sky()
    {
        // The moment lies 100 days ahead, so a list that fell back to the present can't pass. The
        // tuple below assigns from left to right: Now is off by the time that Jd is set.
        var moment = Sky.TimeProvider.NowJd + 100;
        (Sky.TimeProvider.Now, Sky.TimeProvider.Jd) = (false, moment);
        Open(new MainMenuState(NavigationSource.Button, 0));
        var texts = new List<SpriteText>();
        SceneObject.FindAll(texts);
        Click(texts.First(static it => it.Text == "Favourites"));
        Settle();
        var state = Assert.IsType<FavoritesState>(_navigation.OpenedStack[^1]);
        Assert.False(state.IsNow);
        Assert.Equal(moment, state.CurrentJd, 2 / 86400.0);
    }

    [Fact]
    public void Favourites_stand_in_the_order_of_the_times_that_they_tell()
    {
        var favourites = ServiceInitializer.Require<IFavoritesProvider>();
        foreach (var planet in ServiceInitializer.Require<IObjects>().SkyObjects<SolarObject>(SkyObjectType.Planet)
            .Where(static one => one.Name is "Sun" or "Moon" or "Mercury" or "Venus" or "Mars" or "Jupiter" or "Saturn"))
            favourites.Add(planet, null, NavigationSource.Item);
        var here = Sky.SkyParamsProvider().Now;
        var then = new SkyParams(here.Jd + 100, here);
        (Sky.TimeProvider.Now, Sky.TimeProvider.Jd) = (false, then.Jd);
        // Sorting tab "2" goes by the next time of each object, as ByNextTime works it out below;
        // false says that the state isn't the present.
        Open(new FavoritesState((then, false), NavigationSource.Menu) { SortingTab = "2" });
        Settle();
        var rows = new List<ObjectCell>();
        SceneObject.FindAll(rows);
        // The order is read from the screen, not from the list's data. Y grows upwards here, so
        // the highest row comes first.
        string[] told = [.. rows.OrderByDescending(static row => row.ScreenMiddle.Y).Select(static row => row.TextsControl!.NameText.Text)];
        Assert.Equal(ByNextTime(then), told);
        // The present must give another order, or the check above couldn't tell which moment the
        // list was sorted for.
        Assert.NotEqual(ByNextTime(here), told);

        // Works out the expected order apart from the list: each favourite by its next time, seen
        // from the given moment and the sky's place.
        string[] ByNextTime(SkyParams at) =>
            [.. favourites.SkyObjects.OrderBy(one => NextRise.At(at, Sky.Navigator).Of(one).Jd).Select(static one => one.Name!)];
    }

    /// <summary>2 August 2027, a little after 9 h in London, where it is partial.</summary>
    [Fact]
    public void An_event_of_an_article_stands_at_its_own_moment()
    {
        // The pattern wants a total solar eclipse as the first connected event, whatever follows;
        // an article without events doesn't match. The first tag, clicked below, is taken to stand
        // for that event.
        var article = ServiceInitializer.Require<INewsFeedProvider>().NewsFeedItems!.First(it =>
            new NewsInfoProvider(it).ConnectedEvents is [{ Type: CalendarEventType.TotalSolarEclipse }, ..]);
        _navigation.Open(new NewsInfoCardState(article, NavigationSource.Item, 0, viewAll: false, isExternalLaunch: false));
        Settle();
        var tags = new List<Button>();
        SceneObject.FindAny<NewsRootControl>()!.EventTagsControl.SceneObject.All(tags, inactive: false);
        Click(tags[0]);
        Settle();
        var card = Assert.IsType<EventInfoCardState>(_navigation.OpenedStack[^1]);
        Assert.False(card.IsNow);
        // The tolerance is one hour to either side of 9:00 UTC. A card that stood at the present,
        // in March, would be months away.
        Assert.Equal(AstroDate.CalculateJd(2027, 8, 2, 9, 0, 0, 0, AstronomyTimeZoneInfo.Utc), card.CurrentJd, 1 / 24.0);

        // There is no way to today where the month of today has no page.
        _navigation.Open(new ConnectedEventsViewState(new NewsInfoProvider(article), card.CurrentParams, NavigationSource.Tag));
        Settle();
        Assert.False(SceneObject.FindAny<ConnectedEventsView>()!.GridController.Bar.ResetButton.Enabled);
    }

    /// <summary>On 19 March 2027 the Moon stands beside Mars in the evening, and beside another planet before it is at its nearest.</summary>
    [Fact]
    public void The_rows_of_a_day_stand_in_the_order_of_their_times()
    {
        var noon = AstroDate.CalculateJd(2027, 3, 19, 12, 0, 0, 0, AstronomyTimeZoneInfo.Utc);
        Open(new CalendarPanelState((new(noon, _london, Sky.LocationProvider.TimeZone), false), NavigationSource.Button));
        _stage.Step(60);
        var rows = Texts(((CalendarPanel)_navigation.TopPanel!).GridController.CalendarInfo);
        // Takes the first time out of each row and drops the words around it, so only the order
        // and the minutes count.
        Assert.Equal(["3:52", "4:27"], rows.Take(2).Select(static row => Regex.Match(row, @"\d+:\d+").Value));
    }

    /// <summary>What was to come is over an hour later, and tomorrow becomes today.</summary>
    [Fact]
    public void Rows_that_are_left_open_follow_the_clock()
    {
        var favorites = ServiceInitializer.Require<IFavoritesProvider>();
        var objects = ServiceInitializer.Require<IObjects>();
        foreach (var planet in new[] { 2, 4, 5, 6 })
            favorites.Add(objects.SkyObject(SkyObjectType.Planet, planet)!, null, NavigationSource.Item);
        _navigation.Open(new FavoritesState(NavigationSource.Menu, 0) { SortingTab = "2" });
        Settle();
        // Favourites need no wait of their own, so an empty action is passed; the search below has
        // to finish finding and sorting first.
        Follow(() => ((FavoritesView)_navigation.TopPanel!).List!, static () => { });

        _navigation.BackToMainScreen();
        Settle();
        _navigation.Open(new SearchPanelState(NavigationSource.Button) { SearchText = "planets", SortingTab = "2" });
        Settle();
        var search = ServiceInitializer.Require<NxProSearchProvider>();
        Follow(() => ((SearchPanel)_navigation.TopPanel!).SearchTabMain!.SearchList!, () =>
        {
            // Until all things have joined it, more is found from one look to the next; and a long list takes its order beside the frames.
            Assert.True(_stage.StepUntil(() => search.IsComplete, 60));
            _stage.Step(2);
            Assert.True(_stage.StepUntil(() => !search.IsSorting, 60));
        });

        // Moves the clock on by an hour, five times, and reads the rows that were left open. Then
        // it gives the panel its own state again, which fills it anew, and expects the same rows.
        // The list comes as a function so that it is looked up afresh at each reading.
        void Follow(Func<ListControl> list, Action wait)
        {
            for (var hour = 0; hour < 5; hour++)
            {
                WallClock.Utc += TimeSpan.FromHours(1);
                _stage.Step(2);
                wait();
                _stage.Step(20);
                var left = Texts(list());
                // Two empty lists would be equal too, so the comparison below needs rows to mean
                // anything.
                Assert.NotEmpty(left);
                var state = _navigation.OpenedStack[^1];
                _navigation.TopPanel!.SetState(state, static () => { });
                wait();
                _stage.Step(20);
                Assert.Equal(Texts(list()), left);
            }
        }
    }

    /// <summary>Within a month Mercury outshines Mars.</summary>
    [Fact]
    public void Rows_change_their_places_with_their_brightness()
    {
        var favorites = ServiceInitializer.Require<IFavoritesProvider>();
        foreach (var planet in new[] { 1, 2, 4, 5, 6 })
            favorites.Add(ServiceInitializer.Require<IObjects>().SkyObject(SkyObjectType.Planet, planet)!, null, NavigationSource.Item);
        // Sorting tab "3" goes by brightness. The list stays open while the clock moves, and no
        // state is set again: the rows have to change places by themselves.
        Open(new FavoritesState(NavigationSource.Menu, 0) { SortingTab = "3" });
        Assert.Equal("Mars", Third());
        WallClock.Utc += TimeSpan.FromDays(26);
        _stage.Step(20);
        Assert.Equal("Mercury", Third());

        // Index 2 is the third row. Its text is the name, a space and the date phrase, so the
        // first word is the name.
        string Third() => Texts(((FavoritesView)_navigation.TopPanel!).List!)[2].Split(' ')[0];
    }

    /// <summary>The computer learns late where it is: what is open shows what it would if it were opened now.</summary>
    [Fact]
    public void Open_screens_follow_the_place()
    {
        var eclipse = ServiceInitializer.Require<Ostrel.Sky.Calendar.ICalendarDataProvider>().GetEvent("TotalSolarEclipse-0-2027-08-02")!;
        var moon = ServiceInitializer.Require<IObjects>().Moon!;
        // Functions, so that each opening gets a new state. A state that was open during the move
        // may have followed it, and using it again would compare it with itself.
        foreach (var open in (Func<IPanelState>[])[
            () => new EventInfoCardState(eclipse, NavigationSource.Item) { TabName = "0" },
            () => new ObjectInfoCardState(moon, NavigationSource.Item) { TabName = "2" },
            () => new VisibleTonightViewState(NavigationSource.Button, DirectionSelectionStatus.None, default, default, restoreTime: false)])
        {
            // Each round ends in Sydney, so the next has to go back to London before it opens
            // anything.
            Sky.LocationProvider.CurrentLocation = _london;
            Open(open());
            var before = Shown();
            Sky.LocationProvider.CurrentLocation = new(-33.87, 151.21, 50, "Australia/Sydney", Location.Type.User);
            var left = Shown();
            // The texts must change with the place; otherwise a screen that ignores it would pass
            // the comparison with the fresh one below.
            Assert.NotEqual(before, left);
            _navigation.BackToMainScreen();
            Settle();
            Open(open());
            Assert.Equal(Shown(), left);
            _navigation.BackToMainScreen();
            Settle();
        }

        string Shown()
        {
            _stage.Step(5);
            // Only the view of tonight has to wait for its list to run; for other panels the
            // condition holds at once.
            Assert.True(_stage.StepUntil(() => _navigation.TopPanel is not VisibleTonightView tonight || tonight.VisibleTonightList.IsRunning));
            _stage.ComeToRest(0, 90);
            var texts = new List<SpriteText>();
            // Inactive texts are left out, and the rest is sorted below, so the comparison asks
            // what is shown and not in which order the scene holds it.
            _navigation.TopPanel!.RootControl.SceneObject.All(texts, inactive: false);

            // The scale of the time machine goes on.
            return string.Join('\n',
                texts.Where(static text => text.SceneObject.Name != "text").Select(static text => text.Text).Order(StringComparer.Ordinal));
        }
    }

    /// <summary>What stands beside the Moon is seen at another hour in Sydney. Whoever has chosen a moment keeps it.</summary>
    [Fact]
    public void A_card_stays_at_the_moment_of_its_event_when_the_place_changes()
    {
        Open(new EventInfoCardState(Encounter(), NavigationSource.Item));
        var before = Shown();
        Sky.LocationProvider.CurrentLocation = new(-33.87, 151.21, 50, "Australia/Sydney", Location.Type.User);
        Settle();
        var left = Shown();
        // The tolerance of 0.01 days is about 14 minutes: the move has to shift the moment by more
        // than that.
        Assert.NotEqual(before, left, 0.01);
        _navigation.BackToMainScreen();
        Settle();
        // The event is looked up again after the move, so the fresh card starts from the times of
        // the new place. The two cards may differ by one second.
        Open(new EventInfoCardState(Encounter(), NavigationSource.Item));
        Assert.Equal(Shown(), left, 1 / 86400.0);

        // Adds 0.1 days, which is 2 hours and 24 minutes, and keeps the sum. From here on the
        // moment is chosen by hand, so the way back to London must leave it alone.
        var chosen = ((EventInfoCard)_navigation.TopPanel!).TimeProvider.Jd += 0.1;
        Sky.LocationProvider.CurrentLocation = _london;
        Settle();
        Assert.Equal(chosen, Shown(), 1 / 86400.0);

        double Shown() => ((EventInfoCardState)_navigation.OpenedStack[^1]).CurrentJd;

        // Takes the first listed encounter that starts after the present. The present is that of
        // the wall clock, not of the moment at which the sky stands.
        static CalendarEvent Encounter() => ServiceInitializer.Require<Ostrel.Sky.Calendar.ICalendarDataProvider>().GetEvents()
            .First(static e => e.Type == CalendarEventType.MoonCloseToPlanet && e.StartDate > Sky.TimeProvider.NowJd);
    }

    /// <summary>
    /// The Perseids of 2028 are at their best at 14:37 UTC: in the morning of 12 August for New York, and in the night that follows for London.
    /// </summary>
    [Fact]
    public void After_a_move_the_search_dates_showers_by_the_new_place()
    {
        const string Peak = "Perseids peak 2028";
        Assert.Contains("Aug 12, 2028", Row(Peak));
        var card = (EventInfoCardState)Open(new EventInfoCardState(PeakEvent(), NavigationSource.Item));
        // Read before the move, because the event that the state holds changes with the place,
        // even after the panel has gone back to the main screen.
        var before = card.CalendarEvent.StartDate;
        _navigation.BackToMainScreen();
        Settle();
        Sky.LocationProvider.CurrentLocation = _newYork;
        _stage.Step(10);
        Assert.Contains("Aug 11, 2028", Row(Peak));
        // The best night for New York starts 19 hours before that for London, which is why the row
        // goes from 12 to 11 August. 0.01 days allow about 14 minutes.
        Assert.Equal(-19 / 24.0, card.CalendarEvent.StartDate - before, 0.01);

        // On its strip it follows too. For the other half of the Earth all that can be found is made anew.
        Sky.LocationProvider.CurrentLocation = new(40, 90, 0, "Asia/Urumqi", Location.Type.User);
        Find("perseids");
        // The dot doesn't match a line break, and the rows are joined by one, so both dates have
        // to stand in the same row.
        Assert.Matches("Jul 17.* – .*Aug 24, 2028", Rows());
        _navigation.MinimizeTopPanel();
        Settle();
        // The place changes while the panel is minimized; the rows are read only after it is back
        // at full size.
        Sky.LocationProvider.CurrentLocation = new(-5, -115, 0, "Etc/GMT+8", Location.Type.User);
        _stage.Step(20);
        _navigation.MaximizeTopPanel();
        Settle();
        Assert.Matches("Jul 17.* – .*Aug 24, 2028", Rows());

        string Row(string text)
        {
            Find(text);
            // Read before the way back, since Rows needs the search panel on top.
            var rows = Rows();
            _navigation.BackToMainScreen();
            Settle();
            return rows;
        }

        void Find(string text) => Open(new SearchPanelState(NavigationSource.Button) { SearchText = text });

        string Rows()
        {
            // Two steps come first so that the search can notice a change of place; asked at once,
            // it might still call its former result complete. The 20 steps after it let the list
            // take over what was found.
            _stage.Step(2);
            var search = ServiceInitializer.Require<NxProSearchProvider>();
            Assert.True(_stage.StepUntil(() => search.IsComplete, 60));
            _stage.Step(20);
            return string.Join('\n', Texts(((SearchPanel)_navigation.TopPanel!).SearchTabMain!.SearchList!));
        }

        // Single fails if the peak is missing or there are two of it. The type is checked first,
        // so the Id is read only for peaks of showers.
        static CalendarEvent PeakEvent() => ServiceInitializer.Require<Ostrel.Sky.Calendar.ICalendarDataProvider>().GetEvents()
            .Single(static e => e.Type == CalendarEventType.MeteorShowerPeak && e.Id!.StartsWith("MeteorShowerPeak-7-2028", StringComparison.Ordinal));
    }

    /// <summary>Behind the equator all that can be found is made anew, which takes seconds.</summary>
    [Fact]
    public void Rows_tell_the_days_of_a_new_place_at_once()
    {
        var search = ServiceInitializer.Require<NxProSearchProvider>();
        // Starts at 40 degrees north, so that the move to 5 degrees south below crosses the
        // equator.
        Sky.LocationProvider.CurrentLocation = new(40, 90, 0, "Asia/Urumqi", Location.Type.User);
        Open(new SearchPanelState(NavigationSource.Button) { SearchText = "perseids" });
        Assert.True(_stage.StepUntil(() => search.IsComplete, 60));
        _stage.Step(20);
        var before = Rows();
        Sky.LocationProvider.CurrentLocation = new(-5, -115, 0, "Etc/GMT+8", Location.Type.User);
        _stage.Step(2);
        // Rows and completeness are taken at the same moment, two steps after the move, with no
        // step between them. isEarly shows that the rows were read while the search was still at
        // work.
        var (first, isEarly) = (Rows(), !search.IsComplete);
        Assert.True(_stage.StepUntil(() => search.IsComplete, 60));
        _stage.Step(20);
        Assert.NotEqual(before, first);
        // The early rows must already be the final ones, and the search must have been unfinished
        // then; had it been done, the test would say nothing about "at once".
        Assert.Equal((Rows(), true), (first, isEarly));

        static string Rows() => string.Join('\n', Texts(((SearchPanel)ServiceInitializer.Require<NavigationManager>().TopPanel!).SearchTabMain!.SearchList!));
    }

    /// <summary>
    /// Hands the state back so that a caller can keep it and see later how it changed.
    /// </summary>
    private IPanelState Open(IPanelState state)
    {
        _navigation.Open(state);
        Settle();
        return state;
    }

    /// <summary>
    /// Holds only the visible rows, in the order of their keys. A row of another kind gives an
    /// empty text instead of dropping out, so that the positions of the others stay right.
    /// </summary>
    private static List<string> Texts(ListControl list) => [.. list.VisibleItems.OrderBy(static row => row.Key).Select(static row => row.Value switch
    {
        ObjectCell cell => cell.TextsControl!.NameText.Text + " " + cell.TextsControl.DatePhraseText.Text,
        EventCell cell => cell.TextsControl!.NameText.Text + " " + cell.TextsControl.DatePhraseText.Text,
        _ => "",
    })];

    /// <summary>
    /// Clicks at the point where the middle of the control is now, so the control must be in view
    /// and uncovered. It doesn't wait; callers step or settle before they look at the result.
    /// </summary>
    private void Click(Control control) => _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);

    private void Settle() => _stage.ComeToRest(3, 10);
}
