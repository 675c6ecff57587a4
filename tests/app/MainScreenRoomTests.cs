using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The controls have room in every window, and so has what stands in the sky.</summary>
public sealed class MainScreenRoomTests(RunningProgram program) : MainScreenTest(program)
{
    [Fact]
    public void While_the_window_changes_its_shape_nothing_overlaps_or_is_cut()
    {
        Program.Spoil();
        foreach (var open in new Action[] { () => { }, OpenTimeMachine, OpenQuickSettings })
        {
            open();
            for (var i = 0; i <= 13; i++)
            {
                Stage.Resize(1280 - (i * 60), 800 + (i * 7));
                Stage.Step(9);
                Check($"{Screen.Width} x {Screen.Height}");
            }

            Stage.Resize(1280, 800);
            Stage.Step(30);
            Check("back again");
            Assert.All(Shown(), control => Assert.True(control.PixelPosition.X > 0));
        }

        ServiceInitializer.Instance<IUISettings>()!.FLBPlace.Value = FLBPlace.Left;
        Stage.Step(2);
        Check("on the left");
        Assert.All(Shown(), control => Assert.True(control.PixelPosition.X < 0));
    }

    /// <summary>Its half has too little for a date with the half of the day.</summary>
    [Fact]
    public void In_a_low_and_narrow_window_the_date_has_the_room_of_the_other_bars()
    {
        Program.Spoil();
        Stage.Resize(500, 480);
        Stage.Step(30);
        Assert.Equal(Main.MainButtonsBar.PixelSize.X, Main.TimeMachine.PixelSize.X);
    }

    /// <summary>A screen covers the controls meanwhile, and the window has its old size again when they come back.</summary>
    [Fact]
    public void Controls_that_change_sides_in_a_narrow_window_stand_there_in_a_wide_one()
    {
        var stage = Program.Begin(draw: true);
        Program.Spoil();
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
        Assert.All(new Control[] { main.TimeMachine, main.MainButtonsBar, main.FastSettings }, control => Assert.True(control.PixelPosition.X < 0));
    }

    /// <summary>The window has as many pixels as before, and its scale is told a moment later.</summary>
    [Fact]
    public void On_a_display_of_another_density_the_controls_keep_their_half()
    {
        Stage.Resize(1280, 800, scale: 2);
        Stage.Step(30);
        Assert.Equal(2, Main.PixelScale);
        Assert.Equal(640, Main.InterfacePart.PixelSize.X, 1f);
    }

    [Fact]
    public void The_open_quick_settings_fit_their_rows_when_a_curve_goes()
    {
        Program.Spoil();
        var objects = ServiceInitializer.Instance<IObjects>()!;
        ServiceInitializer.Instance<ISelector>()!.Select(objects.SkyObject(SkyObjectType.Planet, Jupiter));
        Stage.Step(60, 10);
        Press(Main.MainButtonsBar.PhotoButton);
        Stage.Step(30);
        OpenQuickSettings();
        var quick = Main.FastSettings;
        var withCurve = quick.DesignSize.Y;
        Assert.Equal(quick.FullView.DesignSize.Y, withCurve);

        ServiceInitializer.Instance<ISelector>()!.Select(objects.SkyObjects(SkyObjectType.Star).First());
        Stage.Step(60);
        Assert.True(quick.IsOpen && quick.Controller.LocationPickButton!.SceneObject.Active);
        Assert.Equal(quick.FullView.DesignSize.Y, quick.DesignSize.Y);
        Assert.NotEqual(withCurve, quick.DesignSize.Y);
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
        Program.Spoil();
        var moon = ServiceInitializer.Instance<IObjects>()!.Moon!;
        ServiceInitializer.Instance<ISelector>()!.Select(moon);
        Stage.Step(90);
        foreach (var (width, height) in new[] { (1280, 800), (500, 900) })
        {
            Stage.Resize(width, height);
            Stage.Step(10);
            var seen = 0;
            for (var turn = 0; turn < 20; turn++)
            {
                // Round the sky by hand, in loops.
                var way = turn % 5 == 4 ? new Vector2(0, 200) : new Vector2(200, 0);
                Stage.Pull(new Vector2(100, 400), new Vector2(100, 400) + way, 6, rest: 5);
                Stage.Step(20);
                if (Main.PointerArrow is not { IsVisible: true } arrow)
                    continue;
                seen++;
                foreach (var control in Shown())
                    Assert.False(Overlap(arrow, control),
                        $"{width}, turn {turn}: the arrow at {arrow.PixelPosition} lies on {control.SceneObject.Name} at {control.PixelPosition}, {control.PixelSize}");
            }

            Assert.True(seen > 5, $"It was seen {seen} times");
        }

        var at = Middle(Main.PointerArrow!);
        Assert.True(Main.PointerArrow!.IsVisible);
        Stage.Click(at.X, at.Y);
        Stage.Step(120);
        Assert.False(Main.PointerArrow.IsVisible);
        Assert.Same(moon, ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject);
    }

