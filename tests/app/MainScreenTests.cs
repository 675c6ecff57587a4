/*
 * Works the main screen by clicks, keys and drags, and compares what follows with the services
 * behind it: clock, selection, settings and notices. The program is shared by the tests of the
 * class through the fixture, while the base constructor begins a stage before each test body runs.
 * A test usually acts, steps the stage so that animations and notices can catch up, and only then
 * reads the result. Services are looked up by interface and controls by type, so both have to
 * exist in the running program before a test touches them.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The controls and what they do.</summary>
public sealed class MainScreenTests(RunningProgram program) : MainScreenTest(program)
{
    /// <summary>
    /// Looked up at each use, so a test reads the instance that is registered at that moment and
    /// not one kept from an earlier run.
    /// </summary>
    private static ISkySettings Settings => ServiceInitializer.Instance<ISkySettings>()!;

    /// <summary>The sky stands later than the interface, and everything has to find it then.</summary>
    [Fact]
    public void The_first_minute_has_its_date_and_its_place()
    {
        Assert.Same(ServiceInitializer.Instance<ISkyCore>()!.TimeProvider, Main.TimeMachine.TimeProvider);
        Assert.True(Main.TimeMachine.UpBell.MouseControl, "The bell keeps still");
        Assert.Equal("Chosen point", SceneObject.FindAny<FastSettingsController>()!.PlaceName!.Text);
    }

    /// <summary>The shipped orbits were measured in November 2026, and it is another time.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_chooses_a_satellite_that_cannot_be_shown_learns_how_old_its_orbit_is(bool wholeGroup)
    {
        Program.Spoil();
        const int SpaceStation = 25544;
        var objects = ServiceInitializer.Instance<IObjects>()!;
        // The station alone or the group that contains it: both have to lead to the same message,
        // which begins with the station's name. Single throws if no group, or more than one, holds
        // the number.
        ServiceInitializer.Instance<ISelector>()!.Select(wholeGroup
            ? objects.SkyObjects<SatelliteGroup>(SkyObjectType.SatelliteGroup).Single(group => group.SatelliteIds.Contains(SpaceStation))
            : objects.SkyObject(SkyObjectType.Satellite, SpaceStation));
        Stage.Step(20);
        var notices = new List<InfoNotice>();
        SceneObject.FindAll(notices);
        // Assert.Single hands back the one match, so this fails as well when nothing is showing or
        // when two notices show at once.
        var message = Assert.Single(notices, static notice => notice.IsShowing).Message;
        Assert.StartsWith("ISS ", message);
        Assert.Contains("Nov 23, 2026", message);
    }

    /// <summary>The clock jumps within a frame, and the Moon has gone two degrees among the stars: whoever looks at it closely would see black sky.</summary>
    [Fact]
    public void The_Moon_stays_in_view_on_the_way_back_to_now()
    {
        Program.Spoil();
        var (moon, clock) = (ServiceInitializer.Instance<IObjects>()!.Moon!, ServiceInitializer.Instance<ISkyCore>()!.TimeProvider);
        ServiceInitializer.Instance<ISelector>()!.Select(moon);
        Stage.Step(200);
        Stage.Click(Main.TimeMachine.ScreenMiddle.X, Main.TimeMachine.ScreenMiddle.Y);
        Stage.Step(30);
        // 0.15 days are 3.6 hours. The Moon moves about 13 degrees a day among the stars, so this
        // makes the 2 degrees that the view has to catch up with.
        clock.Jd = clock.NowJd + 0.15;
        Stage.Step(30);
        // The limit is in degrees. A view left behind by the jump would be off by about 2, forty
        // times as much.
        Assert.InRange(FromMiddle(), 0, 0.05);
        Stage.Click(Main.TimeMachine.UpReset.ScreenMiddle.X, Main.TimeMachine.UpReset.ScreenMiddle.Y);
        Stage.Step(30);
        Assert.True(clock.Now);
        Assert.InRange(FromMiddle(), 0, 0.05);

        // Degrees between the direction of view and the Moon. The Moon's direction is computed for
        // the clock's moment at the time of the call, so the same function serves before and after
        // the reset.
        double FromMiddle()
        {
            var viewer = (SkyViewer)SkyCoreBase.Viewer!;
            return double.RadiansToDegrees(Vector3D.Angle(viewer.Forward, moon.GetDirection(viewer, clock.Jd, SkyCoreBase.Navigator!)));
        }
    }

    [Fact]
    public void Whoever_has_opened_the_quick_settings_with_the_mouse_goes_on_in_them_by_keyboard()
    {
        Program.Spoil();
        OpenQuickSettings();
        Stage.Press(Key.Tab);
        var reached = SceneObject.FindAny<BaseInterface>()!.KeyboardControl;
        // The keyboard may be at a control deep inside the panel, so this climbs through the
        // parents. It ends at the panel, or at null if the keyboard is elsewhere or nowhere, and
        // null fails the test.
        while (reached != null && reached != Main.FastSettings)
            reached = reached.Parent;
        Assert.NotNull(reached);
    }

    /// <summary>Arrow keys have moved the time meanwhile.</summary>
    [Fact]
    public void After_the_time_machine_the_keyboard_is_at_the_date_again()
    {
        Program.Spoil();
        var (root, date) = (SceneObject.FindAny<BaseInterface>()!, Main.TimeMachine.TimeTabContainer.FullViewButton!);
        root.LeadKeyboardTo(date);
        // Null is expected while the time machine is open: the root then names no control, and
        // only Escape brings the date back. The last pair gives the array its type, since a bare
        // null has none.
        foreach (var (key, expected) in new[] { (Key.Return, null), (Key.Right, null), (Key.Escape, date) })
        {
            Stage.Press(key);
            Stage.Step(30);
            Assert.Same(expected, root.KeyboardControl);
        }
    }

    /// <summary>Closed over the keyboard's place in it, the time machine opens again by the next press.</summary>
    [Fact]
    public void What_has_folded_can_be_unfolded_at_once()
    {
        var machine = Main.TimeMachine;
        Press(machine.Animator.TimeTabContainer.FullViewButton!);
        Stage.Step(30);
        // Three tabs move the keyboard about in the open machine, so that Escape closes it over
        // that place. Return must then open it with a single press, and the last Escape shows that
        // it can be closed again.
        foreach (var (key, isOpen) in new[] { (Key.Tab, true), (Key.Tab, true), (Key.Tab, true), (Key.Escape, false), (Key.Return, true), (Key.Escape, false) })
        {
            Stage.Press(key);
            Stage.Step(40);
            // The key stands on both sides only so that a failure names the step. Progress above 0
            // counts as open, so a machine that is still folding after 40 frames fails too.
            Assert.Equal((key, isOpen), (key, machine.Animator.Progress > 0));
        }
    }

    [Fact]
    public void Quick_settings_write_at_once_and_follow()
    {
        Program.Spoil();
        OpenQuickSettings();
        var quick = Main.FastSettings.Controller;
        Press(quick.NightModeButton!);
        Press(quick.GridVisibilityButton!);
        Press(quick.SkyVisibilityButton!);
        // One press each: the sky button has to switch off both the graphs and the images of the
        // constellations. The test steps no frames of its own before reading, because the settings
        // are to be written by the press itself.
        Assert.Equal((true, GridVisibility.Azimuth, false, false),
            (Settings.NightMode.Value, Settings.GridVisible.Value, Settings.ConstellationGraphVisible.Value, Settings.ConstellationImageVisible.Value));
        Assert.StartsWith("night", Styles.Instance.CurrentModeTag);

        // Now the other way round: the settings are changed directly, and the buttons and the
        // slider have to follow.
        Settings.SelectedTool.Value = SelectedToolType.Telrad;
        Settings.LimitMagnitude.Value = 8;
        Assert.Equal("telrad", quick.SelectedToolButton!.Variants.Single(face => face.SceneObject.Active).SceneObject.Name);
        // This agrees with evenly spaced marks at 0, 6, 10 and 15, as in the sky menu: 8 is
        // halfway between the second and the third, (1 + 0.5) / 3 = 0.5.
        Assert.Equal(0.5, quick.MagnitudeSlider!.Progress, 3);

        // A pull downwards, begun on the closing row.
        var at = Middle(Main.FastSettings.ToCompactButton);
        // Heights grow upwards here, so taking 40 away pulls down.
        Stage.Drag(at, at - new Vector2(0, 40), 0.2);
        Stage.Step(30);
        Assert.False(Main.FastSettings.IsOpen);
        Assert.Equal(32, Main.FastSettings.DesignSize.Y);
    }

    /// <summary>The clock keeps to the days in which a chosen satellite can be shown, but only while that is what one looks at.</summary>
    [Fact]
    public void Who_leaves_a_satellite_for_an_event_far_away_comes_to_its_moment()
    {
        const int SpaceStation = 25544;
        Program.Spoil();
        // Two days from the orbit date that the satellite notice names, so the station can be
        // shown. From here on the local stage is used, not the one from the constructor.
        var stage = Program.Begin(new DateTime(2026, 11, 25, 21, 0, 0, DateTimeKind.Utc));
        var (sky, selector) = (ServiceInitializer.Require<ISkyCore>(), ServiceInitializer.Require<ISelector>());
        var objects = ServiceInitializer.Require<IObjects>();
        var (station, now) = (objects.SkyObject(SkyObjectType.Satellite, SpaceStation), sky.SkyParamsProvider().Now);
        var later = new SkyParams(now.Jd + 250, now);
        // Two ways to leave: for another body, and for a mere point of the sky. Each turn chooses
        // the station anew first, so the second way also starts under the satellite's limits. The
        // cast gives the lambdas their type.
        foreach (var go in (ReadOnlySpan<Action>)[() => selector.Select(objects.Sun, later, now: false), () => selector.Select(new Vector2(5, 5), 0.1f, later)])
        {
            selector.Select(station, now, now: true);
            stage.Step(10);
            Assert.Same(station, selector.Selection!.SelectedObject);
            // Without this the test would prove nothing: the moment 250 days on has to be out of
            // range as long as the station is chosen.
            Assert.False(sky.TimeProvider.InRange(later.Jd));
            go();
            stage.Step(10);
            // Six decimals of a day are about a tenth of a second.
            Assert.Equal(later.Jd, sky.TimeProvider.Jd, 6);
        }

        Program.Spoil();
    }

    /// <summary>A curve stands for many moments: the clock waits where it was, and runs on when the curve has gone.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_curve_holds_the_clock_only_while_it_is_seen(bool escape)
    {
        Program.Spoil();
        var clock = ServiceInitializer.Instance<ISkyCore>()!.TimeProvider;
        // Refuse counts how often the program is asked whether it may quit. It has to stay at 0:
        // Escape is spent on closing the curve and must not go on to the application.
        var quits = 0;
        ApplicationExtensions.AddCanQuitCheck(Refuse);
        ServiceInitializer.Instance<ISelector>()!.Select(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter));
        Stage.Step(60, 10);
        // Taken before the curve is drawn, as the moment at which the clock has to wait.
        var start = clock.NowJd;
        DrawCurve();
        Assert.Equal((false, start), (clock.Now, clock.Jd), SameMinute);

        // Another body gets its own curve, at the same moment.
        ServiceInitializer.Instance<ISelector>()!.Select(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter + 1));
        Stage.Step(60, 10);
        Assert.Equal((false, start), (clock.Now, clock.Jd), SameMinute);
        Leave();
        Assert.Equal((true, clock.NowJd), (clock.Now, clock.Jd), SameMinute);

        // Whoever went elsewhere meanwhile stays there.
        DrawCurve();
        // The clock returns to now only if nobody has moved it during the curve. Here it was moved
        // by 100 days, so closing has to leave it there.
        clock.Jd = start + 100;
        Leave();
        Assert.Equal((false, start + 100), (clock.Now, clock.Jd), SameMinute);
        ApplicationExtensions.RemoveCanQuitCheck(Refuse);
        Assert.Equal(0, quits);

        void DrawCurve()
        {
            Press(Main.MainButtonsBar.PhotoButton);
            Stage.Step(30);
            Assert.Equal(MainButtonsBarState.Share, Main.MainButtonsBar.State);

            // Nobody knows such a curve.
            var notices = new List<InfoNotice>();
            SceneObject.FindAll(notices);
            Assert.Contains(notices, static notice => notice.IsShowing && notice.Message.Contains(": each dot is its place", StringComparison.Ordinal));
        }

        // Escape and the closing button have to end in the same state, in which a curve can be
        // drawn again.
        void Leave()
        {
            if (escape)
                Stage.Press(Key.Escape);
            else
                Press(Main.MainButtonsBar.CloseShareButton);
            Stage.Step(30);
            Assert.Equal(MainButtonsBarState.ShareAvailable, Main.MainButtonsBar.State);
        }

        bool Refuse()
        {
            quits++;
            return false;
        }

        // Whether the clock runs with the present must agree exactly, while the moments may differ
        // by less than 1 / 1440 of a day, one minute, because time goes on between the two
        // readings.
        static bool SameMinute((bool Now, double Jd) a, (bool Now, double Jd) b) => a.Now == b.Now && Math.Abs(a.Jd - b.Jd) < 1 / 1440.0;
    }

    /// <summary>And a scale that was flicked doesn't take the body away from it.</summary>
    [Fact]
    public void What_is_told_of_a_curve_comes_once()
    {
        Program.Spoil();
        var (clock, machine) = (ServiceInitializer.Instance<ISkyCore>()!.TimeProvider, Main.TimeMachine);
        ServiceInitializer.Instance<ISelector>()!.Select(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter));
        machine.Animator.ToFullView(false, false);
        Stage.Step(60, 10);
        var scale = machine.TimeSpinner.ScreenMiddle;
        // A flick of 300 to the left in a very short time, so that the scale is still turning when
        // the curve is asked for. The check of JdSpeed below makes sure of that.
        Stage.Drag(scale + new Vector2(150, 0), scale - new Vector2(150, 0), 0.1);
        Stage.Step(2);
        Assert.NotEqual(0, machine.JdSpeed);
        Press(Main.MainButtonsBar.PhotoButton);
        var drawn = clock.Jd;
        Stage.Step(30);
        // Compared exactly: if the flick still turned the scale, the moment would have moved
        // during these 30 frames.
        Assert.Equal(drawn, clock.Jd);
        Assert.True(IsTold());
        Assert.True(Stage.StepUntil(() => !IsTold(), 30));
        // Once the notice has gone by itself, neither a jump of 40 days nor the way back may bring
        // it up again.
        foreach (var jd in new[] { drawn + 40, drawn })
        {
            clock.Jd = jd;
            Stage.Step(60);
            Assert.False(IsTold());
        }

        static bool IsTold()
        {
            var notices = new List<InfoNotice>();
            SceneObject.FindAll(notices);
            return notices.Exists(static notice => notice.IsShowing && notice.Message.Contains(": each dot is its place", StringComparison.Ordinal));
        }
    }

    /// <summary>They move sharp pictures, but leave a blurred one behind the panel: at once, or it blinks.</summary>
    [Fact]
    public void On_slow_machines_the_sky_never_goes_out_behind_a_panel()
    {
        // Drawing is switched on here, because the check at the end needs a real texture.
        var stage = Program.Begin(draw: true);
        Program.Spoil();
        var (navigation, backdrop) = (ServiceInitializer.Require<NavigationManager>(), SceneObject.FindAny<InterfaceScenarios>()!.Background);
        Device.DynamicQuality = 0;
        navigation.Open(new CalendarPanelState(NavigationSource.Button));
        // Stops as soon as the backdrop is seen to be active, and the picture is checked without
        // another step: one that came a frame later would be the blink.
        Assert.True(stage.StepUntil(() => backdrop.SceneObject.Active, 10));
        Assert.NotNull(backdrop.Picture.OptionalTexture);
    }
}
