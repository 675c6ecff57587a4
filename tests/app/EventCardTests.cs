using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text.Json.Nodes;
using Ostrel.Interface.Blocks;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.Media;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

public sealed class EventCardTests : IClassFixture<RunningProgram>, IDisposable
{
    private readonly RunningProgram _program;
    private readonly Stage _stage;
    private readonly NavigationManager _navigation;
    private readonly List<CalendarEvent> _events;

    public EventCardTests(RunningProgram program)
    {
        (_program, _stage) = (program, program.Begin(draw: true));
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = new(51.48, 0, 50);
        _navigation = ServiceInitializer.Instance<NavigationManager>()!;
        _events = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents(AstroDate.CalculateJd(2025, 1, 1, 0, 0, 0, 0, AstronomyTimeZoneInfo.Utc),
            2000, true);
    }

    public void Dispose() => _program.End();

    /// <summary>In the zone of Greenwich: summer time is an hour ahead.</summary>
    [Fact]
    public void An_eclipse_says_when_it_is_seen_here_and_everywhere()
    {
        foreach (var (type, day, here, everywhere) in new[]
        {
            (CalendarEventType.TotalSolarEclipse, "2027-08-02", "08:03 09:59", "07:30 12:43"),
            (CalendarEventType.TotalSolarEclipse, "2028-07-22", null, "00:27 05:23"),
            (CalendarEventType.TotalLunarEclipse, "2028-12-31", "15:50 19:40", "14:03 19:40"),
            (CalendarEventType.TotalLunarEclipse, "2029-12-20", "19:43 01:41", "19:43 01:41"),
        })
        {
            var provider = new EventInfoProvider(Find(type, day));
            AssertTimes(everywhere, provider.GlobalTime);
            if (here == null)
                Assert.Null(provider.LocalTime);
            else
                AssertTimes(here, provider.LocalTime!.Value);

            Open(provider.CurrentEvent);
            var times = SceneObject.FindAny<EventInfoCard>()!.TopBlock.AppearanceTimeItem;
            Assert.Equal(here != everywhere, times.TimeText1.SceneObject.Active);
            Assert.Equal(here == null, times.TimeText2.Text == Localization.Localize("EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION"));
        }
    }

    /// <summary>In the south the first quarter is lit from the left, in its picture and where only a small sign stands for it.</summary>
    [Theory]
    [InlineData(51.5, -0.13, 1)]
    [InlineData(-33.87, 151.21, -1)]
    public void Pictures_and_signs_of_a_phase_lean_as_the_Moon_does_here(double latitude, double longitude, int upright)
    {
        ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation = new(latitude, longitude, 50);
        _stage.IsBlind = false;
        Open(_events.First(static e => e.Type == CalendarEventType.FirstQuarterMoon));
        var large = SceneObject.FindAny<EventInfoCard>()!.BannerTab.MediaPictures.Banner!.CurrentPicture;
        Until(() => upright * (Light(large, 0.6f) - Light(large, 0.4f)) > 0.1f);
        _stage.IsBlind = true;
        var button = SceneObject.FindAny<EventInfoCard>()!.TimeMachine.TopRightButtonController.Button!;
        Open(_events.First(static e => e.Type == CalendarEventType.Solstice));
        foreach (var sign in (SceneObject[])[button.Normal!, SceneObject.FindAny<NavigationView>()!.Items[^1].Icon.SceneObject])
            Assert.InRange(upright * Vector3.Transform(Vector3.UnitY, sign.LocalRotation).Y, 0.8f, 1);
    }

    /// <summary>Below the picture, before all that invites to look.</summary>
    [Fact]
    public void The_warning_of_the_Sun_comes_first()
    {
        Open(Find(CalendarEventType.TotalSolarEclipse, "2027-08-02"));
        BannerTab eclipse = SceneObject.FindAny<EventInfoCard>()!.BannerTab;
        _navigation.Open(new ObjectInfoCardState(ServiceInitializer.Require<IObjects>().Sun!, NavigationSource.Item) { TabName = "0" });
        _stage.Step();
        Until(() => !_navigation.IsTransitInProgress);
        foreach (var tab in (BannerTab[])[eclipse, SceneObject.FindAny<ObjectInfoCard>()!.BannerTab])
            Assert.Same(tab.HintBlocksController.GetBlock(0)!, tab.CreateItem(0, 1));
    }

