/*
 * Flies the view to objects frame by frame and checks its path, its end and what it holds on to
 * afterwards. The tests aim with LookAt, then start a flight with SetObserverCamera or set the
 * field directly, and step the stage so that the viewer can move on. Positions are measured in
 * pixels from the middle of the screen, and Lean tells whether the horizon stays level. One sky
 * serves the whole class: the constructor sets it up through Begin and Dispose hands it back
 * through End, so a test must set its own direction and field.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The view on its way to an object, and what it follows afterwards.</summary>
public sealed class FlightTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    /// <summary>
    /// A Julian date. Its days begin at noon, so the fraction 0.2917 is seven hours later, 19:00
    /// universal time.
    /// </summary>
    private const double Evening = 2460697.291666667;

    private readonly RunningSky _sky = shared.Begin(Evening);

    private SkyViewer Viewer => _sky.Viewer;
    private Vector3D Up => _sky.Core.Navigator.Up(_sky.Time.Jd);
    /// <summary>
    /// Sine of the angle between the view's right-hand axis and the level plane: 0 while the
    /// horizon is level, 1 when the view lies on its side.
    /// </summary>
    private double Lean => Math.Abs(Vector3D.Dot(Viewer.Rotation * Vector3D.Right, Up));

    public void Dispose() => _sky.End();

    [Fact]
    public void What_is_on_the_screen_slides_straight_to_the_middle()
    {
        var jupiter = _sky.Planet(5);
        _sky.Look(110, 40);
        _sky.Stage.Step(2);
        Viewer.LookAt(jupiter.GetDirection(Viewer, Evening, _sky.Core.Navigator) + new Vector3D(0.15, 0.1, 0));
        var start = _sky.OnScreen(jupiter);
        Viewer.SetObserverCamera(jupiter, Viewer.Scale);
        for (var frame = 0; frame < 62; frame++)
        {
            _sky.Stage.Step();
            var now = _sky.OnScreen(jupiter);
            // The cross product divided by the length of start is the distance in pixels from the
            // line through the middle and the starting point. With start (100, 0) and now (50, 1)
            // it is 1.
            Assert.InRange(Math.Abs((start.X * now.Y) - (start.Y * now.X)) / Math.Sqrt((start.X * start.X) + (start.Y * start.Y)), 0, 1.5);
        }
        Assert.InRange(_sky.OnScreen(jupiter).Length, 0, 1.5);
    }

    [Fact]
    public void Behind_the_viewer_the_turn_comes_before_the_zoom()
    {
        var jupiter = _sky.Planet(5);
        // The offset keeps the planet from standing exactly opposite, where no way round would be
        // the shortest.
        Viewer.LookAt(-jupiter.GetDirection(Viewer, Evening, _sky.Core.Navigator) + new Vector3D(0.4, 0.2, 0));
        var done = 0;
        Viewer.SetObserverCamera(jupiter, SkyViewer.ScaleByFov(5), () => done++);
        var (turning, zooming) = (0, 0);
        for (var frame = 0; frame < 200 && done == 0; frame++)
        {
            _sky.Stage.Step();
            // The view starts at a field of 60 degrees, so a frame still above 59.99 belongs to
            // the turn and any narrower one to the zoom.
            if (Viewer.UniversalFieldOfView > 59.99f)
                turning++;
            else
                zooming++;
        }
        Assert.InRange(turning, 20, 60);
        Assert.InRange(zooming, 29, 45);
        Assert.Equal((1, 5f), (done, MathF.Round(Viewer.UniversalFieldOfView, 2)));
        Assert.InRange(Lean, 0, 1e-6);
    }

    /// <summary>Minimised on its way, a flight is over.</summary>
    [Fact]
    public void A_flight_ends_when_the_window_is_set_aside()
    {
        var done = 0;
        Viewer.SetObserverCamera(_sky.Planet(5), 0, () => done++);
        _sky.Stage.Step(20);
        _sky.Stage.Pause(true);
        // The callback has to come during the pause. After it the count must still be 1, so
        // resuming may not report the same flight again.
        _sky.Stage.Step(5);
        Assert.Equal(1, done);
        _sky.Stage.Pause(false);
        _sky.Stage.Step(60);
        Assert.Equal((1, false), (done, Viewer.IsAnimating));
        Assert.InRange(_sky.OnScreen(_sky.Planet(5)).Length, 0, 2);
        Assert.InRange(Lean, 0, 1e-6);
    }

    /// <summary>Twelve hours in ten seconds, with a planet chosen off the middle and with nothing.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void While_the_sky_turns_the_chosen_planet_or_else_the_landscape_stands_still(bool chosen)
    {
        var jupiter = _sky.Planet(5);
        Viewer.LookAt(jupiter.GetDirection(Viewer, Evening, _sky.Core.Navigator) + new Vector3D(0.1, 0.1, 0));
        if (chosen)
            _sky.Selected = jupiter;
        _sky.Stage.Step(2);
        var (pixel, landscape) = (_sky.OnScreen(jupiter), OverHorizon());
        for (var frame = 0; frame < 600; frame++)
        {
            // Half a day in 600 frames is 72 seconds of sky time per frame.
            _sky.Core.TimeProvider.Jd += 0.5 / 600;
            _sky.Stage.Step();
            Assert.InRange(Lean, 0, 1e-6);
            // The comparison is with the first frame and not the previous one, so small slips
            // cannot add up unseen.
            if (chosen)
                Assert.InRange(Vector3D.Distance(pixel, _sky.OnScreen(jupiter)), 0, 0.5);
            else
                Assert.InRange(Vector3D.Angle(landscape, OverHorizon()), 0, 1e-6);
        }
    }

    [Fact]
    public void Close_by_the_nearest_body_is_followed_until_the_view_opens_again()
    {
        var jupiter = _sky.Planet(5);
        Viewer.LookAt(jupiter.GetDirection(Viewer, Evening, _sky.Core.Navigator));
        // The order matters, as following starts and stops at different fields: 10 degrees is too
        // wide to start, 3.9 starts it, 14 keeps it and 16 lets go.
        foreach (var (field, followed) in new[] { (10f, false), (3.9f, true), (14f, true), (16f, false) })
        {
            Viewer.UniversalFieldOfView = field;
            _sky.Stage.Step(2);
            // The field stands on both sides so that a failure names the step at which it
            // happened.
            Assert.Equal((field, followed), (field, Viewer.TrackedObject == jupiter));
        }
    }

    /// <summary>By hand nobody gets closer than four degrees to nothing.</summary>
    [Fact]
    public void A_close_view_beside_all_objects_can_be_returned_to_until_it_opens_again()
    {
        var beside = _sky.Planet(5).GetDirection(Viewer, Evening, _sky.Core.Navigator) + new Vector3D(0.03, 0.03, 0);
        Viewer.SetObserverCamera(beside.Normalized, SkyViewer.ScaleByFov(0.8f));
        _sky.Stage.Step(240);
        Assert.Equal(0.8f, Viewer.UniversalFieldOfView, 0.001f);
        // Opening to 20 degrees ends the permission that the flight gave. The same 0.8 that held
        // for 240 frames before is now pushed back to about 4.
        foreach (var field in (float[])[20, 0.8f])
        {
            Viewer.UniversalFieldOfView = field;
            _sky.Stage.Step(2);
        }

        _sky.Stage.Step(240);
        Assert.InRange(Viewer.UniversalFieldOfView, 3, 4.1f);
    }

    /// <summary>A planet wins over the moon in the very middle.</summary>
    [Fact]
    public void With_a_moon_in_the_middle_its_planet_is_followed()
    {
        var jupiter = _sky.Planet(5);
        var moon = _sky.Objects.SkyObjects<SolarObject>(SkyObjectType.Planet).First(it => it.IsMoon && it.Parent(Evening) == jupiter);
        Viewer.LookAt(moon.GetDirection(Viewer, Evening, _sky.Core.Navigator));
        Viewer.UniversalFieldOfView = 3;
        _sky.Stage.Step();
        Assert.Same(jupiter, Viewer.TrackedObject);
    }

    [Fact]
    public void A_frame_that_took_long_doesnt_make_the_view_jump()
    {
        var shares = new List<float>();
        Viewer.SetObserverCamera(_sky.Planet(5), 0, shares.Add, null);
        // One frame of 0.1 seconds may advance the flight by 0.025 of its length at most. Eased by
        // the half cosine, that is a share of about 0.0015.
        _sky.Stage.Step(1, 0.1);
        Assert.Equal(0.5 - (0.5 * Math.Cos(Math.PI * 0.025)), Assert.Single(shares), 1e-5);
    }

    /// <summary>
    /// The inverse of the look rotation takes the forward axis from the sky into the landscape,
    /// where it stays constant while the view stands still over the ground.
    /// </summary>
    private Vector3D OverHorizon() => QuaternionD.Conjugate(_sky.Core.Navigator.LookRotation(_sky.Time.Jd)) * Viewer.Forward;
}
