/*
 * Checks the rules of the viewer that drawing and touch build on: field and projection, level of
 * detail, gestures, the keeping of a chosen object, the resistance past the zenith and the sizes
 * in the orrery. The tests borrow a shared sky at one fixed evening and give it back in Dispose.
 * They call the viewer directly, as fingers would, and step the stage in between, because gestures
 * work on over the following frames.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What all that is drawn relies on, and what the fingers may expect.</summary>
public sealed class ViewRulesTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    private const double Evening = 2460697.291666667;

    private readonly RunningSky _sky = shared.Begin(Evening);

    private SkyViewer Viewer => _sky.Viewer;

    public void Dispose() => _sky.End();

    [Fact]
    public void A_new_field_is_told_once_and_the_cameras_agree_at_once()
    {
        var told = 0;
        Viewer.OnScaleChanged += _ => told++;
        (Viewer.UniversalFieldOfView, Viewer.UniversalFieldOfView) = (30, 30);
        // The second assignment brings the same value and must not be told.
        Assert.Equal(1, told);
        var projection = Viewer.StarCamera.CustomProjection!.Value;
        // This element is one over the tangent of half the field's height.
        Assert.Equal(1 / Viewer.Tan, projection[1, 1], 1e-6);
        // The camera looks along negative Z, and the result is divided by the depth. The near
        // plane at 2/39 must land on -1 and the far one at 2 on 1, which holds for -80/76 and
        // -8/76 in the two elements.
        foreach (var (depth, clip) in new[] { (2 / 39.0, -1), (2.0, 1) })
            Assert.Equal(clip, ((projection[2, 2] * -depth) + projection[2, 3]) / depth, 1e-6);

        var place = new Vector3(0.3f, -0.2f, 5);
        Assert.InRange(Vector3.Distance(place, Viewer.AstroToScene(Viewer.SceneToAstro(place))), 0, 1e-5f);
    }

    /// <summary>Jupiter fills more and more of the picture.</summary>
    [Theory]
    [InlineData(90, 0)]
    [InlineData(94, 0)]
    [InlineData(100, 1)]
    [InlineData(2000, 4)]
    public void The_level_of_detail_grows_with_the_pixels(double pixels, int level)
    {
        var jupiter = _sky.Planet(5);
        var distance = Vector3D.Distance(jupiter.GetPosition(Evening, _sky.Core.Navigator), _sky.Core.Navigator.Position(Evening));
        // Solved backwards for the tangent at which Jupiter measures the wanted pixels. The extra
        // half keeps the size off a whole number, where rounding could decide: 94 is tried as
        // 94.5.
        var tan = jupiter.Radius / distance * 1280 / (pixels + 0.5);
        Viewer.UniversalFieldOfView = (float)double.RadiansToDegrees(2 * Math.Atan(tan));
        Assert.Equal(level, Viewer.LODNumber(jupiter, Evening));
    }

    [Fact]
    public void After_a_pinch_one_finger_does_nothing_until_all_are_lifted()
    {
        Viewer.UniversalFieldOfView = 30;
        Viewer.TouchBegin(new(600, 400));
        // Ten pixels apart, then twelve: so close together they hardly zoom.
        Viewer.TouchZoom([new(594, 400), new(606, 400)], [new(-1, 0), new(1, 0)]);
        // Read before the frames, over which the zoom takes effect.
        var tan = Viewer.UniversalTan;
        _sky.Stage.Step(60);
        // Both distances are raised by the same amount, so that the first becomes Dpi / 2.5. With
        // 100 dots per inch the ratio is 40 / 42, about 0.95, where the bare distances would give
        // 10 / 12.
        var least = (Device.Dpi / 2.5) - 10;
        Assert.Equal((10 + least) / (12 + least), Viewer.UniversalTan / tan, 1e-3);

        var before = Viewer.Forward;
        Move();
        Assert.InRange(Vector3D.Angle(before, Viewer.Forward), 0, 1e-6);
        // Only this lifting ends the pinch; the same move then has to turn the view.
        Viewer.TouchEnd();
        Viewer.TouchBegin(new(600, 400));
        Move();
        Assert.True(Vector3D.Angle(before, Viewer.Forward) > 0.01);

        void Move()
        {
            Viewer.TouchMove(new(650, 400), new(50, 0));
            _sky.Stage.Step(40);
        }
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void A_flick_takes_four_quick_moves(int moves, bool glides)
    {
        Viewer.TouchBegin(new(600, 400));
        for (var i = 1; i <= moves; i++)
        {
            Viewer.TouchMove(new(600 + (10 * i), 400), new(10, 0));
            _sky.Stage.Step();
        }
        // The direction that stands at 600 when the finger leaves. How far it travels from there
        // is the glide alone, without the moves before.
        var tan = MathEx.ScreenToWorldPoint(new(600, 400, 1), Viewer.Rotation, Viewer.Tan);
        Viewer.TouchSlide(new(600 + (10 * moves), 400), new(10, 0), 1 / 60f);
        Viewer.TouchEnd();
        _sky.Stage.Step(100);
        // Adding 640 turns pixels from the middle into pixels of the window. If the direction ends
        // 50 right of the middle, it has gone 640 + 50 - 600 = 90 and counts as gliding.
        var way = 640 + Viewer.WorldToScreenCenteredPoint(tan).X - 600;
        Assert.Equal(glides, way > 80);
    }

    /// <summary>Degrees from the zenith, or beyond the edge of the picture.</summary>
    [Fact]
    public void What_stands_at_the_zenith_or_far_outside_is_not_kept()
    {
        var navigator = _sky.Core.Navigator;
        var up = navigator.Up(Evening);
        // Tips the zenith by 0.3 degrees towards the view, which is still too close to it to be
        // kept.
        var nearly = QuaternionD.AngleAxis(double.DegreesToRadians(0.3), Vector3D.Cross(up, Viewer.Forward).Normalized) * up;
        Assert.Null(ScreenPosKeeper.RotationByDirAndScreen(Viewer, Evening, nearly, new(0, 0, 1), up));

        // The first frame after a new choice keeps nothing, the second one does.
        var jupiter = _sky.Planet(5);
        Viewer.LookAt(jupiter.GetDirection(Viewer, Evening, navigator) + new Vector3D(0.1, 0, 0));
        _sky.Selected = jupiter;
        Assert.False(ScreenPosKeeper.Apply(Viewer, Evening));
        _sky.Stage.Step();
        Assert.True(ScreenPosKeeper.Apply(Viewer, Evening));
    }

    /// <summary>With a finger down, each pull past the zenith lifts the view less than the one before.</summary>
    [Fact]
    public void Past_the_zenith_the_sky_resists()
    {
        _sky.Look(180, 80);
        _sky.Stage.Step(2);
        Viewer.TouchBegin(new(640, 700));
        var rises = new List<double>();
        // The sixteen pulls lead the finger from 700 to 60, so it never leaves the window.
        for (var (pull, before) = (1, Lift()); pull <= 16; pull++)
        {
            Viewer.TouchMove(new(640, 700 - (40 * pull)), new(0, -40));
            _sky.Stage.Step(60);
            var now = Lift();
            // Pulls that end below the zenith meet no resistance yet and aren't compared.
            if (now > 90)
                rises.Add(now - before);
            before = now;
        }
        Assert.True(rises.Count > 8);
        // The lower bound of 0 also forbids the view to sink back during a pull.
        for (var i = 1; i < rises.Count; i++)
            Assert.InRange(rises[i], 0, rises[i - 1]);
        Assert.InRange(Lift(), 95, 110);

        double Lift() => double.RadiansToDegrees(MathEx.RotationLiftOverHorizont(Viewer.Rotation, _sky.Core.Navigator.LookRotation(Evening)));
    }

    /// <summary>Planets grow until all look as large as the Sun.</summary>
    [Fact]
    public void In_the_orrery_every_planet_takes_the_size_of_the_Sun()
    {
        var (sun, jupiter) = (_sky.Planet(0), _sky.Planet(5));
        // How large Jupiter would look in its true size at the distance of the Sun, the starting
        // point of its growth.
        var atTheSun = jupiter.Radius / Vector3D.Distance(sun.GetPosition(Evening, _sky.Core.Navigator), Viewer.Position);
        // At a scale of 0.25 it is half way between that and the size of the Sun, which it has
        // reached at 0.5.
        Assert.Equal((atTheSun + Angle(sun, 0.25f)) / 2, Angle(jupiter, 0.25f), 1e-9);
        foreach (var scale in new[] { 0.5f, 0.8f, 1 })
            Assert.Equal(Angle(sun, scale), Angle(jupiter, scale), 1e-9);
        // Beyond 0.5 the Sun itself grows on, and the planets with it.
        Assert.True(Angle(sun, 1) > 1.4 * Angle(sun, 0.5f));

        double Angle(SolarObject body, float scale)
        {
            _sky.Settings.OrreryScale = scale;
            _sky.Stage.Step();
            return Viewer.SurfaceRadius(body, Evening) / Vector3D.Distance(body.GetPosition(Evening, _sky.Core.Navigator), Viewer.Position);
        }
    }
}
