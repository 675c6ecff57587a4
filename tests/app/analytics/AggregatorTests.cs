/*
 * Checks which lines the Aggregator reports for what a user does. Events is added to Analytics as
 * one more receiver and keeps the lines in order, and the tests compare them as text. Counts and
 * tutorial history outlive an Aggregator in the preferences, so a new instance plays the part of
 * the next run. The last test checks the groups into which numbers are put before they are
 * reported.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class AggregatorTests : IDisposable
{
    private readonly Screens _screens = new();
    private readonly Events _events = new();

    /// <summary>
    /// Fields are initialised before this body runs, so the Screens already exist when
    /// Analytics.Instance is asked for.
    /// </summary>
    public AggregatorTests() => Analytics.Instance!.AddAnalytics(_events);

    public void Dispose() => _screens.Dispose();

    [Fact]
    public void A_run_begins_with_what_the_last_one_did()
    {
        // Stands for three openings of the place panel in the run before.
        PreferencesEx.SetInt("AnalyticsAggregatorLocationOpenCount", 3);
        var photos = ServiceInitializer.Instance<IPhotoEditorSettings>()!;
        photos.PhotoActivitySettings(PhotoType.Orvid).CapturedInCurrentSession = 4;
        // Handing over the navigation is what sets off the report. The four photos from above
        // appear as the group 3-5.
        var aggregator = new Aggregator { NavigationManager = _screens.Navigation };
        // The first setting has index 1, because the count of openings goes before it.
        Assert.Equal((1, 35, 7), (_events.All.IndexOf("SettingsInitial Id=IsFahrenheit Status=False"),
            _events.All.Count(static it => it.StartsWith("SettingsInitial ", StringComparison.Ordinal)),
            _events.All.Count(static it => it.StartsWith("SessionStart.", StringComparison.Ordinal))));
        Assert.Equal("Location.Open Count=3", _events.All[0]);
        Assert.Contains("SettingsInitial Id=Brightness Status=0.5", _events.All);
        Assert.Contains("SessionStart.PhotoCaptured Type=Orvid Count=3-5 Status=True Localization=en", _events.All);

        // Once only, and the next run counts anew.
        _events.All.Clear();
        // Taking the navigation away and giving it back must not report a second time.
        aggregator.NavigationManager = null;
        aggregator.NavigationManager = _screens.Navigation;
        Assert.Empty(_events.All);
        // A second instance finds the counts at zero, since the first report has used them up.
        _ = new Aggregator { NavigationManager = _screens.Navigation };
        Assert.Equal("Location.Open Count=0", _events.All[0]);
        Assert.Contains("SessionStart.PhotoCaptured Type=Orvid Count=0 Status=True Localization=en", _events.All);
    }

    [Fact]
    public void The_choice_of_a_place_is_followed()
    {
        _ = new Aggregator { NavigationManager = _screens.Navigation };
        // Drops the lines of the start, so that just those of the walk are compared.
        _events.All.Clear();
        _screens.Open(new LocationPickPanelState(NavigationSource.Menu));
        for (var i = 0; i < 2; i++)
        {
            _screens.Open(new LocationSearchPanelState(static _ => { }, NavigationSource.Button));
            _screens.Navigation.Back();
            _screens.Settle();
        }
        // The state is kept at hand because the error is set on it while its panel is open.
        var coordinates = new LocationCoordinatePanelState(static _ => { }, NavigationSource.Button);
        _screens.Open(coordinates);
        coordinates.HasError = true;
        _screens.Navigation.BackToMainScreen();
        _screens.Settle();
        // Order matters here. Two searches left without a choice give a single CityClose, after
        // the second. Going home from the coordinates closes the place panel as well, so
        // Location.Close comes before CoordinateClose, which tells of the error.
        Assert.Equal(
        [
            "Navigation.Open From=Sky To=LocationPickPanel Source=Menu",
            "Navigation.Open From=LocationPickPanel To=LocationSearchPanel Source=Button",
            "Navigation.Close From=LocationSearchPanel To=LocationPickPanel",
            "Navigation.Open From=LocationPickPanel To=LocationSearchPanel Source=Button",
            "Navigation.Close From=LocationSearchPanel To=LocationPickPanel",
            "Location.CityClose Info=CityBack",
            "Navigation.Open From=LocationPickPanel To=LocationCoordinatePanel Source=Button",
            "Navigation.Close From=LocationCoordinatePanel To=Sky",
            "Location.Close From= To= Info=Not changed",
            "Location.CoordinateClose Info=CoordinateBackError",
        ], _events.All);
        // Coming back from a search doesn't count as another opening.
        Assert.Equal(1, PreferencesEx.GetInt("AnalyticsAggregatorLocationOpenCount"));
    }

    [Fact]
    public void A_favourite_is_told_with_its_age()
    {
        var (aggregator, star) = (new Aggregator(), new Star { Id = 31 });
        aggregator.FavoriteAdd(star, null, NavigationSource.Button);
        // The seven steps make the favourite old enough for the group "10s".
        _screens.Stage.Step(7, 1);

        // The catalogue may have made it anew.
        var again = new Star { Id = 31 };
        // Another object with the same Id must find the time of adding. The first removal also
        // forgets that time, so the second one reports "more".
        aggregator.FavoriteRemove(again, null, NavigationSource.List);
        aggregator.FavoriteRemove(again, null, NavigationSource.List);
        // Skips the line of adding and takes the first word after "Info=".
        Assert.Equal(["10s", "more"], _events.All.Skip(1).Select(static it => it.Split("Info=")[1].Split(' ')[0]));
    }

    [Fact]
    public void A_tutorial_tells_how_often_and_when_it_was_read()
    {
        var (first, second) = (new Tutorial("Tutorial01", Tutorial.Restriction.None), new Tutorial("Tutorial02", Tutorial.Restriction.None));
        // A new Aggregator for each step shows that the history is read back from storage.
        new Aggregator().LogTutorialView(first);
        WallClock.Utc += TimeSpan.FromMinutes(20);
        new Aggregator().LogTutorialView(first);
        WallClock.Utc += TimeSpan.FromSeconds(45);
        var aggregator = new Aggregator();
        aggregator.LogTutorialComplete(first);
        aggregator.LogTutorialComplete(second);
        // The first view lies 20 minutes 45 seconds back, hence 30m, and the last one 45 seconds,
        // hence 1m. A tutorial never viewed has count 0 and dashes.
        Assert.Equal(["Tutorial.Complete Id=Tutorial01 Info=False Count=2 From=30m To=1m", "Tutorial.Complete Id=Tutorial02 Info=False Count=0 From=- To=-"],
            _events.All);
    }

    /// <summary>What stands before the damage is kept.</summary>
    [Theory]
    [InlineData("{}", 0, 0)]
    [InlineData("{", 0, 1)]
    [InlineData("[]", 0, 1)]
    [InlineData("""{"Tutorial01": {"first_view_jd": 2461000.5, "last_view_jd": 2461001, "view_count": 7}, "Tutorial02": {"view_count": 1}}""", 7, 1)]
    public void A_damaged_history_costs_a_line(string stored, int count, int lines)
    {
        // Stored before the Aggregator is made. In the last case Tutorial01 is whole and keeps its
        // 7, while Tutorial02 lacks its dates and costs the line. An empty object is no damage.
        PreferencesEx.SetString("AnalyticsTutorialAnalytics", stored);
        using var log = new LogLines();
        new Aggregator().LogTutorialComplete(new Tutorial("Tutorial01", Tutorial.Restriction.None));
        Assert.Equal(lines, log.All.Count());
        Assert.Contains($" Count={count} ", Assert.Single(_events.All));
    }

    [Fact]
    public void Numbers_fall_into_groups()
    {
        // Numbers are rounded down, not towards zero: -0.5 gives -1 and 0.57 gives 0.5. Yet 0.7,
        // which as a float lies slightly below 0.7, must not drop to 0.6.
        Assert.Equal(["12", "-1", "0.7", "0.5"],
            [Aggregator.FormatFloat(12.9f), Aggregator.FormatFloat(-0.5f), Aggregator.FormatFloat01(0.7f), Aggregator.FormatFloat01(0.57f)]);
        // Anything outside 0 to 10 falls into the last group, -1 included.
        Assert.Equal(["0", "2", "3-5", "6-10", ">10", ">10"], new[] { 0, 2, 3, 10, 11, -1 }.Select(ReportValues.Count));
        Assert.Equal(["0", "1-2", "3-5", "6-7", "8-10", "more"], new[] { 0, 1, 5, 7, 8, 11 }.Select(ReportValues.Group));
        // A bound belongs to the group above it: 0.05 is already 5-25%.
        Assert.Equal(["0-5%", "5-25%", "25-50%", "50-75%", "75-100%"], new[] { 0.04f, 0.05f, 0.25f, 0.5f, 0.75f }.Select(ReportValues.Progress));
        // Here a bound belongs to the group below it: 60 seconds are 1m, 61 are 5m. A negative age
        // means none is known.
        Assert.Equal(["-", "1s", "1m", "5m", "more"], new[] { -1.0, 1, 60, 61, 301 }.Select(static it => ReportValues.Ago(it)));
    }
}
