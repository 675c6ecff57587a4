using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The controls over the running sky.</summary>
public sealed class MainScreenTests : IClassFixture<RunningProgram>, IDisposable
{
    private const int Jupiter = 5;

    private readonly RunningProgram _program;
    private readonly Stage _stage;
    private readonly MainScreenControlsRoot _main;

    public MainScreenTests(RunningProgram program)
    {
        _program = program;
        _stage = program.Begin();
        _main = SceneObject.FindAny<MainScreenControlsRoot>()!;
    }

    private static ISkySettings Settings => ServiceInitializer.Instance<ISkySettings>()!;

    public void Dispose() => _program.End();

    /// <summary>The sky stands later than the interface, and everything has to find it then.</summary>
    [Fact]
    public void The_first_minute_has_its_date_and_its_place()
    {
        Assert.Same(ServiceInitializer.Instance<ISkyCore>()!.TimeProvider, _main.TimeMachine.TimeProvider);
        Assert.True(_main.TimeMachine.upBell.MouseControl, "The bell keeps still");
        Assert.Equal("Chosen point", SceneObject.FindAny<FastSettingsController>()!.placeName!.Text);
    }

    /// <summary>The shipped orbits were measured in November 2026, and it is another time.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_chooses_a_satellite_that_cannot_be_shown_learns_how_old_its_orbit_is(bool wholeGroup)
    {
        _program.Spoil();
        const int SpaceStation = 25544;
        var objects = ServiceInitializer.Instance<IObjects>()!;
        ServiceInitializer.Instance<ISelector>()!.Select(wholeGroup
            ? objects.SkyObjects<SatelliteGroup>(SkyObjectType.SatelliteGroup).Single(group => group.SatelliteIds.Contains(SpaceStation))
            : objects.SkyObject(SkyObjectType.Satellite, SpaceStation));
        _stage.Step(20);
        var notices = new List<InfoNotice>();
        SceneObject.FindAll(notices);
        var message = Assert.Single(notices, static notice => notice.IsShowing).Message;
        Assert.StartsWith("ISS ", message);
        Assert.Contains("Nov 23, 2026", message);
    }

    /// <summary>The clock jumps within a frame, and the Moon has gone two degrees among the stars: whoever looks at it closely would see black sky.</summary>
    [Fact]
    public void The_Moon_stays_in_view_on_the_way_back_to_now()
    {
        _program.Spoil();
        var (moon, clock) = (ServiceInitializer.Instance<IObjects>()!.Moon!, ServiceInitializer.Instance<ISkyCore>()!.TimeProvider);
        ServiceInitializer.Instance<ISelector>()!.Select(moon);
        _stage.Step(200);
        _stage.Click(_main.TimeMachine.ScreenMiddle.X, _main.TimeMachine.ScreenMiddle.Y);
        _stage.Step(30);
        clock.Jd = clock.NowJd + 0.15;
        _stage.Step(30);
        Assert.InRange(FromMiddle(), 0, 0.05);
        _stage.Click(_main.TimeMachine.upReset.ScreenMiddle.X, _main.TimeMachine.upReset.ScreenMiddle.Y);
        _stage.Step(30);
        Assert.True(clock.Now);
        Assert.InRange(FromMiddle(), 0, 0.05);

        double FromMiddle()
        {
            var viewer = (SkyViewer)SkyCoreBase.Viewer!;
            return double.RadiansToDegrees(Vector3D.Angle(viewer.Forward, moon.GetDirection(viewer, clock.Jd, SkyCoreBase.Navigator!)));
        }
    }

    /// <summary>Closed over the keyboard's place in it, the time machine opens again by the next press.</summary>
    [Fact]
    public void What_has_folded_can_be_unfolded_at_once()
    {
        var machine = _main.TimeMachine;
        Press(machine.animator.timeTabContainer.fullViewButton!);
        _stage.Step(30);
        foreach (var (key, isOpen) in new[] { (Key.Tab, true), (Key.Tab, true), (Key.Tab, true), (Key.Escape, false), (Key.Return, true), (Key.Escape, false) })
        {
            _stage.Press(key);
            _stage.Step(40);
            Assert.Equal((key, isOpen), (key, machine.animator.Progress > 0));
        }
    }

