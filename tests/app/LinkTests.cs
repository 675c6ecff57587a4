using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Service.Links;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class LinkTests : IDisposable
{
    private static readonly string[] _unreadable =
    [
        $"noctovapro://select/typeID=2&objectID={new string('4', 4000)}",
        "noctovapro://select/typeID=2&objectID=4294967300",
        "noctovapro://select/typeID=2&objectID=4&jd=.",
        "noctovapro://select/typeID=2&objectID=4&jd=1e99",
        "noctovapro://select/typeID=2&objectID=4&jd=9999999999",
        $"noctovapro://show/{new string('a', 1_000_000)}",
        "--help",
        "file:///etc/passwd",
    ];

    private readonly Stage _stage = new(640, 400) { IsBlind = true };

    private static NavigationManager Navigation => ServiceInitializer.Require<NavigationManager>();
    private static ISelection Selection => ServiceInitializer.Require<ISelector>().Selection!;
    private static string Top => Navigation.TopPanel?.GetType().Name ?? "Sky";

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_questions_of_the_first_start_come_first()
    {
        Scenes.Load("Boot");
        Assert.True(_stage.StepUntil(() => OpenURLManager.HasInstance));
        OpenURLManager.OnOpenedNativeByURL("noctovapro://show/calendar", null);
        Settle("IntroPanel");
        _stage.Step(60);
        Settle("IntroPanel");
        Navigation.Back();
        Settle("CalendarPanel");
    }

    [Fact]
    public void A_link_leads_to_what_it_speaks_of_whatever_is_open()
    {
        UsualStart.Load();
        // The program was started for it.
        Assert.True(_stage.StepUntil(() => OpenURLManager.HasInstance));
        OpenURLManager.OnOpenedNativeByURL("noctovapro://select/typeID=2&objectID=4", null);
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2, 60));
        Assert.True(_stage.StepUntil(() => Selection.SelectedObject?.Name == "Mars"));

        Open("noctovapro://show/moon_calendar", "CalendarPanel");
        Assert.Equal("1", ((CalendarPanel)Navigation.TopPanel!).GridController.CalendarTab.Selected);
        Open("noctovapro://show/twilight_calendar", "CalendarPanel");
        Assert.Equal("3", ((CalendarPanel)Navigation.TopPanel!).GridController.CalendarTab.Selected);

        // One that waits as a strip shows nothing of its tabs.
        Navigation.MinimizeTopPanel();
        Settle("CalendarPanel");
        OpenURLManager.OnOpenedNativeByURL("noctovapro://show/moon_calendar", null);
        Assert.True(_stage.StepUntil(() => Navigation.TopPanel is CalendarPanel { IsMinimized: false, GridController.CalendarTab.Selected: "1" }));
        Settle("CalendarPanel");

        // In the middle of a transition; of two the newer counts.
        Navigation.Back();
        Assert.True(Navigation.IsTransitInProgress);
        OpenURLManager.OnOpenedNativeByURL("noctovapro://show/location", null);
        Open("NoctovaPro://show/search?from=mail", "SearchPanel");
        Assert.Equal(2, Navigation.OpenedStack.Count);

        Open("noctovapro://select/eventID=TotalSolarEclipse-0-2027-08-02", "Sky");
        Assert.True(_stage.StepUntil(() => Selection.SelectedObject?.Name == "Sun"));
        Assert.Equal(2_461_619.9, ServiceInitializer.Require<ISkyCore>().TimeProvider.Jd, 0.2);

        // Of the Earth's way round the Sun there is nothing to choose.
        Open("noctovapro://select/eventID=Aphelion-3-2027-07-05", "Sky");
        Assert.True(_stage.StepUntil(() => Math.Abs(ServiceInitializer.Require<ISkyCore>().TimeProvider.Jd - 2_461_591.7) < 0.1));

        // On the whole Earth the next one begins hours before London sees it, and Rome doesn't.
        ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation = new(51.48, 0, 50, "Europe/London", Location.Type.User);
        Open("noctovapro://select/eventID=TotalSolarEclipse-0-2026-08-12", "Sky");
        Assert.True(_stage.StepUntil(() => Math.Abs(ServiceInitializer.Require<ISkyCore>().TimeProvider.Jd - 2_461_265.259) < 2 / 1440.0));

        // South America and Africa see the one after that.
        Assert.Null(SceneObject.FindAny<InfoNotice>());
        Open("noctovapro://select/eventID=AnnularSolarEclipse-0-2027-02-06", "Sky");
        Assert.True(_stage.StepUntil(() => SceneObject.FindAny<InfoNotice>()?.Message == "Can’t be seen from your place"));

        // A chosen satellite holds the clock to the days for which its orbit is known, but no link.
        const double Known = 2_461_368.2;
        var clock = ServiceInitializer.Require<ISkyCore>().TimeProvider;
        WallClock.Utc = AstroDate.Convert(new AstroDate(Known, AstronomyTimeZoneInfo.Utc))!.Value;
        Open($"noctovapro://select/typeID=6&objectID=25544&jd={Known}", "Sky");
        Assert.True(_stage.StepUntil(() => Selection.SelectedObject is Satellite));
        Assert.False(clock.InRange(Known + 100));
        Open($"noctovapro://select/typeID=2&objectID=4&jd={Known + 100}", "Sky");
        Assert.True(_stage.StepUntil(() => Selection.SelectedObject?.Name == "Mars", 2));
        Assert.Equal(Known + 100, clock.Jd, 1e-3);

        // A dialog is answered first.
        var dialogs = SceneObject.FindAny<AlertManager>()!;
        Assert.True(dialogs.ShowAlertOk("Test", "Title", "Text", null));
        Assert.True(_stage.StepUntil(dialogs.IsAnyOpened));
        OpenURLManager.OnOpenedNativeByURL("noctovapro://show/calendar", null);
        _stage.Step(60);
        Assert.Equal("Sky", Top);
        Assert.True(dialogs.OnBackButtonPressed());
        Settle("CalendarPanel");

        // In an article.
        ServiceInitializer.Require<IInternalLaunchManager>().OpenUrl("self://show/calendar", "", "", "NewsFeed", "newsfeed");
        Settle("CalendarPanel");

        foreach (var link in _unreadable)
        {
            using var log = new LogLines();
            OpenURLManager.OnOpenedNativeByURL(link, null);
            _stage.Step(5);
            Assert.Equal((1, "CalendarPanel"), (log.All.Count(line => !line.StartsWith("Info: ")), Top));
        }
    }

    private void Open(string link, string panel)
    {
        OpenURLManager.OnOpenedNativeByURL(link, null);
        Settle(panel);
    }

    private void Settle(string panel)
    {
        Assert.True(_stage.StepUntil(() => ServiceInitializer.Instance<NavigationManager>() != null && Top == panel && !Navigation.IsTransitInProgress, 60),
            $"{Top} in place of {panel}");
        _stage.Step(3);
    }
}
