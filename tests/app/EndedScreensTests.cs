using System.Runtime.CompilerServices;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A panel that has ended leaves the memory, with its rows and pictures: no service and no list knows it any more.</summary>
public sealed class EndedScreensTests : IDisposable
{
    private readonly Stage _stage = new() { IsBlind = true };
    private readonly NavigationManager _navigation;

    public EndedScreensTests()
    {
        WallClock.Utc = new DateTime(2026, 12, 23, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(30);
        _navigation = ServiceInitializer.Require<NavigationManager>();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Nothing_keeps_a_panel_that_has_ended()
    {
        var states = States();
        var panels = states.ConvertAll(Visit);
        Clock.Real += 60;
        _stage.Step(20);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Empty(panels.Where(static panel => panel.Ended.IsAlive).Select(static panel => panel.Name));

        // Whoever goes back finds the state, and a new panel.
        GC.KeepAlive(states);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<IPanelState> States()
    {
        var objects = ServiceInitializer.Require<IObjects>();
        var now = (ServiceInitializer.Require<ISkyCore>().SkyParamsProvider().Now, true);
        var (jupiter, station) = (objects.SkyObject(SkyObjectType.Planet, 5)!, objects.SkyObject(SkyObjectType.Satellite, 25544)!);
        var eclipse = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents().First(static it => it.Type.IsEclipse());
        var article = ServiceInitializer.Require<INewsFeedProvider>().NewsFeedItems![0];
        return
        [
            new SearchPanelState(NavigationSource.Button),
            new VisibleTonightViewState(NavigationSource.Button, DirectionSelectionStatus.None, default, default, restoreTime: false),
            new CalendarPanelState("0", NavigationSource.Button),
            new CalendarPanelState("3", NavigationSource.Button),
            new ObjectInfoCardState(jupiter, now, NavigationSource.Sky),
            new EventInfoCardState(eclipse, now, NavigationSource.Item),
            new EventVisibilityMapPanelState(eclipse, NavigationSource.Button),
            new ConnectedEventsViewState(new ObjectInfoProvider(jupiter), now, NavigationSource.Button),
            new ConnectedObjectsViewState(eclipse, now, NavigationSource.Tag),
            new PassesViewState(station, now, NavigationSource.Button),
            new LocationPickPanelState(NavigationSource.Menu),
            new LocationSearchPanelState(static _ => { }, NavigationSource.Button),
            new LocationCoordinatePanelState(static _ => { }, NavigationSource.Button),
            new LocationTimezonePanelState(static _ => { }, null, NavigationSource.Button),
            new NotificationsPanelState(NavigationSource.Menu),
            new FavoritesState(NavigationSource.Menu, 0),
            new NewsFeedState(NavigationSource.Menu, 0),
            new NewsInfoCardState(article, NavigationSource.Item, 0, false, false),
            new PhotoGalleryViewState(NavigationSource.Menu),
            new TutorialsState(NavigationSource.Menu, 0),
            new MainMenuState(NavigationSource.Button, 0),
            new SettingsMenuState(NavigationSource.Menu, 0),
            new GeneralMenuState(NavigationSource.Menu, 0),
            new HelpMenuState(NavigationSource.Menu),
            new HelpPageState(NavigationSource.Menu, "menuGlossary"),
            new CreditsMenuState(NavigationSource.Menu),
        ];
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private (string Name, WeakReference Ended) Visit(IPanelState state)
    {
        _navigation.Open(state);
        Settle();
        var panel = _navigation.TopPanel!;
        _stage.Step(20);
        _navigation.BackToMainScreen();
        Settle();
        return (state.GetType().Name, new(panel));
    }

    private void Settle()
    {
        _stage.Step(2);
        Assert.True(_stage.StepUntil(() => !_navigation.IsTransitInProgress, 5));
        _stage.Step(2);
    }
}
