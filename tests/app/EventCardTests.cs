using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

public sealed class EventCardTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800) { SkipsPictures = true };
    private readonly NavigationManager _navigation;
    private readonly List<CalendarEvent> _events;

    public EventCardTests()
    {
        Scenes.Load("Boot");
        Until(() => Scenes.Loaded.Count == 2 && ServiceInitializer.Instance<ISkyCore>() != null);
        _stage.Step(5);
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = new(51.48, 0, 50);
        _navigation = ServiceInitializer.Instance<NavigationManager>()!;
        _events = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents(AstroDate.CalculateJd(2025, 1, 1, 0, 0, 0, 0, AstronomyTimeZoneInfo.Utc), 2000, true);
    }

    public void Dispose() => _stage.Dispose();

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
            var times = SceneObject.FindAny<EventInfoCard>()!._topBlock.appearanceTimeItem;
            Assert.Equal(here != everywhere, times.timeText1.SceneObject.Active);
            Assert.Equal(here == null, times.timeText2.Text == Localization.Localize("EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION"));
        }
    }

    [Fact]
    public void Planets_that_meet_stand_side_by_side_and_each_for_itself()
    {
        Open(Find(CalendarEventType.Conjunction, "2028-11-10"), "1");
        var tables = SceneObject.FindAny<EventInfoCard>()!._figuresTab._figuresController;
        Assert.Equal((3, 2, 1), (tables.FiguresCount, tables.GetFigure(0)!.Objects.Length, tables.GetFigure(1)!.Objects.Length));
    }

    private void Until(Func<bool> holds) => Assert.True(_stage.StepUntil(holds, 20));

    private void Open(CalendarEvent e, string tab = "0")
    {
        _navigation.Open(new EventInfoCardState(e, NavigationSource.Item) { TabName = tab });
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
}
