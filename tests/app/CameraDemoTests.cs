/*
 * Moves the sky camera by touch and wheel on a stage that draws nothing, and measures where the
 * view ends up. The constructor loads the Camera scene, waits for the viewer, fetches the
 * services, sets the time and calls Look, so that each test begins level at azimuth 180 with a
 * field of 60 degrees. Input is followed by steps, since the view moves on frame by frame. Tests
 * that follow a point of the sky take its direction first and project it back to pixels later.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The sky camera in the hand of a user: a winter evening over the default place, with the clock standing still.</summary>
public sealed class CameraDemoTests : IDisposable
{
    private const double Evening = 2460697.291666667;

    private readonly Stage _stage = new(draw: false);
    private readonly ISkyCore _core;
    private readonly SkyViewer _viewer;
    private readonly ISelector _selector;

    public CameraDemoTests()
    {
        Scenes.Load("Camera");
        Assert.True(_stage.StepUntil(() => SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        (_core, _viewer, _selector) = (ServiceInitializer.Instance<ISkyCore>()!, (SkyViewer)SkyCoreBase.Viewer!, ServiceInitializer.Instance<ISelector>()!);
        _core.TimeProvider.Jd = Evening;
        Look(180, 0);
    }

    private static double Jd => ServiceInitializer.Instance<ITimeManager>()!.Jd;
    private INavigator Navigator => _core.Navigator;
    private static SolarObject Jupiter => ServiceInitializer.Instance<IObjects>()!.SkyObject<SolarObject>(SkyObjectType.Planet, 5)!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void What_is_under_the_pointer_trails_it_and_comes_back()
    {
        var held = MathEx.ScreenToWorldPoint(new(540, 400, 1), _viewer.Rotation, _viewer.Tan);
        var farthest = 0f;
        _stage.Touch(1, new(540, 400));
        _stage.Step();
        for (var i = 1; i <= 20; i++)
        {
            _stage.Touch(1, new(540 + (10 * i), 400));
            _stage.Step();
            // How far the held point lags behind the finger. At 10 pixels a frame, the 20 to 90
            // allowed below are two to nine frames.
            farthest = Math.Max(farthest, 540 + (10 * i) - X());
        }
        // The interface hands it on in the next frame.
        Assert.InRange(farthest, 20, 90);
        _stage.Step(48);
        Assert.Equal(740, X(), 2f);

        // The projection counts from the middle of the screen, so half the width of 1280 is added.
        float X() => 640 + (float)_viewer.WorldToScreenCenteredPoint(held).X;
    }

    [Fact]
    public void Let_go_at_20_pixels_a_frame_the_sky_glides_200_more()
    {
        for (var i = 0; i <= 15; i++)
        {
            _stage.Touch(1, new(400 + (20 * i), 400));
            _stage.Step();
        }
        // Where the view would end if the hand had stopped here.
        var held = MathEx.ScreenToWorldPoint(new(400, 400, 1), Level(180), _viewer.Tan);
        _stage.Lift(1);
        _stage.Step(78);
        var glide = 640 + _viewer.WorldToScreenCenteredPoint(held).X - 700;
        Assert.InRange(glide, 150, 250);
        // By now the glide must be over: another 60 frames may turn the view by 0.05 degrees at
        // most.
        var before = _viewer.Forward;
        _stage.Step(60);
        Assert.InRange(double.RadiansToDegrees(Vector3D.Angle(before, _viewer.Forward)), 0, 0.05);
    }

    /// <summary>The same way of the hand across: at the horizon, and with the zenith close to the pointer.</summary>
    [Fact]
    public void Near_the_zenith_the_sky_turns_slowly()
    {
        // At 60 degrees across 1280 pixels, the 2 degrees left to the zenith are about 39 pixels,
        // so a pull at 440, 40 from the middle, begins almost on it. The lower bound of 1 degree
        // below makes sure that the sky turns at all.
        Look(180, 88);
        var before = _viewer.Rotation;
        _stage.Pull(new(640, 440), new(700, 440), 10, rest: 60);
        Assert.InRange(double.RadiansToDegrees(QuaternionD.Angle(before, _viewer.Rotation)), 1, 30);
    }

    [Fact]
    public void At_every_size_of_the_window_the_longer_side_has_its_60_degrees()
    {
        for (var i = 0; i <= 20; i++)
        {
            // From 1280 × 800 to 500 × 900. The sides change roles between i = 10 (890 × 850) and
            // i = 11 (851 × 855), so both shapes of window are tested.
            _stage.Resize(1280 - (39 * i), 800 + (5 * i));
            _stage.Step(12);
            Assert.Equal(60, _viewer.UniversalFieldOfView, 1e-3f);
            // Half of 60 degrees is π/6. Tan belongs to the height: at 1280 × 800 it is 800 ×
            // 0.577 / 1280 = 0.36.
            Assert.Equal(Math.Max(Screen.Width, Screen.Height) / Math.Tan(Math.PI / 6), Screen.Height / _viewer.Tan, 0.01);
            var projection = _viewer.StarCamera.CustomProjection!.Value;
            // Both axes must have the same scale in pixels, or discs would become ovals.
            Assert.Equal(projection[0, 0] * Screen.Width, projection[1, 1] * Screen.Height, 0.01);
        }
    }

    /// <summary>Near the middle it needn't be chosen. A star has no disc.</summary>
    [Fact]
    public void The_wheel_goes_on_as_long_as_there_is_something_to_look_at()
    {
        // Jupiter is only brought to the middle and not selected, which must be enough for the
        // wheel to go on to its disc.
        _viewer.LookAt(Jupiter.GetDirection(_viewer, Jd, Navigator));
        _stage.Step(2);
        Zoom(20);
        Assert.True(_viewer.PixelSize(Jupiter, Jd) > 800);

        _selector.Select(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Star, 21421));
        _stage.Step(62);
        Zoom(25);
        Assert.Equal(0.007, _viewer.UniversalFieldOfView, 1e-4);
    }

    /// <summary>Below four degrees there must be something to look at: the view gives way a little and comes back.</summary>
    [Fact]
    public void An_empty_sky_holds_the_wheel_at_four_degrees()
    {
        for (var i = 0; i < 4; i++)
        {
            _stage.Wheel(1);
            _stage.Step(30);
        }
        var least = 90f;
        _stage.Wheel(1);
        for (var i = 0; i < 90; i++)
        {
            _stage.Step();
            // Followed over every frame, because the end value of 4 alone wouldn't show the dip to
            // 3.6.
            least = Math.Min(least, _viewer.UniversalFieldOfView);
        }
        Assert.Equal((3.6f, 4f), (MathF.Round(least, 1), MathF.Round(_viewer.UniversalFieldOfView, 1)));
    }

    [Fact]
    public void A_touchpad_leaves_the_widest_view()
    {
        _viewer.UniversalFieldOfView = 90;
        // Twenty tenths are two whole notches. They take the field from 90 to 28.1 degrees, so
        // each leaves about 0.56 of it.
        for (var i = 0; i < 20; i++)
            _stage.Wheel(0.1f);
        _stage.Step(90);
        Assert.Equal(28.1, _viewer.UniversalFieldOfView, 0.3);
    }

    private void Zoom(int notches)
    {
        for (var i = 0; i < notches; i++)
        {
            _stage.Wheel(1);
            _stage.Step(20);
        }
        _stage.Step(90);
    }

    private QuaternionD Level(double azimuth, double altitude = 0)
    {
        // Azimuth 0 at altitude 0 gives (0, 0, 1), azimuth 90 gives (1, 0, 0). Keep the altitude
        // short of 90: there the view and the up direction coincide, and nothing would settle the
        // roll.
        var ((sinA, cosA), (sinH, cosH)) = (Math.SinCos(double.DegreesToRadians(azimuth)), Math.SinCos(double.DegreesToRadians(altitude)));
        return QuaternionD.LookRotation(Navigator.LookRotation(Jd) * new Vector3D(cosH * sinA, sinH, cosH * cosA), Navigator.Up(Jd));
    }

    private void Look(double azimuth, double altitude)
    {
        // Level depends on the time, which the constructor has changed just before, so two frames
        // pass first.
        _stage.Step(2);
        _viewer.Rotation = Level(azimuth, altitude);
        _viewer.UniversalFieldOfView = 60;
        _stage.Step(2);
    }
}
