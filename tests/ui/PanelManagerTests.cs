/*
 * Checks the life of panels under a PanelManager: made once from a registered template, opened,
 * reported, closed by the back button, and left alone when the manager ends. The constructor
 * registers Menu and Page and lets the manager's events and the Reports component write into one
 * list, so _told shows the order across both. Opening and closing take several steps, which is why
 * the tests step 30 times before they look at a settled state.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class PanelManagerTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800, draw: false);
    private readonly PanelManager _manager;
    private readonly List<string> _told = [];

    public PanelManagerTests()
    {
        Dispatcher.Instance!.Ensure();
        _manager = BaseInterface.Create<BaseInterface>().SceneObject.Add<PanelManager>(it => it.ParentTransform = it.SceneObject);
        // The path continues Templates/Interface, under which the methods in Builders offer their
        // resources.
        _manager.RegisterPanel<Menu>("Probes/Menu");
        _manager.RegisterPanel<Page>("Probes/Page");
        _manager.OnPanelLoaded += panel => _told.Add($"loaded {panel.SceneObject.Name}");
        _manager.OnPanelWillOpen += panel => _told.Add($"opens {panel.SceneObject.Name}");
        _manager.OnPanelDidClose += panel => _told.Add($"closed {panel.SceneObject.Name}");
        Analytics.Instance!.AddAnalytics(new Reports(_told));
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_panel_is_made_once_and_reported()
    {
        Assert.False(_manager.IsOpen<Menu>());
        Assert.Null(_manager.GetPanel<Menu>(false));
        // Closing a panel that was never made does nothing and leaves no line in _told.
        _manager.Close<Menu>();
        var menu = _manager.GetPanel<Menu>(true)!;
        Assert.Equal((true, false), (menu.IsClosed, menu.SceneObject.Active));
        _manager.Open<Menu>();
        // Right after the call the panel is still moving: it counts as opening, and as open only
        // after the steps below.
        Assert.True(_manager.IsOpening<Menu>() && _manager.IsAnyAnimating && !_manager.IsAnyOpeningExceptOne<Menu>());
        _stage.Step(30);
        Assert.True(_manager.IsOpen<Menu>() && _manager.IsAnyOpenExceptOne<Page>() && !_manager.ShouldSkipTouch);
        // "loaded" stands here once, although the panel was asked for by GetPanel and again by
        // Open.
        Assert.Equal(["loaded Menu", "Screen.Open Menu", "opens Menu", "view Menu"], _told);
        // Panel itself was never registered, so there is no template to open. Registering Menu a
        // second time is refused even with another path.
        Assert.Throws<InvalidOperationException>(_manager.Open<Panel>);
        Assert.Throws<ArgumentException>(() => _manager.RegisterPanel<Menu>("other"));
    }

    [Fact]
    public void Escape_closes_all_even_if_that_wants_another_panel()
    {
        var moments = 0;
        // The listener only counts: the value after the increment is at least 1, so it answers
        // false each time.
        new SceneObject("dialogs").Add<AlertManager>(it => it.PanelManager = _manager).AddListener(_ => ++moments == 0);
        _manager.Open<Menu>();
        _stage.Step(30);
        // Page is made in the middle of closing Menu, and the closing has to bear a panel that
        // joins meanwhile. Page is not opened by that, so the next press finds nothing to close
        // and gives false.
        _manager.OnPanelWillClose += _ => _manager.GetPanel<Page>(true);
        Assert.True(_manager.OnBackButtonPressed());
        _stage.Step(30);
        Assert.False(_manager.OnBackButtonPressed());

        _manager.Open<Menu>();
        _manager.Open<Page>();
        _stage.Step(30);
        // Menu alone didn't hold touches back in the other test; with Page open as well they are
        // to be skipped.
        Assert.True(_manager.ShouldSkipTouch);
        Assert.True(_manager.OnBackButtonPressed());
        _stage.Step(30);
        Assert.False(_manager.IsAnyOpened || _manager.IsAnyAnimating);
        Assert.Equal(["closed Menu", "closed Menu", "closed Page"], _told.Where(line => line.StartsWith("closed", StringComparison.Ordinal)));
        Assert.Equal(3, moments);
        Assert.Empty(_stage.Failures);
    }

    [Fact]
    public void Its_end_leaves_the_panels_alone()
    {
        var menu = _manager.GetPanel<Menu>(true)!;
        _manager.Destroy();
        _stage.Step();
        // Drops the lines from the making of the panel, so that whatever stands here later was
        // told after the manager's end.
        _told.Clear();
        menu.Open();
        _stage.Resize(500, 900);
        _stage.Step(30);
        Assert.Empty(_told);
        // The panel still opens and follows the new width of the stage without its manager.
        Assert.Equal(500, menu.PixelSize.X);
    }

    private static class Builders
    {
        [Resource("Templates/Interface/Probes/Menu")]
        private static void MakeMenu(SceneObject root) => root.Add<Menu>(panel => panel.Anchor = [AnchorRule.MIN_SIDE, AnchorRule.BOTH_SIDE]);

        [Resource("Templates/Interface/Probes/Page")]
        private static void MakePage(SceneObject root) => root.Add<Page>(panel => panel.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE]);
    }

    private sealed class Menu : Panel;

    private sealed class Page : Panel;

    /// <summary>
    /// Shares the list of the test instead of keeping its own, which puts reports and panel events
    /// into one order.
    /// </summary>
    private sealed class Reports(List<string> told) : IAnalyticsComponent
    {
        public AnalyticsComponentType ComponentType => AnalyticsComponentType.Debug;

        /// <summary>
        /// Needs an "Id" among the parameters; an event without one would throw here.
        /// </summary>
        public void LogEvent(string eventCategory, string? eventAction, IReadOnlyDictionary<string, string?> parameters) =>
            told.Add($"{eventCategory}.{eventAction} {parameters["Id"]}");

        public void LogScreen(string name) => told.Add($"view {name}");
        public void LogError(Exception exception, bool isFatal) { }
        public void LogError(string message, bool isFatal) { }
        public void OnApplicationPause(bool pause) { }
        public void OnApplicationQuit() { }
    }
}
