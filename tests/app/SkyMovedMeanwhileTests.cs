/*
 * Checks that cards, lists, selection and view stay right when time, place or direction change
 * while they are open or in the background. Each test begins the shared program at the same fixed
 * moment, so the events and positions it meets are repeatable. The tests work through real clicks:
 * Open and Click start something, Settle waits until navigation is at rest, and GoToSkyAndBack
 * minimizes the top panel, lets the caller act on the sky and brings the panel back. Time moves
 * either by the interface's own controls or by setting WallClock.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What was shown or chosen before the sky went to another moment, place or view.</summary>
public sealed class SkyMovedMeanwhileTests : IClassFixture<RunningProgram>, IDisposable
{
    private readonly RunningProgram _program;
    private readonly Stage _stage;
    private readonly MainScreenControlsRoot _main;

    public SkyMovedMeanwhileTests(RunningProgram program)
    {
        (_program, _stage) = (program, program.Begin(new(2027, 1, 10, 20, 0, 0, DateTimeKind.Utc), draw: true));
        _main = SceneObject.FindAny<MainScreenControlsRoot>()!;
    }

    private static ISkyCore Sky => ServiceInitializer.Require<ISkyCore>();
    private static NavigationManager Navigation => ServiceInitializer.Require<NavigationManager>();
    private static ISelector Selector => ServiceInitializer.Require<ISelector>();
    private static SkyObject Moon => ServiceInitializer.Require<IObjects>().Moon!;

    public void Dispose() => _program.End();

    /// <summary>Its round button would lead back to tomorrow. What an event is about stays at its time.</summary>
    [Fact]
    public void A_card_at_the_edge_follows_the_skys_clock_unless_it_is_an_events()
    {
        var here = Sky.SkyParamsProvider().Now;
        // A Julian date counts days, so + 1 is the same time tomorrow. The false beside it in the
        // card's state marks it as a time other than now.
        var tomorrow = new SkyParams(here.Jd + 1, here);
        Open(new ObjectInfoCardState(Moon, (tomorrow, false), NavigationSource.Item));
        GoToSkyAndBack(() => { });
        Assert.Equal(tomorrow.Jd, ((IViewState)Navigation.OpenedStack[^1]).CurrentJd);
        // The sky is reset to the present while the card is minimized, and the card has to take
        // that over when it returns.
        GoToSkyAndBack(() => Click(_main.TimeMachine.UpReset));
        Assert.True(((IViewState)Navigation.OpenedStack[^1]).IsNow);
        // The round button takes the sky to the card's time. Had the card kept tomorrow, the sky
        // would no longer be at now.
        Click(_main.FloatingButton);
        Settle();
        Assert.True(Sky.TimeProvider.Now);
        Navigation.BackToMainScreen();
        Settle();

        var fullMoon = ServiceInitializer.Require<ICalendarDataProvider>().GetEvents()
            .First(e => e.Type == CalendarEventType.FullMoon && e.StartDate > here.Jd);
        Open(new EventInfoCardState(fullMoon, NavigationSource.Item));
        var its = ((IViewState)Navigation.OpenedStack[^1]).CurrentJd;
        GoToSkyAndBack(() => Click(_main.TimeMachine.UpReset));
        Assert.Equal(its, ((IViewState)Navigation.OpenedStack[^1]).CurrentJd);
    }

    /// <summary>The Southern Cross never sets in Sydney and Melbourne, and never rises in Madrid.</summary>
    [Fact]
    public void What_a_new_place_never_sees_is_let_go()
    {
        var before = Sky.LocationProvider.CurrentLocation;
        // Whether something can rise follows from latitude. At -33.87 whatever lies south of
        // declination -(90 - 33.87) = -56.13 never sets, and at -37.81 the limit is -52.19, so the
        // Cross, near -60, stays up in both places. At 40.42 whatever lies south of -49.58 never
        // rises.
        Sky.LocationProvider.CurrentLocation = new(-33.87, 151.21, 50, "Australia/Sydney", Location.Type.User);
        var cross = ServiceInitializer.Require<IObjects>().SkyObjects(SkyObjectType.Constellation).First(static one => one.Name == "Cru");
        Selector.Select(cross);
        _stage.Step(90);
        Sky.LocationProvider.CurrentLocation = new(-37.81, 144.96, 50, "Australia/Melbourne", Location.Type.User);
        _stage.Step(30);
        Assert.Same(cross, Selector.Selection!.SelectedObject);
        Sky.LocationProvider.CurrentLocation = new(40.42, -3.7, 650, "Europe/Madrid", Location.Type.User);
        _stage.Step(30);
        Assert.Null(Selector.Selection.SelectedObject);
        // Letting go of the selection isn't enough: the view must also end up above the horizon of
        // the new place, not turned to the ground where the Cross is.
        Assert.InRange(SkyUtils.Altitude(SkyCoreBase.Viewer!.Forward, Sky.Navigator.Up(Sky.TimeProvider.Jd)), 5, 80);
        // The program is shared with the other tests of the class, so the place is put back.
        Sky.LocationProvider.CurrentLocation = before;
    }

    /// <summary>A planet fills the eyepiece, and some minutes later it still does.</summary>
    [Fact]
    public void A_side_of_the_sky_is_chosen_in_a_wide_view_and_the_eyepiece_comes_back()
    {
        var (viewer, planet) = ((SkyViewer)SkyCoreBase.Viewer!, ServiceInitializer.Require<IObjects>().SkyObject(SkyObjectType.Planet, 6)!);
        Selector.Select(planet);
        _stage.Step(90);
        viewer.UniversalFieldOfView = 0.05f;
        _stage.Step(30);
        // Taken before the panel opens, because picking a direction later turns and widens the
        // view.
        var (before, field) = (Place(), viewer.UniversalFieldOfView);
        Click(_main.MainButtonsBar.VisibleTonightButton);
        Settle();
        var panel = (VisibleTonightView)Navigation.TopPanel!;
        Click(panel.SettingsControl.DateBar.OpenGridDots!);
        _stage.Step(30);
        Click(panel.SettingsControl.Settings.DirectionPick);
        Settle();
        Assert.InRange(SkyUtils.Altitude(viewer.Forward, Sky.Navigator.Up(Sky.TimeProvider.Jd)), 0, 30);
        // In five minutes the sky turns by up to 5 x 0.25 = 1.25 degrees, 25 times the field of
        // 0.05. A return to the old direction could miss the planet, so the view has to follow it.
        WallClock.Utc += TimeSpan.FromMinutes(5);
        _stage.Step(2);
        Click(SceneObject.FindAny<VisibleTonightDirection>()!.ButtonOk);
        Settle();
        Assert.InRange(((VisibleTonightView)Navigation.TopPanel!).VisibleTonightController.State!.VisibleTonightParams!.DirectionVecTolerance.X, 40, 50);
        Navigation.BackToMainScreen();
        Settle();
        Assert.Same(planet, Selector.Selection!.SelectedObject);
        Assert.Equal(field, viewer.UniversalFieldOfView, 0.001f);
        Assert.InRange(Vector2.Distance(before, Place()), 0, 5);

        // The position is worked out anew at each call, from the planet's direction at the sky's
        // current time. The pattern matches whatever comes and only gives the point a name, so
        // that both coordinates can be cast.
        Vector2 Place() => viewer.WorldToScreenCenteredPoint(planet.GetDirection(viewer.Position, Sky.TimeProvider.Jd, Sky.Navigator)) is var at
            ? new((float)at.X, (float)at.Y) : default;
    }

    /// <summary>The list that was opened in the present goes on with it, and the rows that somebody reads stay where they are.</summary>
    [Fact]
    public void An_event_that_is_over_leaves_the_list_of_all()
    {
        var here = Sky.SkyParamsProvider().Now;
        Open(new ConnectedEventsViewState(new ObjectInfoProvider(Moon), (here, true), NavigationSource.Button));
        var list = ((ConnectedEventsView)Navigation.TopPanel!).EventList;
        var first = Rows()[0].Text;
        list.ScrollToItem(0, 5, animated: false);
        _stage.Step(5);
        // A row is kept as text and height together, so the search for it below fails if it has
        // moved, even when its text is still on the screen.
        var (read, count) = (Rows()[3], list.ItemCount(0));
        WallClock.Utc += TimeSpan.FromDays(6);
        _stage.Step(30);
        // At least one event must be over after six days, and at least one must be left.
        Assert.InRange(list.ItemCount(0), 1, count - 1);
        Assert.Contains(read, Rows());
        list.ScrollToItem(0, 0, animated: false);
        _stage.Step(5);
        Assert.NotEqual(first, Rows()[0].Text);
        _program.Spoil();

        // Sorting by key makes the indexes used above follow the order of the list, whatever order
        // VisibleItems yields.
        List<(string Text, int Height)> Rows() => [.. list.VisibleItems.OrderBy(static row => row.Key).Select(static row => row.Value).OfType<EventCell>()
            .Select(static row => (row.TextsControl!.NameText.Text + " " + row.TextsControl.DatePhraseText.Text, (int)row.ScreenMiddle.Y))];
    }

    /// <summary>By the round button, and back by a click on the strip.</summary>
    private void GoToSkyAndBack(Action there)
    {
        // Needs an open panel on top that can be minimized. The assertions on both sides catch a
        // click that went astray here, before the caller draws conclusions from the wrong screen.
        Click(_main.FloatingButton);
        Settle();
        Assert.True(Navigation.TopPanel!.IsMinimized);
        there();
        _stage.Step(10);
        _stage.Click(960, 50);
        Settle();
        Assert.False(Navigation.TopPanel.IsMinimized);
    }

    private void Open(IPanelState state)
    {
        Navigation.Open(state);
        Settle();
    }

    private void Click(Control control)
    {
        // The middle is read at the moment of the click, so the control must already stand where
        // it will stay; callers settle or step first.
        _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
        _stage.Step();
    }

    private void Settle()
    {
        // The first steps give a click time to start its transit, or the wait could end before
        // anything began. A VisibleTonightView counts as settled only when its TickDisk has
        // stopped too.
        _stage.Step(10);
        Assert.True(_stage.StepUntil(
            static () => !Navigation.IsTransitInProgress && Navigation.TopPanel is not VisibleTonightView { TickDisk.IsRunning: true }, 20));
        _stage.Step(20);
    }
}
