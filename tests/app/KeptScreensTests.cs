/*
 * Starts the application on a stage with a set clock and place, and checks what panels still know
 * after they have been hidden, ended, minimized or covered by others. The constructor loads the
 * scenes and waits for the viewer before it sets the place and asks for the navigation manager.
 * The tests then open states or click controls, let the screen settle, and read the panel on top.
 * A panel that has ended comes back as a new instance, so controls must be fetched again after a
 * way back instead of being held in a variable.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Hidden panels end after a while, or when others come. What somebody has chosen or typed in them is still there.</summary>
public sealed class KeptScreensTests : IDisposable
{
    private readonly Stage _stage = new() { IsBlind = true };
    private readonly NavigationManager _navigation;

    /// <summary>
    /// The clock is set before loading, so that the start already sees the chosen time. The place
    /// can be set only after the wait, when the services behind it exist.
    /// </summary>
    public KeptScreensTests()
    {
        WallClock.Utc = new DateTime(2026, 12, 23, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        Place.CurrentLocation = new(51.48, 0, 50, "Europe/London", Location.Type.User);
        _navigation = ServiceInitializer.Require<NavigationManager>();
    }

    private static ILocationProvider Place => ServiceInitializer.Require<ISkyCore>().LocationProvider;
    private static MainButtonsBar Bar => SceneObject.FindAny<MainButtonsBar>()!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_calendar_opens_in_the_mode_left_last()
    {
        Click(Bar.CalendarButton);
        Click(Top<CalendarPanel>().GridController.CalendarTab.Elements["1"]);
        GoHome();
        // Moving the real clock on lets the hidden panel end. The check for null below proves that
        // the calendar opened later is a new one, so its mode can't simply have stayed in the old
        // controls.
        Clock.Real += 60;
        _stage.Step(5);
        Assert.Null(SceneObject.FindAny<CalendarPanel>());
        Click(Bar.MenuButton);
        GoHome();
        Click(Bar.CalendarButton);
        Assert.Equal("1", Top<CalendarPanel>().GridController.CalendarTab.Selected);
    }

    /// <summary>Each kind of list has its own.</summary>
    [Fact]
    public void Sorted_lists_open_in_the_order_left_last()
    {
        var objects = ServiceInitializer.Require<IObjects>();
        ServiceInitializer.Require<IFavoritesProvider>().Add(objects.Moon!, null, NavigationSource.Item);
        var now = (ServiceInitializer.Require<ISkyCore>().SkyParamsProvider().Now, true);
        // The first round finds order 0 and picks 3; the second opens the list anew after its
        // panel has had time to end, and must find 3.
        foreach (var order in new[] { "0", "3" })
        {
            _navigation.Open(new FavoritesState(NavigationSource.Menu, 0));
            Settle();
            var tabs = Top<FavoritesView>().List!.SortingTab!;
            Assert.Equal(order, tabs.Selected);
            Click(tabs.Elements["3"]);
            GoHome();
            Clock.Real += 60;
            _stage.Step(5);
        }

        // Jupiter still begins with 0, so the 3 picked for the favourites hasn't spread to this
        // kind of list. The 1 picked for Jupiter then holds for Saturn too: the order belongs to
        // the kind of list and not to the object. This needs Jupiter to come before Saturn in the
        // sequence.
        foreach (var planet in objects.SkyObjects(SkyObjectType.Planet).Where(static it => it.Name is "Jupiter" or "Saturn"))
        {
            _navigation.Open(new ConnectedObjectsViewState(planet, now, NavigationSource.Item));
            Settle();
            var tabs = Top<ConnectedObjectsView>().ObjectsList!.SortingTab!;
            Assert.Equal(planet.Name == "Jupiter" ? "0" : "1", tabs.Selected);
            Click(tabs.Elements["1"]);
            GoHome();
        }
    }

    /// <summary>From Tonight over the place, the search for a city and coordinates to the time zones: by then most of the panels have ended.</summary>
    [Fact]
    public void Tonight_keeps_its_filter_and_coordinates_count_five_screens_deep()
    {
        Click(Bar.VisibleTonightButton);
        var sheet = Top<VisibleTonightView>().SettingsControl;
        // This opens the sheet in full, which is the state expected again after the way back
        // through the other panels.
        Click(sheet.DateBar.OpenGridDots!);
        _stage.Step(30);
        Click(sheet.Settings.Stars);
        Click(sheet.Settings.LocationPickButton);
        Click(Top<LocationPickPanel>().LocationPickControl!.SearchLocation!);
        _stage.Type("xyzzy");
        _stage.Step(5);
        Click(Top<LocationSearchPanel>().SearchControl!.Coordinates!);

        // One coordinate is typed, the other isn't yet.
        Write(0, "35.15");
        Write(1, "");
        Click(Coordinates.TimeZone.TimezoneButton!);
        // The sheet of the first view has ended by now, so what is found on the way back must have
        // been rebuilt from what was kept.
        Assert.False(sheet.IsAlive());
        _navigation.Back();
        Settle();
        // Going back from the time zones brings the half-typed pair as it was, with the empty
        // field still empty, and saving stays disabled until the second coordinate is there.
        Assert.Equal(("35.15", ""), (Coordinates.Coordinates.EditDDD[0].Text, Coordinates.Coordinates.EditDDD[1].Text));
        Assert.False(Coordinates.SaveButton!.Enabled);
        Write(1, "33.36");
        Click(Coordinates.SaveButton!);
        Assert.Equal((35.15, 33.36), (Place.CurrentLocation.Latitude, Place.CurrentLocation.Longitude));
        // One click on the save button has led back past the search to the panel for picking a
        // place, without any call of Back.
        Assert.True(Top<LocationPickPanel>().LocationPickControl!.ManualCoordinates is { Enabled: false });
        _navigation.Back();
        Settle();
        var tonight = Top<VisibleTonightView>();
        Assert.Equal((true, true), (tonight.SettingsControl.IsFull, tonight.SettingsControl.Settings.Displayed.Stars));
        Assert.Equal([SkyObjectType.Star], tonight.VisibleTonightController.State!.VisibleTonightParams!.SkyObjectTypes!);

        GoHome();
        Clock.Real += 60;
        _stage.Step(5);
        Click(Bar.VisibleTonightButton);
        // Coming from the main screen, the sheet is no longer full but still shows stars. The
        // filter outlasts the visit, while the size of the sheet belongs to the way back only.
        Assert.Equal((false, true), (Top<VisibleTonightView>().SettingsControl.IsFull, Top<VisibleTonightView>().SettingsControl.Settings.Displayed.Stars));
    }

    /// <summary>The map puts some cities near a border on its other side.</summary>
    [Fact]
    public void Typed_coordinates_leave_the_zone_of_the_city_behind()
    {
        var cities = LocationsDB.Instance!.GetLocations();
        // Takes the entry whose own zone differs from the one found by its coordinates; with any
        // other city the two could not be told apart. First throws if there is none.
        Place.CurrentLocation = cities.First(city => city.Name == "Nicosia" && city.TimeZone != LocationProvider.CoordinateZoneId(city));
        _navigation.Open(new LocationCoordinatePanelState(place => Place.CurrentLocation = place, NavigationSource.Button));
        Settle();
        // The zone counts as automatic, yet it is the city's own as long as no coordinates have
        // been typed.
        Assert.Equal((true, Place.CurrentLocation.TimeZone), (Coordinates.TimeZone.IsAuto, Coordinates.GetTimeZone()));
        Write(0, "-33.87");
        Write(1, "151.21");
        Click(Coordinates.SaveButton!);
        // After typing, the zone follows from the coordinates, and nothing of the city's zone is
        // left.
        Assert.Equal("Australia/Sydney", Place.CurrentLocation.TimeZone);
    }

    /// <summary>
    /// The path goes from the card to the list of its events, on to the card of one event, and back
    /// by the same steps. Each stage has a setting of its own that must survive: the unit of time
    /// on the first, the month on the second.
    /// </summary>
    [Fact]
    public void A_card_and_its_events_come_back_as_they_were_left()
    {
        var objects = ServiceInitializer.Require<IObjects>();
        _navigation.Open(new ObjectInfoCardState(objects.SkyObject(SkyObjectType.Planet, 5)!, NavigationSource.Item) { TabName = "2" });
        Settle();
        var unit = Top<ObjectInfoCard>().TimeMachine.TimeTabContainer.TimeTab.Elements["day"];
        Click(unit);
        Assert.Equal(TimePickMode.Day, Top<ObjectInfoCard>().TimeMachine.Mode);
        Click(Top<ObjectInfoCard>().EventsTab.Events.ViewAllEventsButton!);
        var bar = Top<ConnectedEventsView>().GridController.Bar;
        Click(bar.NextButton);
        _stage.Step(60);
        // The clock stands in December, so one step forward leads to month 1 of the next year.
        Assert.Equal((2027, 1), bar.SkyParams.Month());

        // An event's card has its own unit.
        var meeting = Localization.Localize("eventType_MoonCloseToPlanet", "eventTypes");
        // The row is found by its localized type among the visible items only, so the month must
        // show such an event near enough to the top; otherwise First throws.
        Click(Top<ConnectedEventsView>().EventList.VisibleItems.Values.OfType<EventCell>().First(row => row.TextsControl!.NameText.Text == meeting));
        Assert.Equal(TimePickMode.Hour, Top<EventInfoCard>().TimeMachine.Mode);
        _navigation.Back();
        Settle();
        Assert.Equal((2027, 1), Top<ConnectedEventsView>().GridController.Bar.SkyParams.Month());
        _navigation.Back();
        Settle();
        Assert.Equal(TimePickMode.Day, Top<ObjectInfoCard>().TimeMachine.Mode);
    }

    [Fact]
    public void A_favourite_that_goes_leaves_the_long_list_where_it_is()
    {
        var favorites = ServiceInitializer.Require<IFavoritesProvider>();
        // Sixty entries make the list long enough to be scrolled to 2000 with room below.
        foreach (var star in ServiceInitializer.Require<IObjects>().SkyObjects(SkyObjectType.Star).Take(60))
            favorites.Add(star, null, NavigationSource.Item);
        _navigation.Open(new FavoritesState(NavigationSource.Menu, 0) { SortingTab = "1" });
        Settle();
        var list = Top<FavoritesView>().List!;
        list.ScrollToPos(2000, animated: false, discrete: false);
        _stage.Step(2);
        favorites.Remove(favorites.SkyObjects[^1], null, NavigationSource.Item);
        _stage.Sorted();
        _stage.Step(2);
        // The count of 59 shows that the removal has reached the list. Without it, an unchanged
        // position could also mean that the list hadn't been refreshed yet.
        Assert.Equal((2000, 59), (list.ScrollPosition, list.ItemCount(0)));
    }

    /// <summary>The parts of a new panel move into their columns after it has got its state.</summary>
    [Fact]
    public void A_card_whose_panel_has_ended_comes_back_as_far_scrolled_as_it_was_left()
    {
        _navigation.Open(new ObjectInfoCardState(ServiceInitializer.Require<IObjects>().Moon!, NavigationSource.Item) { TabName = "0" });
        Settle();
        // The pointer is put over the card first, so that the wheel turns its list.
        _stage.Point(300, 300);
        _stage.Wheel(-1);
        _stage.Step(90);
        var left = Scrolled().ScrollPosition;
        // The lower bound rules out that nothing has scrolled, since two positions of 0 would make
        // the last comparison hold by itself.
        Assert.InRange(left, 50, 500);
        _navigation.Open(new GeneralMenuState(NavigationSource.Menu, 0));
        Settle();
        // Ends the card at once, now that the menu covers it, so that Back has to build a new one
        // from the state.
        _navigation.DestroyPanel(typeof(ObjectInfoCard));
        _navigation.Back();
        Settle();
        Assert.Equal(left, Scrolled().ScrollPosition, 0.5);

        ListControl Scrolled()
        {
            var lists = new List<ListControl>();
            Top<ObjectInfoCard>().SceneObject.All(lists, inactive: false);
            // Several lists may be active in the columns. Single throws unless exactly one of them
            // can scroll, so the test can't measure the wrong one by chance.
            return lists.Single(static list => list.CanScrollContent);
        }
    }

    /// <summary>Its owner has moved meanwhile.</summary>
    [Fact]
    public void A_minimized_card_comes_up_at_the_present_place()
    {
        var moon = ServiceInitializer.Require<IObjects>().Moon!;
        _navigation.Open(new ObjectInfoCardState(moon, NavigationSource.Item) { TabName = "1" });
        Settle();
        var before = Figures();
        _navigation.MinimizeTopPanel();
        Settle();
        Place.CurrentLocation = new(-33.87, 151.21, 50, "Australia/Sydney", Location.Type.User);
        _stage.Step(5);
        _stage.Click(Screen.Width * 0.75f, 60);
        Settle();
        Assert.False(_navigation.TopPanel!.IsMinimized);
        Assert.NotEqual(before, Figures());
        // A second provider for the same Moon works out the expected figure at the present time
        // and place, independently of what the card holds.
        using var fresh = new ObjectInfoProvider(moon);
        Assert.Equal(Expected(), Figures()[^1]);

        // The network tells the place when it likes, also while the card is on its way down.
        _navigation.MinimizeTopPanel();
        // Three steps leave the card still on its way down, which the next line makes sure of. Had
        // it arrived already, this would only repeat the case above.
        _stage.Step(3);
        Assert.True(_navigation.IsTransitInProgress);
        Place.CurrentLocation = new(51.48, 0, 50, "Europe/London", Location.Type.User);
        Settle();
        _stage.Click(Screen.Width * 0.75f, 60);
        Settle();
        Assert.Equal(Expected(), Figures()[^1]);

        // Evaluated at the moment of the call, so the same function serves for both places.
        string Expected() => fresh.DynamicFigures(ServiceInitializer.Require<ISkyCore>().SkyParamsProvider().Now).Values[^1];

        string[] Figures()
        {
            var texts = new List<SpriteText>();
            Top<ObjectInfoCard>().FiguresTab.FiguresController.GetFigure(0)!.SceneObject.All(texts);
            return [.. texts.Select(text => text.Text)];
        }
    }

    /// <summary>A card at the lower edge is laid out anew. In New York the Moon is seen beside Venus on July 3, in Ushuaia not.</summary>
    [Fact]
    public void A_minimized_card_in_a_window_that_changes_lists_what_is_seen_at_the_present_place()
    {
        WallClock.Utc = new DateTime(2027, 6, 29, 13, 0, 0, DateTimeKind.Utc);
        Place.CurrentLocation = new(40.71, -74, 10, "America/New_York", Location.Type.User);
        _stage.Step(5);
        _navigation.Open(new ObjectInfoCardState(ServiceInitializer.Require<IObjects>().Moon!, NavigationSource.Item) { TabName = "2" });
        Settle();
        // Sets the card's own clock back by 0.05 days, which is 72 minutes.
        Top<ObjectInfoCard>().TimeProvider.Jd -= 0.05;
        _stage.Step(5);
        Assert.Contains("Jul 3", Meeting(), StringComparison.Ordinal);
        _navigation.MinimizeTopPanel();
        Settle();
        Place.CurrentLocation = new(-54.8, -68.3, 10, "America/Argentina/Ushuaia", Location.Type.User);
        Settle();
        // The narrower window has the card laid out while it is still minimized and its owner is
        // already at the other place.
        _stage.Resize(480, 800);
        Settle();
        _navigation.MaximizeTopPanel();
        Settle();
        // The later date shows that the meeting was looked up for the new place and not carried
        // over from the first layout.
        Assert.Contains("Jul 6", Meeting(), StringComparison.Ordinal);
    }

    [Fact]
    public void The_view_of_a_comet_in_space_stays_as_it_was_turned()
    {
        var comet = ServiceInitializer.Require<IObjects>().SkyObjects(SkyObjectType.Comet).First();
        _navigation.Open(new ObjectInfoCardState(comet, NavigationSource.Item) { TabName = "1", FiguresTabName = "2" });
        Settle();
        _stage.Step(60);
        var space = Top<ObjectInfoCard>().FiguresTab.FigureTabContentContainer.Space;
        var before = space.UserRotation;
        // Drags 150 points sideways and 20 up or down. The steps after it give the turning time to
        // run out, so that the rotation read next is the one the card is left with.
        _stage.Drag(space.ScreenMiddle, space.ScreenMiddle + new Vector2(150, 20), 0.3);
        _stage.Step(120);
        var turned = space.UserRotation;
        Assert.NotEqual(before, turned);
        _navigation.Open(new GeneralMenuState(NavigationSource.Menu, 0));
        Settle();
        _navigation.DestroyPanel(typeof(ObjectInfoCard));
        _navigation.Back();
        Settle();
        _stage.Step(30);
        var back = Top<ObjectInfoCard>().FiguresTab.FigureTabContentContainer.Space.UserRotation;
        // The four components are compared one by one. A quaternion with all signs turned round
        // would fail here, although it stands for the same rotation.
        foreach (var (was, now) in new[] { (turned.X, back.X), (turned.Y, back.Y), (turned.Z, back.Z), (turned.W, back.W) })
            Assert.Equal(was, now, 1e-6);
    }

    /// <summary>What is over leaves the card, also on its own day.</summary>
    [Fact]
    public void Visible_events_follow_the_clock_of_their_card()
    {
        var sky = ServiceInitializer.Require<ISkyCore>();
        var moon = ServiceInitializer.Require<IObjects>().Moon!;
        using var known = new ObjectInfoProvider(moon);
        // Takes an event shorter than 0.1 days, or 2.4 hours, so that it can be over while its day
        // still lasts.
        var next = known.VisibleRelatedEvents(sky.TimeProvider.NowJd, 5).First(e => e.EndDate - e.StartDate < 0.1);
        // The card begins 0.02 days, about 29 minutes, before the event's end, when it must still
        // be listed.
        var before = new SkyParams(next.EndDate - 0.02, sky.SkyParamsProvider().Now);
        _navigation.Open(new ObjectInfoCardState(moon, (before, false), NavigationSource.Item) { TabName = "2" });
        Settle();
        var clock = Top<ObjectInfoCard>().TimeProvider;
        var first = VisibleEvents()[0];
        // The end that counts is the one at this place, which Over works out; 0.02 days later the
        // row must be gone.
        clock.Jd = EventsHere.Over(next, before, sky.Navigator) + 0.02;
        Settle();
        Assert.DoesNotContain(first, VisibleEvents());
    }

    /// <summary>It is dated by its evening, and most of its meteors fall after midnight.</summary>
    [Fact]
    public void A_shower_keeps_its_peak_on_its_card_until_the_morning()
    {
        var sky = ServiceInitializer.Require<ISkyCore>();
        var peak = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents()
            .First(e => e.Type == CalendarEventType.MeteorShowerPeak && e.Objects![0].Number == 4 && e.StartDate > sky.TimeProvider.NowJd);
        var shower = peak.Objects![0].GetSkyObject(ServiceInitializer.Require<IObjects>())!;
        // Three hours after the end in the almanac the peak is still listed first.
        var night = new SkyParams(peak.EndDate + (3 / 24.0), sky.SkyParamsProvider().Now);
        _navigation.Open(new ObjectInfoCardState(shower, (night, false), NavigationSource.Item) { TabName = "2" });
        Settle();
        Assert.StartsWith("Meteor shower peak", VisibleEvents()[0], StringComparison.Ordinal);
        // Twelve hours after that end the same shower leads the list without the word for its
        // peak.
        Top<ObjectInfoCard>().TimeProvider.Jd = peak.EndDate + 0.5;
        Settle();
        Assert.StartsWith("Meteor shower", VisibleEvents()[0], StringComparison.Ordinal);
        Assert.DoesNotContain("peak", VisibleEvents()[0], StringComparison.Ordinal);
    }

    /// <summary>In the minute of the almanac Jupiter is below London's horizon; the evening shows both.</summary>
    [Fact]
    public void The_Moon_beside_a_planet_is_listed_for_the_night_in_which_it_is_seen_there()
    {
        WallClock.Utc = new DateTime(2026, 12, 27, 19, 0, 0, DateTimeKind.Utc);
        _stage.Step(5);
        var (jupiter, now) = (ServiceInitializer.Require<IObjects>().SkyObject(SkyObjectType.Planet, 5)!,
            ServiceInitializer.Require<ISkyCore>().SkyParamsProvider().Now);
        _navigation.Open(new ObjectInfoCardState(jupiter, (now, true), NavigationSource.Item) { TabName = "2" });
        Settle();
        Assert.Contains("21:42", Meeting(), StringComparison.Ordinal);
        // Moves the card on by 0.6 days, or 14.4 hours, from the evening into the next morning,
        // when that meeting is past.
        Top<ObjectInfoCard>().TimeProvider.Jd = now.Jd + 0.6;
        Settle();
        Assert.DoesNotContain("21:42", Meeting(), StringComparison.Ordinal);
        GoHome();

        Click(Bar.SearchButton);
        _stage.Type("jupiter");
        Assert.True(_stage.StepUntil(() => Found() != null));
        // The event began up to a day before the present moment, and the search still offers it
        // for tonight.
        Assert.InRange(now.Jd - Found()!.CalendarEvent.StartDate, 0, 1);

        // Gives null as long as no event is among the results, so that StepUntil can go on asking.
        static EventSearchItem? Found() => ServiceInitializer.Require<NxProSearchProvider>().ResultsTab.ResultsItems.OfType<EventSearchItem>().FirstOrDefault();
    }

    /// <summary>
    /// The visible items are keyed by row and are sorted by that key, so that index 0 is the top
    /// row. Name and date are joined because events of the same type share a name.
    /// </summary>
    private List<string> VisibleEvents() => [.. Top<ObjectInfoCard>().EventsTab.Events.EventList.VisibleItems.OrderBy(static row => row.Key)
        .Select(static row => ((EventCell)row.Value!).TextsControl!).Select(static texts => texts.NameText.Text + texts.DatePhraseText.Text)];

    /// <summary>The next one of the Moon with a planet.</summary>
    private string Meeting() => VisibleEvents().First(static row => row.StartsWith("Moon close to a planet", StringComparison.Ordinal));

    private LocationCoordinateControl Coordinates => Top<LocationCoordinatePanel>().CoordinatesControl!;

    /// <summary>
    /// Fails unless the top panel is exactly a T, and also if there is none, so every use checks at
    /// the same time that navigation has arrived.
    /// </summary>
    private T Top<T>() => Assert.IsType<T>(_navigation.TopPanel);

    /// <summary>
    /// Selecting all first makes the new text replace the old one. Empty text has nothing to type,
    /// so Backspace deletes the selection instead.
    /// </summary>
    private void Write(int line, string text)
    {
        var field = Coordinates.Coordinates.EditDDD[line];
        _stage.Click(field.ScreenMiddle.X, field.ScreenMiddle.Y);
        field.SelectAll();
        if (text.Length == 0)
            _stage.Press(Key.Backspace);
        else
            _stage.Type(text);
        _stage.Step(3);
    }

    private void GoHome()
    {
        _navigation.BackToMainScreen();
        Settle();
    }

    private void Settle() => _stage.ComeToRest(3, 10);

    /// <summary>
    /// Goes through the pointer at the middle of the control and not through its handler, so the
    /// control must be in view. It settles afterwards, so callers can read the result at once.
    /// </summary>
    private void Click(Control control)
    {
        _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
        Settle();
    }
}