    [Fact]
    public void While_the_window_changes_its_shape_nothing_overlaps_or_is_cut()
    {
        _program.Spoil();
        foreach (var open in new Action[] { () => { }, OpenTimeMachine, OpenQuickSettings })
        {
            open();
            for (var i = 0; i <= 13; i++)
            {
                _stage.Resize(1280 - (i * 60), 800 + (i * 7));
                _stage.Step(9);
                Check($"{Screen.Width} x {Screen.Height}");
            }

            _stage.Resize(1280, 800);
            _stage.Step(30);
            Check("back again");
            Assert.All(Shown(), control => Assert.True(control.position.X > 0));
        }

        ServiceInitializer.Instance<IUISettings>()!.FLBPlace.Value = FLBPlace.Left;
        _stage.Step(2);
        Check("on the left");
        Assert.All(Shown(), control => Assert.True(control.position.X < 0));
    }

    /// <summary>A screen covers the controls meanwhile, and the window has its old size again when they come back.</summary>
    [Fact]
    public void Controls_that_change_sides_in_a_narrow_window_stand_there_in_a_wide_one()
    {
        var stage = _program.Begin(draw: true);
        _program.Spoil();
        var (navigation, main) = (ServiceInitializer.Require<NavigationManager>(), SceneObject.FindAny<MainScreenControlsRoot>()!);
        navigation.Open(new CalendarPanelState(NavigationSource.Button));
        stage.Step(120);
        stage.Resize(700, 900);
        stage.Step(30);
        ServiceInitializer.Instance<IUISettings>()!.FLBPlace.Value = FLBPlace.Left;
        stage.Step(30);
        stage.Resize(1280, 800);
        stage.Step(30);
        navigation.Back();
        stage.Step(120);
        Assert.All(new Control[] { main.TimeMachine, main.MainButtonsBar, main.FastSettings }, control => Assert.True(control.position.X < 0));
    }

    /// <summary>The window has as many pixels as before, and its scale is told a moment later.</summary>
    [Fact]
    public void On_a_display_of_another_density_the_controls_keep_their_half()
    {
        _stage.Resize(1280, 800, scale: 2);
        _stage.Step(30);
        Assert.Equal(2, _main.PixelScale);
        Assert.Equal(640, _main.InterfacePart.size.X, 1f);
    }

    [Fact]
    public void Quick_settings_write_at_once_and_follow()
    {
        _program.Spoil();
        OpenQuickSettings();
        var quick = _main.FastSettings.controller;
        Press(quick.nightModeButton!);
        Press(quick.gridVisibilityButton!);
        Press(quick.skyVisibilityButton!);
        Assert.Equal((true, GridVisibility.Azimuth, false, false),
            (Settings.NightMode.Value, Settings.GridVisible.Value, Settings.ConstellationGraphVisible.Value, Settings.ConstellationImageVisible.Value));
        Assert.StartsWith("night", Styles.Instance.CurrentModeTag);

        Settings.SelectedTool.Value = SelectedToolType.Telrad;
        Settings.LimitMagnitude.Value = 8;
        Assert.Equal("telrad", quick.selectedToolButton!.Variants.Single(face => face.SceneObject.Active).SceneObject.Name);
        Assert.Equal(0.5, quick.magnitudeSlider!.Progress, 3);

        // A pull downwards, begun on the closing row.
        var at = Middle(_main.FastSettings.toCompactButton);
        _stage.Drag(at, at - new Vector2(0, 40), 0.2);
        _stage.Step(30);
        Assert.False(_main.FastSettings.IsOpen);
        Assert.Equal(32, _main.FastSettings.DesignSize.Y);
    }

