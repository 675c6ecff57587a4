using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Events that each place sees in its own way: what row, card and sky make of them.</summary>
public sealed class LocalEventTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800) { SkipsPictures = Folder == null };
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
            (new(25.687, 32.640, 80, "Africa/Cairo", Location.Type.User), "2027-08-02", "Total solar eclipse", "11:40 – 14:26", null, "10:05"),
            (new(51.507, -0.128, 20, "Europe/London", Location.Type.User), "2025-01-04", "Occultation", "17:21 – 18:30", null, "17:21"),
            (new(40.714, -74.006, 10, "America/New_York", Location.Type.User), "2025-01-04", "Occultation", "not seen from here",
                Localization.Localize("EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION"), "14:58"),

            // In that minute Jupiter is below the horizon; an hour after it has got 10 degrees high both are seen.
            (new(51.507, -0.128, 20, "Europe/London", Location.Type.User), "2026-12-27", "Moon close to a planet", "21:42", null, "21:42"),
        })
        {
            Sky.LocationProvider.CurrentLocation = place;
            _stage.Step(3);
            Open(new CalendarPanelState(NavigationSource.Button));
            var grid = SceneObject.FindAny<CalendarPanel>()!.gridController;
            grid.SelectMode("0");
            grid.UpdateDate(new(TimeUtils.StartOfDay(Jd(day) + 0.5, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now));
            _stage.Step(60);
            var name = $"{kind}-{place.Latitude:0}".Replace(' ', '-');
            Save(name + "-row");
            Assert.Contains(row, Plain(Row().textsControl!.datePhraseText.Text), StringComparison.Ordinal);

            Click(Row().textsControl!.nameText);
            Settle();
            var times = SceneObject.FindAny<EventInfoCard>()!._topBlock.appearanceTimeItem;
            if (card != null)
                Assert.Contains(card, Plain(times.timeText1.Text + times.timeText2.Text), StringComparison.Ordinal);
            Save(name + "-card");
            _navigation.Back();
            Settle();

            Click(Row().targetButton!);
            Settle();
            Until(() => Math.Abs(Sky.TimeProvider.Jd - Jd(day + " " + moment)) < 1 / 1440.0);
            _stage.Step(Folder == null ? 1 : 240);
            Save(name + "-sky");

            EventCell Row()
            {
                var rows = new List<EventCell>();
                SceneObject.FindAny<CalendarPanel>()!.gridController.calendarInfo.SceneObject.All(rows, inactive: false);
                return rows.First(it => it.textsControl!.nameText.Text == kind);
            }
        }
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

    private static double Jd(string date) =>
        AstroDate.Convert(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture, System.Globalization.DateTimeStyles.AssumeUniversal
            | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.jd;

    private static string Plain(string rich) => System.Text.RegularExpressions.Regex.Replace(rich, "<[^>]*>", "").Replace('\u202f', ' ').Replace('\u00a0', ' ');

    private void Open(IPanelState state)
    {
        _navigation.Open(state);
        Settle();
    }

    private void Settle()
    {
        _stage.Step(2);
        Until(() => !_navigation.IsTransitInProgress);
        _stage.Step(2);
    }

    private void Click(Control control) => _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
    private void Until(Func<bool> holds) => Assert.True(_stage.StepUntil(holds, 20));

    private void Save(string name)
    {
        if (Folder is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
