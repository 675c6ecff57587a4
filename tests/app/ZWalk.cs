/*
 * Walks through screens of the running program and writes pictures of them, which it compares with
 * nothing. What it asserts is that the program starts and that changes of screen come to an end.
 * The constructor sets the clock, loads the program and puts the place at Greenwich; Look and
 * Cells then each take their own way.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;
namespace Ostrel.Tests;
public sealed class ZWalk : IDisposable
{
    private readonly Stage _stage = new() { SkipsPictures = true };
    private readonly NavigationManager _navigation;
    public ZWalk()
    {
        // Set before loading, so that the program starts at this hour.
        WallClock.Utc = new DateTime(2026, 11, 26, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation = new(51.48, 0, 50, "Europe/London", Location.Type.User);
        _navigation = ServiceInitializer.Require<NavigationManager>();
    }
    public void Dispose() => _stage.Dispose();
    [Fact]
    public void Look()
    {
        // Each round opens a card, shares the topmost screen of the stack, leaves with Escape and
        // goes home, so that the next begins from the main screen.
        var objects = ServiceInitializer.Require<IObjects>();
        Open(new ObjectInfoCardState(objects.Earth!, NavigationSource.Item) { TabName = "2" });
        Save("earth-2");
        ServiceInitializer.Require<ScreenSharing>().Share(_navigation.OpenedStack[^1]);
        _stage.Step(120); Save("earth-share"); _stage.Press(Key.Escape); _stage.Step(60);
        Home();
        // First throws if no event in the range concerns the Earth alone.
        var e = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents(2461370, 300, true).First(e => e.ConcernsOnlyEarth());
        Open(new EventInfoCardState(e, NavigationSource.Item) { TabName = "0" });
        ServiceInitializer.Require<ScreenSharing>().Share(_navigation.OpenedStack[^1]);
        _stage.Step(120); Save("perihelion-share"); _stage.Press(Key.Escape); _stage.Step(60);
        Home();
    }
    [Fact]
    public void Cells()
    {
        Dispose2();
    }
    /// <summary>
    /// Disposes of nothing: it loads the scene of event cells and steps through it, with a picture
    /// before each of 36 clicks.
    /// </summary>
    private void Dispose2()
    {
        Scenes.Load("EventCell");
        _stage.Step(30);
        for (var i = 0; i < 36; i++)
        {
            Save("cell-" + i);
            // Clicks the first button found and leaves the loop. The list is made anew each time,
            // since a click may change what is active.
            foreach (var b in All()) { b.OnButtonClick!(b); break; }
            _stage.Step(5);
        }
    }
    /// <summary>
    /// Buttons that are active, have a handler and lie under a path containing "test" in any case.
    /// </summary>
    private static List<Button> All()
    {
        var all = new List<ButtonDisabled>();
        SceneObject.FindAll(all);
        return [.. all.Where(b => b.SceneObject.ActiveInHierarchy && b.OnButtonClick != null && b.SceneObject.Path.Contains("TEST", StringComparison.OrdinalIgnoreCase))];
    }
    private void Open(IPanelState s) { _navigation.Open(s); Settle(); _stage.Step(40); }
    private void Home() { _navigation.BackToMainScreen(); Settle(); }
    /// <summary>
    /// Three frames let a transition begin; without them the wait could end before it has started.
    /// </summary>
    private void Settle() { _stage.Step(3); Assert.True(_stage.StepUntil(() => !_navigation.IsTransitInProgress, 7)); _stage.Step(10); }
    /// <summary>
    /// The folder has to exist, as WriteAllBytes doesn't create it.
    /// </summary>
    private void Save(string name) { using var p = _stage.Picture(); File.WriteAllBytes("/tmp/keep/pics/" + name + ".png", p.Encode(PictureFormat.Png)); }
}