    [Fact]
    public void The_open_quick_settings_fit_their_rows_when_a_curve_goes()
    {
        _program.Spoil();
        var objects = ServiceInitializer.Instance<IObjects>()!;
        ServiceInitializer.Instance<ISelector>()!.Select(objects.SkyObject(SkyObjectType.Planet, Jupiter));
        _stage.Step(60, 10);
        Press(_main.MainButtonsBar.photoButton);
        _stage.Step(30);
        OpenQuickSettings();
        var quick = _main.FastSettings;
        var withCurve = quick.DesignSize.Y;
        Assert.Equal(quick.fullView.DesignSize.Y, withCurve);

        ServiceInitializer.Instance<ISelector>()!.Select(objects.SkyObjects(SkyObjectType.Star).First());
        _stage.Step(60);
        Assert.True(quick.IsOpen && quick.controller.locationPickButton!.SceneObject.Active);
        Assert.Equal(quick.fullView.DesignSize.Y, quick.DesignSize.Y);
        Assert.NotEqual(withCurve, quick.DesignSize.Y);
    }

    /// <summary>The clock keeps to the days in which a chosen satellite can be shown, but only while that is what one looks at.</summary>
    [Fact]
    public void Who_leaves_a_satellite_for_an_event_far_away_comes_to_its_moment()
    {
        const int SpaceStation = 25544;
        _program.Spoil();
        var stage = _program.Begin(new DateTime(2026, 11, 25, 21, 0, 0, DateTimeKind.Utc));
        var (sky, selector) = (ServiceInitializer.Require<ISkyCore>(), ServiceInitializer.Require<ISelector>());
        var objects = ServiceInitializer.Require<IObjects>();
        var (station, now) = (objects.SkyObject(SkyObjectType.Satellite, SpaceStation), sky.SkyParamsProvider().Now);
        var later = new SkyParams(now.Jd + 250, now);
        foreach (var go in (ReadOnlySpan<Action>)[() => selector.Select(objects.Sun, later, now: false), () => selector.Select(new Vector2(5, 5), 0.1f, later)])
        {
            selector.Select(station, now, now: true);
            stage.Step(10);
            Assert.Same(station, selector.Selection!.SelectedObject);
            Assert.False(sky.TimeProvider.InRange(later.Jd));
            go();
            stage.Step(10);
            Assert.Equal(later.Jd, sky.TimeProvider.Jd, 6);
        }

        _program.Spoil();
    }

    /// <summary>A curve stands for many moments: the clock waits where it was, and runs on when the curve has gone.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_curve_holds_the_clock_only_while_it_is_seen(bool escape)
    {
        _program.Spoil();
        var clock = ServiceInitializer.Instance<ISkyCore>()!.TimeProvider;
        var quits = 0;
        ApplicationExtensions.AddCanQuitCheck(Refuse);
        ServiceInitializer.Instance<ISelector>()!.Select(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter));
        _stage.Step(60, 10);
        var start = clock.NowJd;
        DrawCurve();
        Assert.Equal((false, start), (clock.Now, clock.Jd), SameMinute);