    /// <summary>Whoever reads the tip looks at the Sun: only where all of it is covered may the filter come off.</summary>
    [Theory]
    [InlineData(CalendarEventType.TotalSolarEclipse, "2027-08-02", 25.687, 32.64, CalendarEventType.TotalSolarEclipse)]
    [InlineData(CalendarEventType.TotalSolarEclipse, "2027-08-02", 40.417, -3.703, CalendarEventType.PartialSolarEclipse)]
    [InlineData(CalendarEventType.TotalSolarEclipse, "2027-08-02", -33.87, 151.2, CalendarEventType.PartialSolarEclipse)]
    [InlineData(CalendarEventType.AnnularSolarEclipse, "2027-02-06", -31.3, -48.5, CalendarEventType.AnnularSolarEclipse)]
    [InlineData(CalendarEventType.TotalLunarEclipse, "2028-12-31", 28.1, -15.4, CalendarEventType.PartialLunarEclipse)]
    public void The_tip_is_for_what_is_seen_here(CalendarEventType type, string day, double latitude, double longitude, CalendarEventType seen)
    {
        ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation = new(latitude, longitude, 50);
        Assert.Equal(Markdown.MarkdownParser.Parse(Localization.Localize($"eventHint_{seen}", "eventHints")).Select(static block => block.Text),
            new EventInfoProvider(Find(type, day)).Hints!.Select(static block => block.Text));
    }

