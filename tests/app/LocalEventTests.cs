using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Events that each place sees in its own way: what row, card and sky make of them.</summary>
public sealed class LocalEventTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800) { IsBlind = Folder == null };
    private readonly NavigationManager _navigation;

    public LocalEventTests()
    {
        UsualStart.Load();
        Until(() => Scenes.Loaded.Count == 2 && ServiceInitializer.Instance<ISkyCore>() != null);
        _stage.Step(5);
        _navigation = ServiceInitializer.Instance<NavigationManager>()!;
    }

    /// <summary>For a look at the pictures.</summary>
    private static string? Folder => Environment.GetEnvironmentVariable("PICTURES");
    private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;

    public void Dispose() => _stage.Dispose();

    /// <summary>Times of the clocks there, the row's first, then the card's, and at last the moment to which the sky is set, in UTC.</summary>
    [Fact]
    public void Rows_cards_and_the_sky_tell_what_is_seen_here()
    {
        foreach (var (place, day, kind, row, card, moment) in new (Location, string, string, string, string?, string)[]
        {
            (new(38.44, -7.38, 200, "Europe/Lisbon", Location.Type.User), "2027-08-02", "Total solar eclipse", "partial here: 94% at 9:46",
                "Partial here: 94% of the Sun covered at 9:46", "08:46"),
            (new(25.687, 32.640, 80, "Africa/Cairo", Location.Type.User), "2027-08-02", "Total solar eclipse", "11:40 – 14:26",
                "Total: 13:02 – 13:08", "10:05"),
            (new(51.507, -0.128, 20, "Europe/London", Location.Type.User), "2025-01-04", "Occultation", "17:21 – 18:30", null, "17:21"),
            (new(40.714, -74.006, 10, "America/New_York", Location.Type.User), "2025-01-04", "Occultation", "not seen from here",
                Localization.Localize("EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION"), "14:58"),
            (new(35.69, 139.69, 40, "Asia/Tokyo", Location.Type.User), "2028-12-31", "Total lunar eclipse", "23:03 – 4:40",
                "In the Earth’s shadow: 0:07 – 3:36\nTotal: 1:16 – 2:27", "16:52"),
            (new(28.1, -15.4, 20, "Atlantic/Canary", Location.Type.User), "2028-12-31", "Total lunar eclipse", "partial here: 18:16 – 18:36",
                "Partial here: 18:16 – 18:36", "18:22"),
            (new(14.69, -17.45, 20, "Africa/Dakar", Location.Type.User), "2028-12-31", "Total lunar eclipse", "only the penumbra here",
                "Only the penumbra here", "18:58"),

            // In that minute Jupiter is below the horizon; an hour after it has got 10 degrees high both are seen.
            (new(51.507, -0.128, 20, "Europe/London", Location.Type.User), "2026-12-27", "Moon close to a planet", "21:42", null, "21:42"),

            // Both set while it is still light.
            (new(19.076, 72.878, 10, "Asia/Kolkata", Location.Type.User), "2027-04-19", "Conjunction", "not seen from here",
                Localization.Localize("EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION"), "12:35"),

            // Nearest at 7:23 in the next morning, by day and below the horizon.
            (new(48.208, 16.373, 170, "Europe/Vienna", Location.Type.User), "2027-03-30", "Close approach", "19:44 – 5:03",
                "Mar 30, 2027, 19:44 –", "2027-03-31 02:03"),
        })
        {
            Sky.LocationProvider.CurrentLocation = place;
            _stage.Step(3);
            Open(new CalendarPanelState(NavigationSource.Button));
            var grid = SceneObject.FindAny<CalendarPanel>()!.GridController;
            grid.SelectMode("0");
            grid.UpdateDate(new(TimeUtils.StartOfDay(Jd(day) + 0.5, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now));
            _stage.Step(60);
            var name = $"{kind}-{place.Latitude:0}".Replace(' ', '-');
            Save(name + "-row");
            Assert.Contains(row, Plain(Row().TextsControl!.DatePhraseText.Text), StringComparison.Ordinal);

            Click(Row().TextsControl!.NameText);
            Settle();
            var times = SceneObject.FindAny<EventInfoCard>()!.TopBlock.AppearanceTimeItem;
            Save(name + "-card");
            if (card != null)
                Assert.Contains(card, Plain(times.TimeText1.Text + times.TimeText2.Text), StringComparison.Ordinal);
            _navigation.Back();
            Settle();

            Click(Row().TargetButton!);
            Settle();
            Until(() => Math.Abs(Sky.TimeProvider.Jd - Jd(moment.Length > 5 ? moment : day + " " + moment)) < 1 / 1440.0);
            _stage.Step(Folder == null ? 1 : 240);
            Save(name + "-sky");

            EventCell Row()
            {
                var rows = new List<EventCell>();
                SceneObject.FindAny<CalendarPanel>()!.GridController.CalendarInfo.SceneObject.All(rows, inactive: false);
                return rows.First(it => it.TextsControl!.NameText.Text == kind);
            }
        }
    }

    /// <summary>Whoever finds an eclipse wants to see it at its greatest, also while the sky's clock is within it. Elsewhere it is still seen.</summary>
    [Fact]
    public void An_eclipse_is_shown_at_its_greatest_from_wherever_it_is_opened()
    {
        Sky.LocationProvider.CurrentLocation = new(25.687, 32.640, 80, "Africa/Cairo", Location.Type.User);
        var eclipse = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(Jd("2027-08-02"), 1, startDuringPeriod: true)
            .Single(static e => e.Type.IsEclipse());
        foreach (var open in new Action[]
        {
            () =>
            {
                Open(new SearchPanelState((Sky.SkyParamsProvider().Current, false), NavigationSource.Button));
                ((SearchPanel)_navigation.TopPanel!).OnEventViewInSkyClicked(eclipse);
            },
            () => ServiceInitializer.Require<ISelector>().Select(eclipse, null),
        })
        {
            Sky.TimeProvider.Jd = Jd("2027-08-02 09:00");
            _stage.Step(3);
            open();
            Settle();
            Until(() => Math.Abs(Sky.TimeProvider.Jd - Jd("2027-08-02 10:05")) < 1 / 1440.0);
        }

        // In Cape Town the view from Egypt would hang upside down.
        var viewer = (SkyViewer)SkyCoreBase.Viewer!;
        Until(() => !viewer.IsAnimating && viewer.UniversalFieldOfView < 5);
        foreach (var place in new Location[] { new(51.5, -0.1, 20), new(-33.92, 18.42, 20), new(25.687, 32.640, 80) })
        {
            Sky.LocationProvider.CurrentLocation = place;
            _stage.Step(90);
            Assert.True(viewer.ObjectInScreen(ServiceInitializer.Require<IObjects>().Sun, Sky.TimeProvider.Jd, onlyCenterMatters: true), place.ToString());
        }
    }

    /// <summary>It leaves Egypt at 11:26 UTC, and the Earth more than an hour later.</summary>
    [Theory]
    [InlineData("04:00", null)]
    [InlineData("09:30", CalendarEventType.TotalSolarEclipse)]
    [InlineData("11:40", null)]
    [InlineData("15:00", null)]
    public void A_reminder_from_the_sky_is_about_an_eclipse_only_while_it_lasts_here(string time, CalendarEventType? type)
    {
        Sky.LocationProvider.CurrentLocation = new(25.687, 32.640, 80, "Africa/Cairo", Location.Type.User);
        Sky.TimeProvider.Jd = Jd("2027-08-02 " + time);
        _stage.Step(3);
        using var sun = new ObjectInfoProvider(ServiceInitializer.Require<IObjects>().Sun!);
        Assert.Equal(type, sun.ConnectedEvent(Sky.TimeProvider.Jd)?.Type);
    }

    /// <summary>In Sydney both minutes are in the late morning, with the body below the horizon.</summary>
    [Theory]
    [InlineData("2027-02-20", CalendarEventType.FullMoon)]
    [InlineData("2027-10-18", CalendarEventType.Opposition)]
    public void What_shines_all_night_is_marked_as_seen(string day, CalendarEventType type)
    {
        Sky.LocationProvider.CurrentLocation = new(-33.868, 151.207, 58, "Australia/Sydney", Location.Type.User);
        _stage.Step(3);
        var found = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents(Jd(day), 1, startDuringPeriod: true).Single(it => it.Type == type);
        Assert.True(found.Visibility(ServiceInitializer.Instance<IObjects>()!, found.MagnitudeParam(Sky.SkyParamsProvider().Now), SkyCoreBase.Navigator!).Eye);
    }

    /// <summary>In Quito both may be nearest after midnight, and be seen in the evening before.</summary>
    [Fact]
    public void What_stands_beside_the_Moon_is_listed_on_the_day_of_its_row()
    {
        Sky.LocationProvider.CurrentLocation = new(-0.18, -78.47, 2850, "America/Guayaquil", Location.Type.User);
        _stage.Step(3);
        var zone = Sky.LocationProvider.TimeZone;
        var here = new SkyParams(Jd("2027-01-01"), Sky.LocationProvider.CurrentLocation, zone);
        var (early, day) = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(here.Jd, 3 * 365, startDuringPeriod: true)
            .Where(static e => e.Type == CalendarEventType.MoonCloseToPlanet)
            .Select(e => (e, LocalDay.Of(EventsHere.Of(e, here, Sky.Navigator).Best ?? e.StartDate, zone)))
            .First(it => it.Item2.Number < LocalDay.Of(it.e.StartDate, zone).Number);
        Assert.Equal([false, true, false], new[] { -1, 0, 1 }.Select(days =>
        {
            var found = false;
            ServiceInitializer.Require<IDayInfoProvider>().GetEvents(new(day.Add(days).Start(zone), here), (_, events) => found = events.Contains(early));
            return found;
        }));
    }

    /// <summary>In Iqaluit the Moon passes Venus from 23:06 on, and covers her after midnight.</summary>
    [Fact]
    public void An_occultation_is_listed_on_the_day_on_which_it_is_seen()
    {
        Sky.LocationProvider.CurrentLocation = new(63.747, -68.517, 34, "America/Iqaluit", Location.Type.User);
        _stage.Step(3);
        var zone = Sky.LocationProvider.TimeZone;
        Assert.Equal("30", string.Join(' ', new[] { 28, 29, 30, 31 }.Where(day =>
        {
            var found = false;
            ServiceInitializer.Require<IDayInfoProvider>().GetEvents(new(new AstroDate(2028, 3, day, zone).Jd, Sky.LocationProvider.CurrentLocation, zone),
                (_, events) => found = events.Any(static e => e.Type == CalendarEventType.Occultation));
            return found;
        })));
    }

    /// <summary>The month and the list of an object's events know the same days. Both bodies may be nearest before midnight and up only after it.</summary>
    [Fact]
    public void The_events_of_the_Moon_stand_on_the_days_of_their_rows()
    {
        var zone = Sky.LocationProvider.TimeZone;
        var here = new SkyParams(Jd("2027-01-01"), Sky.LocationProvider.CurrentLocation, zone);
        Open(new ConnectedEventsViewState(new ObjectInfoProvider(ServiceInitializer.Require<IObjects>().Moon!), (here, false), NavigationSource.Button));
        var view = SceneObject.FindAny<ConnectedEventsView>()!;
        var (later, day) = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(here.Jd, 3 * 365, startDuringPeriod: true)
            .Where(static e => e.IsBesideMoon()).Select(e => (e, LocalDay.Of(EventsHere.Of(e, here, Sky.Navigator).Best ?? e.StartDate, zone)))
            .First(it => it.Item2.Number > LocalDay.Of(it.e.StartDate, zone).Number);
        view.GridController.UpdateDate(new(day.Start(zone), here));
        _stage.Step(240);
        var (section, index) = view.EventList.FirstVisibleItem;
        CalendarEvent? first = null;
        view.EventList.ViewInSkyClicked = e => first = e;
        Click(((EventCell)view.EventList.GetItem(section, index)!).TargetButton!);
        _stage.Step(3);
        Assert.Equal(later, first);
        var cells = new List<EventsCalendarCell>();
        view.GridController.Grid.CurrentGrid.SceneObject.All(cells);
        Assert.Equal([false, true], new[] { day.Add(-1), day }.Select(date => cells.Single(cell => cell.SceneObject.ActiveInHierarchy
            && LocalDay.Of(cell.SkyParams) == date).AnimControl.SceneObject.Children.Any(static icon => icon.Active)));
    }

    /// <summary>Many rise after midnight, and a shower is dated by days.</summary>
    [Fact]
    public void Meteors_are_shown_with_their_radiant_up_in_the_dark()
    {
        var (objects, shown) = (ServiceInitializer.Require<IObjects>(), 0);
        var here = new SkyParams(0, Sky.LocationProvider.CurrentLocation, Sky.LocationProvider.TimeZone);
        foreach (var e in ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(Jd("2027-01-01"), 365, startDuringPeriod: true))
        {
            if (e.Type is not (CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak)
                || EventsHere.Of(e, here, Sky.Navigator).Hours is not { } hours)
                continue;
            var jd = TimeRulesHelper.GetSkyParams(Sky.TimeProvider, here.Location, e.StartDate, e).Params.Jd;
            Assert.InRange(e.ObjectToSelect(objects)!.GetCorrectedAltitude(jd, Sky.Navigator), 2, 90);
            Assert.InRange(objects.Sun!.GetCorrectedAltitude(jd, Sky.Navigator), -90, 0);

            // The first night begins with the evening of the first day. Some come out of the twilight only days later.
            var night = e.Type == CalendarEventType.MeteorShower ? e.StartDate + 1 : e.StartDate;
            Assert.Equal(Math.Max(night, hours.Low), jd, 0.5);
            shown++;
        }

        Assert.InRange(shown, 20, 200);
    }

    /// <summary>Their exact minute is as often by day, or with the planets below the horizon.</summary>
    [Fact]
    public void Whoever_wants_to_see_what_planets_do_is_shown_it_in_the_dark()
    {
        var (objects, shown) = (ServiceInitializer.Require<IObjects>(), 0);
        var here = new SkyParams(0, Sky.LocationProvider.CurrentLocation, Sky.LocationProvider.TimeZone);
        foreach (var e in ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(Jd("2026-01-01"), 3 * 365, startDuringPeriod: true))
        {
            if (e.Type is not (CalendarEventType.Conjunction or CalendarEventType.CloseApproach or CalendarEventType.Elongation or CalendarEventType.Opposition)
                || !EventsHere.Of(e, here, Sky.Navigator).IsSeen)
                continue;
            var jd = TimeRulesHelper.GetSimpleSkyParams(Sky.TimeProvider, here.Location, Sky.TimeProvider.NowJd, e).Params.Jd;
            Assert.Equal(e.StartDate, jd, 0.8);
            Assert.InRange(objects.Sun!.GetCorrectedAltitude(jd, Sky.Navigator), -90, 0);
            Assert.All(e.GetRelatedSkyObjects(objects), planet => Assert.InRange(planet.GetCorrectedAltitude(jd, Sky.Navigator), 3, 90));
            shown++;
        }

        Assert.InRange(shown, 15, 200);
    }

    private static double Jd(string date) =>
        AstroDate.Convert(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture, System.Globalization.DateTimeStyles.AssumeUniversal
            | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.Jd;

    private static string Plain(string rich) => System.Text.RegularExpressions.Regex.Replace(rich, "<[^>]*>", "").Replace('\u202f', ' ').Replace('\u00a0', ' ');

    private void Open(IPanelState state)
    {
        _navigation.Open(state);
        Settle();
    }

    private void Settle() => _stage.ComeToRest(2, 2);

    private void Click(Control control) => _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
    private void Until(Func<bool> holds) => Assert.True(_stage.StepUntil(holds, 20));

    private void Save(string name)
    {
        if (Folder is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
