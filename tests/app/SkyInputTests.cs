/*
 * Sends pulls, taps and wheel notches to a running program and reads back where the sky camera
 * looks and how wide its field is. The tests share one RunningProgram, but xUnit makes a new
 * instance of the class for each: the constructor begins a stage and sets the same field and
 * direction, and Dispose ends it. Look and View are inverse to each other, one turning azimuth and
 * altitude into a direction, the other reading them from the camera.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Takes hold of the running sky as a user does, with pointer and wheel.</summary>
public sealed class SkyInputTests : IClassFixture<RunningProgram>, IDisposable
{
    private readonly RunningProgram _program;
    private readonly Stage _stage;

    public SkyInputTests(RunningProgram program)
    {
        _program = program;
        _stage = program.Begin();
        ((Ostrel.NoctovaPro.SkyViewer)Viewer).UniversalFieldOfView = 60;
        Look(180, 0);
    }

    private static ISkyCamera Viewer => (ISkyCamera)SkyCoreBase.Viewer!;
    private static double Jd => ServiceInitializer.Instance<ITimeManager>()!.Jd;

    /// <summary>Azimuth and altitude of the view in degrees.</summary>
    private static (double Azimuth, double Altitude) View
    {
        get
        {
            // The conjugate undoes LookRotation and brings the forward vector into the local
            // frame, where Y points up and Z to azimuth 0. Atan2 jumps from 180 to -180, so
            // differences that may cross that seam go through IEEERemainder: from 170 to -175 is
            // -345, which becomes 15.
            var local = QuaternionD.Conjugate(SkyCoreBase.Navigator!.LookRotation(Jd)) * Viewer.Forward;
            return (double.RadiansToDegrees(Math.Atan2(local.X, local.Z)), double.RadiansToDegrees(Math.Asin(local.Y)));
        }
    }

    public void Dispose() => _program.End();

    [Fact]
    public void Two_hundred_pixels_turn_ten_degrees_and_a_hand_that_rests_leaves_no_glide()
    {
        var before = View.Azimuth;
        // The pointer rests before it lets go, so no speed is left for a glide.
        _stage.Pull(new(540, 400), new(740, 400), 18, rest: 60);
        var held = View.Azimuth;
        Assert.Equal(10.2, Math.Abs(Math.IEEERemainder(held - before, 360)), 0.3);
        _stage.Step(60);
        Assert.Equal(held, View.Azimuth, 0.05);
    }

    [Fact]
    public void A_flick_glides_on_and_stands_still()
    {
        _stage.Pull(new(400, 400), new(600, 400), 10, rest: 0);
        var released = View.Azimuth;
        _stage.Step(90);
        var later = View.Azimuth;
        Assert.True(Math.Abs(Math.IEEERemainder(later - released, 360)) > 5);
        _stage.Step(30);
        Assert.Equal(later, View.Azimuth, 0.02);
    }

    [Fact]
    public void Who_only_stops_the_sky_keeps_what_is_chosen()
    {
        var selection = ServiceInitializer.Instance<ISelector>()!.Selection!;
        var chosen = selection.SelectedObject = ServiceInitializer.Instance<IObjects>()!.Sun;
        _stage.Pull(new(400, 400), new(600, 400), 10, rest: 0);
        _stage.Step(10);
        // This tap falls into the glide and only stops it. The second one hits the same point of a
        // sky that stands still, and there it changes the selection.
        _stage.Tap(new(300, 450));
        var stopped = View.Azimuth;
        Assert.Same(chosen, selection.SelectedObject);
        _stage.Step(20);
        Assert.Equal(stopped, View.Azimuth, 0.05);
        _stage.Tap(new(300, 450));
        Assert.NotSame(chosen, selection.SelectedObject);
    }

    [Fact]
    public void Pulled_past_the_zenith_the_view_comes_back()
    {
        Look(180, 80);
        _stage.Pull(new(640, 600), new(640, 100), 20, rest: 0);
        _stage.Step(200);
        // View.Altitude comes from Asin and can't exceed 90: a view tipped 5 degrees past the
        // zenith would read 85. The lift is therefore taken from the whole rotation.
        var lift = MathEx.RotationLiftOverHorizont(Viewer.Rotation, SkyCoreBase.Navigator!.LookRotation(Jd));
        Assert.Equal(89.99, double.RadiansToDegrees(lift), 0.02);
    }

    /// <summary>Whole notches, and the tenths of one that a touchpad sends.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(10, 0.1f)]
    public void One_notch_takes_the_field_from_60_to_32_degrees(int steps, float notch)
    {
        // Both rows add up to one notch, 1 x 1 and 10 x 0.1, so the result must not depend on how
        // the turning is divided.
        for (var i = 0; i < steps; i++)
        {
            _stage.Wheel(notch);
            _stage.Step();
        }
        _stage.Step(40);
        Assert.Equal(32.2, Viewer.UniversalFieldOfView, 0.4);
    }

    [Fact]
    public void The_wheel_leaves_what_is_under_the_pointer_where_it_is()
    {
        Look(180, 30);
        var at = new Vector2(350, 250);
        _stage.Point(at.X, at.Y);
        _stage.Step();
        var under = Under(at);
        // 2 narrows the field and -1 widens it again; both results are compared with the direction
        // from before the first notch, so small shifts can't add up unseen.
        foreach (var notch in (ReadOnlySpan<float>)[2, -1])
        {
            _stage.Wheel(notch);
            _stage.Step(40);
            Assert.Equal(0, double.RadiansToDegrees(Vector3D.Angle(under, Under(at))), 0.1);
        }

        static Vector3D Under(Vector2 at) => MathEx.ScreenToWorldPoint(new(at.X, at.Y, 1), Viewer.Rotation, Viewer.Tan);
    }

    /// <summary>
    /// 75 goes back to 60 and 77 on to 90, so the border between these two resting fields lies
    /// between them.
    /// </summary>
    [Theory]
    [InlineData(75, 60)]
    [InlineData(77, 90)]
    public void An_open_view_settles(float left, float settled)
    {
        ((Ostrel.NoctovaPro.SkyViewer)Viewer).UniversalFieldOfView = left;
        _stage.Step(90);
        Assert.Equal(settled, Viewer.UniversalFieldOfView, 0.1f);
    }

    /// <summary>Neither a notch of the wheel nor a pull that leaves the control, nor a tap.</summary>
    [Fact]
    public void What_begins_on_a_control_is_not_the_skys()
    {
        _program.Spoil();
        var main = SceneObject.FindAny<MainScreenControlsRoot>()!;
        main.TimeMachine.Animator.ToFullView(false, false);
        _stage.Step(30);
        foreach (var control in new Control[] { main.TimeMachine, main.MainButtonsBar, main.FastSettings })
        {
            var (view, field) = (View, Viewer.UniversalFieldOfView);
            // PixelPosition counts from the middle of the screen, the stage from a corner: on a
            // screen of 1280 x 800 the position (0, 0) becomes (640, 400).
            var at = control.PixelPosition + (new Vector2(Screen.Width, Screen.Height) / 2);
            _stage.Point(at.X, at.Y);
            _stage.Wheel(2);
            _stage.Step(20);
            _stage.Pull(at, at + new Vector2(-40, 150), 10, rest: 0);
            _stage.Step(20);
            Assert.True(Math.Abs(field - Viewer.UniversalFieldOfView) < 1e-3, $"{control.SceneObject.Name} zooms the sky");
            Assert.True(Math.Abs(Math.IEEERemainder(view.Azimuth - View.Azimuth, 360)) < 0.05 && Math.Abs(view.Altitude - View.Altitude) < 0.05,
                $"{control.SceneObject.Name} turns the sky from {view} to {View}");
            Assert.Null(ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject);
        }
    }

    private void Look(double azimuth, double altitude)
    {
        // Azimuth 180 and altitude 0 give (0, 0, -1) in the local frame, which LookRotation then
        // turns into the sky's. The steps at the end let the view take effect before a test reads
        // it.
        var ((sinA, cosA), (sinH, cosH)) = (Math.SinCos(double.DegreesToRadians(azimuth)), Math.SinCos(double.DegreesToRadians(altitude)));
        ((Ostrel.NoctovaPro.SkyViewer)Viewer).LookAt(SkyCoreBase.Navigator!.LookRotation(Jd) * new Vector3D(cosH * sinA, sinH, cosH * cosA));
        _stage.Step(2);
    }
}
