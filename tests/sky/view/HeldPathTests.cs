using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A finger on the path that Mars takes through a winter night.</summary>
public sealed class HeldPathTests : IDisposable
{
    private const double Evening = 2460688.347222;
    private const double Eleven = 2460688 + (11.0 / 24);

    private readonly RunningSky _sky = new(Evening);
    private readonly SolarObject _mars;

    public HeldPathTests()
    {
        _mars = _sky.Planet(4);
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = _mars;
        _sky.Settings.Vibration.Value = true;
    }

    private SkyViewer Viewer => _sky.Viewer;

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void Held_for_half_a_second_it_brings_the_time_under_the_finger()
    {
        LookAtPath(Eleven, 20);
        Viewer.TouchBegin(new(640, 400));
        _sky.Stage.Step(28);
        Assert.Equal((Evening, false), (_sky.Time.Jd, Viewer.TrajectoryClick(new(640, 400))));
        _sky.Stage.Step(5);
        Assert.False(WasFelt);
        _sky.Stage.Step(12);
        Assert.True(WasFelt);
        Assert.Equal(Eleven, _sky.Time.Jd, 0.5 / 1440);

        // The end of the hold is no tap.
        Assert.True(Viewer.TrajectoryClick(new(640, 400)));
        Viewer.TouchEnd();
        Assert.False(Viewer.IsAnimating);
    }

    [Fact]
    public void The_same_place_can_be_held_again()
    {
        for (var i = 0; i < 2; i++)
        {
            _sky.Core.TimeProvider.Jd = Evening;
            _sky.Stage.Step();

            // Else the view would keep Mars under the finger.
            ScreenPosKeeper.Cancel();
            LookAtPath(Eleven, 20);
            Viewer.TouchBegin(new(640, 400));
            _sky.Stage.Step(45);
            Viewer.TouchEnd();
            Assert.Equal(Eleven, _sky.Time.Jd, 0.5 / 1440);
        }
    }

    /// <summary>The orbit shifts with the date, and its body comes under the finger all the same. By whole days, or the landscape would whirl.</summary>
    [Theory]
    [InlineData(4, 5, 200)]
    [InlineData(31, 1, 3)]
    public void On_its_orbit_too_it_comes_to_the_finger(int id, int fewest, int most)
    {
        var body = _sky.Planet(id);
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = body;
        _sky.Settings.TrajectoryVisible.Value = TrajectoryVisibility.Classic;
        Viewer.LookAt(body.GetDirection(Viewer, Evening, _sky.Core.Navigator));
        Viewer.UniversalFieldOfView = 60;
        _sky.Stage.Step(90);
        var finger = Vector2.Zero;
        for (var x = 240; x <= 1040 && finger == default; x += 10)
            for (var y = 100; y <= 700 && finger == default; y += 2)
                if (Math.Abs(x - 640) > 200 && _sky.Paths.HitTest(new(x, y), 2, out _, out _))
                    finger = new(x, y);
        Assert.NotEqual(default, finger);
        Viewer.TouchBegin(finger);
        _sky.Stage.Step(60);
        Viewer.TouchEnd();
        _sky.Stage.Step(5);
        Assert.InRange(Math.Abs(_sky.Time.Jd - Evening), fewest, most);
        Assert.Equal(0, (_sky.Time.Jd - Evening) % 1, 1e-6);
        var place = _sky.OnScreen(body);
        Assert.InRange(Vector2.Distance(finger, new((float)place.X + 640, (float)place.Y + 400)), 0, 2);
    }

    [Fact]
    public void A_finger_that_moves_at_once_turns_the_sky()
    {
        LookAtPath(Eleven, 20);
        var before = Viewer.Forward;
        Viewer.TouchBegin(new(640, 400));
        for (var i = 1; i <= 40; i++)
        {
            Viewer.TouchMove(new(640 + (3 * i), 400), new(3, 0));
            _sky.Stage.Step();
        }
        Assert.Equal(Evening, _sky.Time.Jd);
        Assert.InRange(double.RadiansToDegrees(Vector3D.Angle(before, Viewer.Forward)), 1, 3);
    }

    /// <summary>An hour and a half along the path; then the finger comes to rest at the upper edge of the window.</summary>
    [Fact]
    public void Mars_can_be_pulled_along_and_goes_on_at_the_edge()
    {
        const double Minute = 1 / 1440.0;
        LookAtPath(Evening, 60);
        var at = OnPath(Evening);
        Viewer.TouchBegin(at);
        _sky.Stage.Step(40);
        for (var minutes = 2; minutes <= 112; minutes += 2)
        {
            at = Pull(at, Evening + (minutes * Minute));
            if (minutes <= 90)
                Assert.Equal(Evening + (minutes * Minute), _sky.Time.Jd, 0.1 * Minute);
        }
        Assert.InRange(at.Y, 762, 800);
        var reached = _sky.Time.Jd;
        _sky.Stage.Step(60);
        Assert.InRange(_sky.Time.Jd - reached, 10 * Minute, 60 * Minute);
        Viewer.TouchEnd();
    }

    /// <summary>The finger sets off while the time is still on its way to it.</summary>
    [Fact]
    public void An_impatient_finger_pulls_too()
    {
        const double Minute = 1 / 1440.0;
        LookAtPath(Eleven, 60);
        var at = OnPath(Eleven);
        Viewer.TouchBegin(at);
        _sky.Stage.Step(34);
        for (var i = 1; i <= 150; i++)
        {
            at = Pull(at, Eleven + (i * 0.4 * Minute));
        }

        Assert.Equal(Eleven + (60 * Minute), _sky.Time.Jd, 5 * Minute);
        Viewer.TouchEnd();
    }

    private static bool WasFelt => Preferences.Has("SessionCountAfterFirstVibtiron");

    /// <summary>In one frame to where the path is at that time; the answer is the finger's new place.</summary>
    private Vector2 Pull(Vector2 from, double jd)
    {
        var to = OnPath(jd);
        Viewer.TouchMove(to, to - from);
        _sky.Stage.Step();
        return to;
    }

    private void LookAtPath(double jd, float field)
    {
        Viewer.LookAt(Drawn(jd));
        Viewer.UniversalFieldOfView = field;
        _sky.Stage.Step(60);
    }

    // Where the landscape of now sees Mars at another hour.
    private Vector3D Drawn(double jd)
    {
        var navigator = _sky.Core.Navigator;
        return navigator.LookRotation(_sky.Time.Jd)
            * (QuaternionD.Conjugate(navigator.LookRotation(jd)) * _mars.GetDirection(navigator.Position(jd), jd, navigator));
    }

    private Vector2 OnPath(double jd)
    {
        var place = Viewer.WorldToScreenCenteredPoint(Drawn(jd));
        return new((float)place.X + 640, (float)place.Y + 400);
    }
}