    /// <summary>The second column of a card begins its life when the window has room for it.</summary>
    [Fact]
    public void In_red_light_the_times_are_red_in_a_wider_window_too()
    {
        var night = ServiceInitializer.Require<NoctovaPro.Settings.ISkySettings>().NightMode;
        _navigation.ClearPanelPool();
        _stage.Resize(480, 800);
        _stage.Step(5);
        Open(Find(CalendarEventType.TotalSolarEclipse, "2027-08-02"));
        night.Value = true;
        _stage.Step(5);
        _stage.Resize(1280, 800);
        _stage.Step(20);
        var red = Styles.Instance.ColorByKey("InfoCardEventAppearanceTitleTextColor").Hex();
        var shown = SceneObject.FindAny<EventInfoCard>()!.TopBlock.AppearanceTimeItem.TimeText1.Text;
        night.Value = false;
        Assert.Contains(red, shown, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>The Sun sets during it, so that the line before has a single link.</summary>
    [Fact]
    public void The_largest_part_of_an_eclipse_is_a_click_away()
    {
        ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation = new(38, 16.5, 0);
        var eclipse = Find(CalendarEventType.TotalSolarEclipse, "2026-08-12");
        Open(eclipse);
        var links = new List<HrefButton>();
        SceneObject.FindAny<EventInfoCard>()!.TopBlock.AppearanceTimeItem.TimeText1.SceneObject.All(links, inactive: false);
        _stage.Click(links[^1].ScreenMiddle.X, links[^1].ScreenMiddle.Y);
        Until(() => _navigation.TopPanel is { IsMinimized: true });
        _stage.Step(5);
        Assert.Equal(new EventInfoProvider(eclipse).Here.Best!.Value, ServiceInitializer.Require<ISkyCore>().TimeProvider.Jd, 1e-5);
    }

    /// <summary>The Moon rises in the eclipse's middle.</summary>
    [Fact]
    public void The_curve_of_this_place_has_the_hours_of_this_place()
    {
        Open(Find(CalendarEventType.TotalLunarEclipse, "2028-12-31"), "1");
        var graph = SceneObject.FindAny<EventInfoCard>()!.FiguresTab.GraphContainer.Graph;
        Until(() => graph.HorizontalGridControl.SceneObject.Children.Any(IsMark));
        var marks = graph.HorizontalGridControl.SceneObject.Children.Where(IsMark).Select(mark => mark.Get<EventTimeItem>()!.Jd).Order().ToList();
        AssertTimes("15:50 19:40", DoubleRange.CreateFromBounds(marks[0], marks[^1]));

        static bool IsMark(SceneObject child) => child.Active && child.Get<EventTimeItem>() != null;
    }

    /// <summary>The radiant of the η-Aquariids rises before dawn. Whoever read of that day alone would go out an evening too late.</summary>
    [Fact]
    public void Meteors_after_midnight_belong_to_the_night_of_their_peak()
    {
        var provider = new EventInfoProvider(Find(CalendarEventType.MeteorShowerPeak, "2027-05-06"));
        Assert.Equal((6, 6, 7), (Day(provider.GlobalTime.Low), Day(provider.LocalTime!.Value.Low), Day(provider.LocalTime.Value.High)));

        // Whoever clicks on the evening sees the radiant.
        var (sky, hours) = (ServiceInitializer.Require<ISkyCore>(), provider.Here.Hours!.Value);
        ServiceInitializer.Require<ISelector>().Select(provider.CurrentEvent, new(provider.LocalTime.Value.Low, sky.SkyParamsProvider().Now), false);
        Assert.InRange(sky.TimeProvider.Jd, hours.Low, hours.High);

        static int Day(double jd) => new AstroDate(jd, AstronomyTimeZoneInfo.Utc).Day;
    }

    [Fact]
    public void Planets_that_meet_stand_side_by_side_and_each_for_itself()
    {
        var e = Find(CalendarEventType.Conjunction, "2028-11-10");
        Open(e, "1");
        var tables = SceneObject.FindAny<EventInfoCard>()!.FiguresTab.FiguresController;
        Assert.Equal((3, 2, 1), (tables.FiguresCount, tables.GetFigure(0)!.Objects.Length, tables.GetFigure(1)!.Objects.Length));

        // In narrow columns tenths of seconds would make all letters small.
        var texts = new List<SpriteText>();
        tables.GetFigure(0)!.SceneObject.All(texts, false);
        Assert.Equal(6, texts.Count(static text => text.Text.EndsWith('"')));
        Assert.DoesNotContain(texts, static text => text.Text.EndsWith('"') && text.Text.Contains('.'));

        // Venus and Jupiter, by the ephemerides of the observatories.
        var provider = new EventInfoProvider(e);
        var at = new SkyParams(e.StartDate, ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now);
        foreach (var (obj, distance, magnitude) in provider.RelatedObjects.Zip(["1.34 au", "6.27 au"], ["−3.9", "−1.7"]))
        {
            var figures = provider.JoinedFigures(at, obj)!;
            Assert.Equal((distance, magnitude), (Value("DISTANCE_FROM_EARTH"), Value("VISUAL_MAGNITUDE")));

            string Value(string key) => figures.Values[Array.IndexOf(figures.Keys, key)];
        }
    }

    /// <summary>The one of 24 December 2026 comes at 1:28, and is looked at in the evening before.</summary>
    [Theory]
    [InlineData(-6, "Full Moon")]
    [InlineData(-30, "Waxing gibbous")]
    public void A_full_Moon_after_midnight_is_full_that_evening(int hours, string phase)
    {
        var provider = new EventInfoProvider(Find(CalendarEventType.FullMoon, "2026-12-24"));
        var at = new SkyParams(provider.CurrentEvent.StartDate + (hours / 24.0), ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now);
        var figures = provider.Figures(at, provider.RelatedObjects[0])!;
        Assert.Equal(phase, figures.Values[Array.IndexOf(figures.Keys, "PHASE_NAME")]);
    }

    /// <summary>The Earth has no altitude, and what was chosen on other cards stays chosen.</summary>
    [Fact]
    public void An_event_of_the_Earth_alone_has_no_figures()
    {
        Open(Find(CalendarEventType.Conjunction, "2028-11-10"), "1");
        Open(_events.First(e => e.ConcernsOnlyEarth()), null);
        Assert.Equal((false, false), Shown());
        Open(Find(CalendarEventType.Conjunction, "2028-11-10"), null);
        Assert.Equal((true, true), Shown());

        (bool Tabs, bool Figures) Shown() => _navigation.TopPanel is EventInfoCard card
            ? (card.TabControl.SceneObject.ActiveInHierarchy, card.FiguresTab.SceneObject.ActiveInHierarchy) : default;
    }

    /// <summary>Whatever comes late belongs to a card that isn't shown any more.</summary>
    [Fact]
    public void Each_of_ten_events_has_its_own_pictures_texts_and_map()
    {
        var media = ServiceInitializer.Instance<ISkyMediaProvider>()!;
        foreach (var e in _events.Where(e => e.StartDate > AstroDate.CalculateJd(2027, 1, 1, 0, 0, 0, 0, AstronomyTimeZoneInfo.Utc))
            .DistinctBy(e => e.Type).Take(10))
        {
            _navigation.Open(new EventInfoCardState(e, NavigationSource.Item) { TabName = "0" });
            Until(() => !_navigation.IsTransitInProgress);
            var card = SceneObject.FindAny<EventInfoCard>()!;
            var banner = card.BannerTab.MediaPictures.Banner!;
            var expected = new SortedDictionary<CalendarEventMediaType, string[]>();
            media.RequestMedia(e, (_, type, items) => expected[type] = [.. items.Select(item => item.Id)], null, null);
            Assert.Equal(expected[CalendarEventMediaType.InfoCard].Single(), banner.GetMedia(0)!.Id);
            Assert.Equal(expected.GetValueOrDefault(CalendarEventMediaType.Map)?.Single(), banner.GetMedia(BannerPicture.MapIndex)?.Id);
            Until(() => card.OpenMapButton!.Alpha == (expected.ContainsKey(CalendarEventMediaType.MapOverlay) ? 1 : 0));
            Assert.Equal(Localization.Localize(e.DescriptionTag!, "eventDescriptions"),
                ((TextBlock)card.BannerTab.DescriptionBlocksController.GetBlock(0)!).Text!.Text);
        }
    }

    [Fact]
    public void The_button_to_the_map_finds_it_among_several_pictures()
    {
        Open(_events.First(e => e.Type == CalendarEventType.TotalSolarEclipse));
        var pictures = SceneObject.FindAny<EventInfoCard>()!.BannerTab.MediaPictures;
        var (picture, map) = (pictures.Banner!.GetMedia(0)!, pictures.Banner.GetMedia(BannerPicture.MapIndex)!);
        var served = DispatchProxy.Create<IEventInfoProvider, Server>();
        ((Server)served).Answer = completion =>
        {
            completion(CalendarEventMediaType.Map, [map]);
            completion(CalendarEventMediaType.InfoCard, [picture, picture]);
        };
        pictures.Init(served);
        Assert.Equal([picture, map, picture], Enumerable.Range(0, 3).Select(pictures.Banner.GetMedia));
    }

    /// <summary>A server may ask for a rating only who has opened some.</summary>
    [Fact]
    public void The_end_keeps_how_many_cards_were_opened()
    {
        _program.Spoil();
        AlertManager.RateCenter.Save();
        var before = Stored();
        Open(_events[0]);
        FrameHooks.Tell(Hooks.Quit);
        Assert.Equal(before + 1, Stored());

        static int Stored() =>
            (int)JsonNode.Parse(File.ReadAllText(Path.Combine(Paths.PersistentDataPath, "RateState.json")))!["state"]!["OpenContentCount"]!;
    }

    /// <param name="control">Where it stands on the screen.</param>
    /// <param name="across">How far to the right in it, from 0 to 1.</param>
    private float Light(Control control, float across)
    {
        using var picture = _stage.Picture();
        return picture.Sample((control.ScreenMiddle + new Vector2((across - 0.5f) * control.PixelSize.X, 0)) / new Vector2(Screen.Width, Screen.Height)).G;
    }

    private void Until(Func<bool> holds) => Assert.True(_stage.StepUntil(holds, 20));

    /// <param name="e">The event.</param>
    /// <param name="tab">Null for the one that was chosen last.</param>
    private void Open(CalendarEvent e, string? tab = "0")
    {
        var state = new EventInfoCardState(e, NavigationSource.Item);
        state.TabName = tab ?? state.TabName;
        _navigation.Open(state);
        _stage.Step();
        Until(() => !_navigation.IsTransitInProgress);
    }

    private CalendarEvent Find(CalendarEventType type, string day) =>
        _events.Single(e => e.Type == type && e.Id!.EndsWith(day, StringComparison.Ordinal));

    /// <summary>Within a minute.</summary>
    private static void AssertTimes(string expected, DoubleRange range)
    {
        foreach (var (time, jd) in expected.Split(' ').Zip([range.Low, range.High]))
        {
            var minutes = TimeOnly.Parse(time, CultureInfo.InvariantCulture).ToTimeSpan().TotalMinutes;
            var off = Math.Abs((((jd + 0.5) * 1440) % 1440) - minutes);
            Assert.True(Math.Min(off, 1440 - off) <= 1, $"{time}: {off} minutes off");
        }
    }

    /// <summary>An event of which nothing is known but its pictures.</summary>
    public class Server : DispatchProxy
    {
        public Action<CalendarEventMediaLoadedCompletion>? Answer { get; set; }

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            if (targetMethod?.Name == nameof(IEventInfoProvider.RequestMedia))
                Answer?.Invoke((CalendarEventMediaLoadedCompletion)args![0]!);
            return null;
        }
    }
}