        // Another body gets its own curve, at the same moment.
        ServiceInitializer.Instance<ISelector>()!.Select(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter + 1));
        _stage.Step(60, 10);
        Assert.Equal((false, start), (clock.Now, clock.Jd), SameMinute);
        Leave();
        Assert.Equal((true, clock.NowJd), (clock.Now, clock.Jd), SameMinute);

        // Who went elsewhere meanwhile stays there.
        DrawCurve();
        clock.Jd = start + 100;
        Leave();
        Assert.Equal((false, start + 100), (clock.Now, clock.Jd), SameMinute);
        ApplicationExtensions.RemoveCanQuitCheck(Refuse);
        Assert.Equal(0, quits);

        void DrawCurve()
        {
            Press(_main.MainButtonsBar.photoButton);
            _stage.Step(30);
            Assert.Equal(MainButtonsBarState.Share, _main.MainButtonsBar.State);

            // Nobody knows such a curve.
            var notices = new List<InfoNotice>();
            SceneObject.FindAll(notices);
            Assert.Contains(notices, static notice => notice.IsShowing && notice.Message.Contains(": each dot is its place", StringComparison.Ordinal));
        }

        void Leave()
        {
            if (escape)
                _stage.Press(Key.Escape);
            else
                Press(_main.MainButtonsBar.closeShareButton);
            _stage.Step(30);
            Assert.Equal(MainButtonsBarState.ShareAvailable, _main.MainButtonsBar.State);
        }

        bool Refuse()
        {
            quits++;
            return false;
        }

        static bool SameMinute((bool Now, double Jd) a, (bool Now, double Jd) b) => a.Now == b.Now && Math.Abs(a.Jd - b.Jd) < 1 / 1440.0;
    }

    /// <summary>It slides along the edge: it isn't clamped on each axis.</summary>
    [Theory]
    [InlineData(0.6f, 0.8f, 350, 606.7f)]
    [InlineData(0, 1, 180, 670)]
    [InlineData(0, -1, 180, 130)]
    public void The_arrow_keeps_clear_of_the_controls(float x, float y, float left, float bottom)
    {
        var direction = new Vector2(x, y);
        var p = (new Vector2(400, 800) / 2) + (direction * new Vector2(400, 800).Length() / 2) - new Vector2(20);
        p = MainScreenControlsRoot.ClampPointerV(p, direction, true, 10);
        p = MainScreenControlsRoot.ClampPointerV(p, direction, false, 350);
        p = MainScreenControlsRoot.ClampPointerH(p, direction, true, 800 - 80 - 50);
        p = MainScreenControlsRoot.ClampPointerH(p, direction, false, 120 + 10);
        Assert.Equal(left, p.X, 0.1f);
        Assert.Equal(bottom, p.Y, 0.1f);
    }

    [Fact]
    public void An_arrow_to_what_was_left_behind_touches_no_control()
    {
        _program.Spoil();
        var moon = ServiceInitializer.Instance<IObjects>()!.Moon!;
        ServiceInitializer.Instance<ISelector>()!.Select(moon);
        _stage.Step(90);
        foreach (var (width, height) in new[] { (1280, 800), (500, 900) })
        {
            _stage.Resize(width, height);
            _stage.Step(10);
            var seen = 0;
            for (var turn = 0; turn < 20; turn++)
            {
                // Round the sky by hand, in loops.
                var way = turn % 5 == 4 ? new Vector2(0, 200) : new Vector2(200, 0);
                _stage.Pull(new Vector2(100, 400), new Vector2(100, 400) + way, 6, rest: 5);
                _stage.Step(20);
                if (_main.PointerArrow is not { IsVisible: true } arrow)
                    continue;
                seen++;
                foreach (var control in Shown())
                    Assert.False(Overlap(arrow, control),
                        $"{width}, turn {turn}: the arrow at {arrow.position} lies on {control.SceneObject.Name} at {control.position}, {control.size}");
            }

            Assert.True(seen > 5, $"It was seen {seen} times");
        }

        var at = Middle(_main.PointerArrow!);
        Assert.True(_main.PointerArrow!.IsVisible);
        _stage.Click(at.X, at.Y);
        _stage.Step(120);
        Assert.False(_main.PointerArrow.IsVisible);
        Assert.Same(moon, ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject);
    }

    [Fact]
    public void No_name_of_the_sky_stands_under_a_control()
    {
        _program.Spoil();
        _stage.Resize(500, 900);
        var (names, seen) = (new List<SkyObjectCaption>(), 0);
        for (var turn = 0; turn < 10; turn++)
        {
            _stage.Pull(new Vector2(100, 400), new Vector2(250, turn % 2 == 0 ? 450 : 350), 6, rest: 5);
            _stage.Step(90);
            names.Clear();
            SceneObject.FindAll(names);
            foreach (var name in names.Where(name => name.alpha > 0))
            {
                seen++;
                Assert.DoesNotContain(Shown(), control => Overlap(name, control));
            }
        }

        Assert.InRange(seen, 20, 2000);
    }

    /// <summary>It is shown in any case, and below the star it would lie under the bar.</summary>
    [Fact]
    public void The_chosen_name_comes_out_from_under_the_bar()
    {
        _program.Spoil();
        _stage.Resize(500, 900);
        _stage.Step(10);
        var viewer = (SkyViewer)SkyCoreBase.Viewer!;
        var star = ServiceInitializer.Require<IObjects>().SkyObjects<Star>(SkyObjectType.Star).MinBy(static one => one.magnitude)!;
        ServiceInitializer.Require<ISelector>().Select(star);
        var above = _main.MainButtonsBar.position.Y + (_main.MainButtonsBar.size.Y / 2) + 8;
        for (var i = 0; i < 5; i++)
        {
            var off = above - viewer.WorldToScreenCenteredPoint(star.Direction).y;
            viewer.LookAt(i == 0 ? star.Direction : (viewer.Forward - (off / 450 * viewer.Tan * viewer.Up)).normalized);
            _stage.Step(60);
        }

        Assert.Equal(above, viewer.WorldToScreenCenteredPoint(star.Direction).y, 4.0);
        var names = new List<SkyObjectCaption>();
        SceneObject.FindAll(names);
        Assert.DoesNotContain(Shown(), control => Overlap(names.Single(name => name.CaptionedObject == star), control));
    }

    [Fact]
    public void The_arrow_glides_when_the_quick_settings_open()
    {
        _program.Spoil();
        ServiceInitializer.Instance<ISelector>()!.Select(ServiceInitializer.Instance<IObjects>()!.Moon!);
        _stage.Step(90);
        var (whole, longest) = (0f, 0f);
        for (var turn = 0; turn < 20 && whole < 200; turn++)
        {
            // Until it stands in the column that the settings fill.
            _stage.Pull(new Vector2(100, 400), new Vector2(300, 400), 6, rest: 5);
            _stage.Step(20);
            if (_main.PointerArrow is not { IsVisible: true } arrow)
                continue;
            var (first, last) = (arrow.position, arrow.position);
            longest = 0;
            Press(_main.FastSettings.toFullButton);
            for (var frame = 0; frame < 60; frame++)
            {
                longest = Math.Max(longest, Vector2.Distance(last, arrow.position));
                last = arrow.position;
                _stage.Step();
            }

            whole = Vector2.Distance(first, last);
            _main.FastSettings.Compact(false, null);
            _stage.Step(60);
        }

        Assert.InRange(whole, 200, 1500);
        Assert.InRange(longest, 1, 0.2f * whole);
    }

    /// <summary>They move sharp pictures, but leave a blurred one behind the panel: at once, or it blinks.</summary>
    [Fact]
    public void On_slow_machines_the_sky_never_goes_out_behind_a_panel()
    {
        var stage = _program.Begin(draw: true);
        _program.Spoil();
        var (navigation, backdrop) = (ServiceInitializer.Require<NavigationManager>(), SceneObject.FindAny<InterfaceScenarios>()!.Background);
        Device.DynamicQuality = 0;
        navigation.Open(new CalendarPanelState(NavigationSource.Button));
        Assert.True(stage.StepUntil(() => backdrop.SceneObject.Active, 10));
        Assert.NotNull(backdrop.Picture.OptionalTexture);
    }

    private void OpenTimeMachine()
    {
        _main.TimeMachine.animator.ToFullView(false, false);
        _stage.Step(30);
    }

    private void OpenQuickSettings()
    {
        Press(_main.FastSettings.toFullButton);
        _stage.Step(30);
        Assert.True(_main.FastSettings.IsOpen);
    }

    private void Press(Control control)
    {
        var at = Middle(control);
        _stage.Click(at.X, at.Y);
    }

    private static Vector2 Middle(Control control) => control.position + (new Vector2(Screen.Width, Screen.Height) / 2);

    private IEnumerable<Control> Shown() =>
        new Control[] { _main.TimeMachine, _main.MainButtonsBar, _main.FastSettings }.Where(each => each.IsRunning && each.FinalAlpha > 0);

    private void Check(string when)
    {
        var shown = Shown().ToList();
        foreach (var control in shown)
        {
            var (low, high) = (control.position - (control.size / 2), control.position + (control.size / 2));
            var half = new Vector2(Screen.Width, Screen.Height) / 2;
            Assert.True(low.X >= -half.X - 1 && low.Y >= -half.Y - 1 && high.X <= half.X + 1 && high.Y <= half.Y + 1,
                $"{when}: {control.SceneObject.Name} reaches from {low} to {high}");
            Assert.DoesNotContain(shown, other => other != control && Overlap(control, other));
        }
    }

    private static bool Overlap(Control a, Control b)
    {
        var (distance, reach) = (Vector2.Abs(a.position - b.position), (a.size + b.size) / 2);
        return distance.X < reach.X - 1 && distance.Y < reach.Y - 1;
    }
}