    [Fact]
    public void No_name_of_the_sky_stands_under_a_control()
    {
        Program.Spoil();
        Stage.Resize(500, 900);
        var (names, seen) = (new List<SkyObjectCaption>(), 0);
        for (var turn = 0; turn < 10; turn++)
        {
            Stage.Pull(new Vector2(100, 400), new Vector2(250, turn % 2 == 0 ? 450 : 350), 6, rest: 5);
            Stage.Step(90);
            names.Clear();
            SceneObject.FindAll(names);
            foreach (var name in names.Where(name => name.Alpha > 0))
            {
                seen++;
                Assert.DoesNotContain(Shown(), control => Overlap(name, control));
            }
        }

        Assert.InRange(seen, 20, 2000);
    }

    /// <summary>Below the star it would lie under the bar. The chosen one is shown in any case.</summary>
    [Theory]
    [InlineData(500, 900, true)]
    [InlineData(1280, 800, false)]
    public void A_name_comes_out_from_under_the_bar(int width, int height, bool isChosen)
    {
        const int Regulus = 49669;
        var stage = Program.Begin(new DateTime(2027, 2, 14, 20, 0, 0, DateTimeKind.Utc));
        Program.Spoil();
        stage.Resize(width, height);
        stage.Step(10);
        var (viewer, main) = ((SkyViewer)SkyCoreBase.Viewer!, SceneObject.FindAny<MainScreenControlsRoot>()!);
        var star = ServiceInitializer.Require<IObjects>().SkyObject(SkyObjectType.Star, Regulus)!;
        ServiceInitializer.Require<ISelector>().Select(isChosen ? star : null);
        var above = new Vector2(main.MainButtonsBar.PixelPosition.X, main.MainButtonsBar.PixelPosition.Y + (main.MainButtonsBar.PixelSize.Y / 2) + 8);
        for (var i = 0; i < 8; i++)
        {
            viewer.UniversalFieldOfView = 40;
            var off = above - (Vector2)viewer.WorldToScreenCenteredPoint(star.Direction);
            viewer.LookAt(i == 0 ? star.Direction
                : (viewer.Forward - (viewer.Tan / (height / 2) * ((off.Y * viewer.Up) + (off.X * Vector3D.Cross(viewer.Up, viewer.Forward))))).Normalized);
            stage.Step(60);
        }

        Assert.InRange(Vector2.Distance(above, (Vector2)viewer.WorldToScreenCenteredPoint(star.Direction)), 0, 4);
        var names = new List<SkyObjectCaption>();
        SceneObject.FindAll(names);
        var its = names.Single(name => name.CaptionedObject == star);
        Assert.Equal(1, its.BaseAlpha);
        foreach (var control in new Control[] { main.TimeMachine, main.MainButtonsBar, main.FastSettings })
            Assert.False(Overlap(its, control), control.SceneObject.Name);
    }

    [Fact]
    public void The_arrow_glides_when_the_quick_settings_open()
    {
        Program.Spoil();
        ServiceInitializer.Instance<ISelector>()!.Select(ServiceInitializer.Instance<IObjects>()!.Moon!);
        Stage.Step(90);
        var (whole, longest) = (0f, 0f);
        for (var turn = 0; turn < 20 && whole < 200; turn++)
        {
            // Until it stands in the column that the settings fill.
            Stage.Pull(new Vector2(100, 400), new Vector2(300, 400), 6, rest: 5);
            Stage.Step(20);
            if (Main.PointerArrow is not { IsVisible: true } arrow)
                continue;
            var (first, last) = (arrow.PixelPosition, arrow.PixelPosition);
            longest = 0;
            Press(Main.FastSettings.ToFullButton);
            for (var frame = 0; frame < 60; frame++)
            {
                longest = Math.Max(longest, Vector2.Distance(last, arrow.PixelPosition));
                last = arrow.PixelPosition;
                Stage.Step();
            }

            whole = Vector2.Distance(first, last);
            Main.FastSettings.Compact(false, null);
            Stage.Step(60);
        }

        Assert.InRange(whole, 200, 1500);
        Assert.InRange(longest, 1, 0.2f * whole);
    }

    private void OpenTimeMachine()
    {
        Main.TimeMachine.Animator.ToFullView(false, false);
        Stage.Step(30);
    }

    private IEnumerable<Control> Shown() =>
        new Control[] { Main.TimeMachine, Main.MainButtonsBar, Main.FastSettings }.Where(each => each.IsRunning && each.FinalAlpha > 0);

    private void Check(string when)
    {
        var shown = Shown().ToList();
        foreach (var control in shown)
        {
            var (low, high) = (control.PixelPosition - (control.PixelSize / 2), control.PixelPosition + (control.PixelSize / 2));
            var half = new Vector2(Screen.Width, Screen.Height) / 2;
            Assert.True(low.X >= -half.X - 1 && low.Y >= -half.Y - 1 && high.X <= half.X + 1 && high.Y <= half.Y + 1,
                $"{when}: {control.SceneObject.Name} reaches from {low} to {high}");
            Assert.DoesNotContain(shown, other => other != control && Overlap(control, other));
        }
    }

    private static bool Overlap(Control a, Control b)
    {
        var (distance, reach) = (Vector2.Abs(a.PixelPosition - b.PixelPosition), (a.PixelSize + b.PixelSize) / 2);
        return distance.X < reach.X - 1 && distance.Y < reach.Y - 1;
    }
}
