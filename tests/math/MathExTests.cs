/*
 * Checks the double and float helpers for angles, stepping, curves, screen projection and object
 * space, mostly against values that can be worked out by hand or by going there and back. The
 * projection test sets the static SkyScreen for its duration, which is why the class belongs to
 * the shared collection.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

[Collection("Shared state")]
public class MathExTests
{
    [Fact]
    public void Remainders_are_never_negative_and_always_below_the_step()
    {
        // The % operator would give -1 for -7 and 3; the remainder here is lifted to 2.
        Assert.Equal((359, 0, 2, 0), (MathEx.Remainder(-1.0, 360), MathEx.Remainder(-360.0, 360), MathEx.Remainder(-7, 3), MathEx.Remainder(-6, 3)));
        // Adding 360 to -1e-20 rounds to 360 itself, which is outside the range, so the result
        // must be zero.
        Assert.Equal(0, MathEx.Remainder(-1e-20, 360));
        Assert.Equal(0, MathEx.CircleRemainder(-1e-10f));
        Assert.Equal(-Math.PI / 2, MathEx.ToPI(Math.PI * 1.5), 1e-15);
        // Half a turn stays positive: the upper end belongs to the range.
        Assert.Equal(Math.PI, MathEx.ToPI(Math.PI));
        Assert.True(double.IsNaN(MathEx.ToPI(double.NaN)));
    }

    [Fact]
    public void Steps_reach_the_target_and_say_so_one_step_later()
    {
        // Steps of 0.4 give 0.4, 0.8 and then 1, cut short at the target. That third call still
        // returns false; only the fourth, which starts on the target, returns true.
        var (single, exact) = (0f, 0.0);
        var told = new List<bool>();
        for (var i = 0; i < 4; i++)
        {
            told.Add(MathEx.GoTo(ref single, 1, 0.4f));
            Assert.Equal(told[^1], MathEx.GoTo(ref exact, -1, 0.4));
        }

        Assert.Equal([false, false, false, true], told);
        Assert.Equal((1, -1), (single, exact));

        var color = new Color(0, 0, 0, 1);
        // The step is measured across the channels together: the distance is the root of 0.36 +
        // 0.64, so 0.5 goes halfway and blue reaches 0.4. Unlike the number overloads, this one
        // returns true on the step that arrives.
        Assert.False(MathEx.GoTo(ref color, new(0.6f, 0, 0.8f, 1), 0.5f));
        Assert.Equal(0.4f, color.B, 1e-6f);
        Assert.True(MathEx.GoTo(ref color, new(0.6f, 0, 0.8f, 1), 0.5001f));
    }

    /// <summary>
    /// 150 is 50 past the soft limit of 100 but comes out only 33.3 past it, and the hard limit of
    /// 180 stops the rest. Below, both limits are 0, so nothing gives.
    /// </summary>
    [Theory]
    [InlineData(50, 50)]
    [InlineData(150, 133.333333)]
    [InlineData(1e9, 180)]
    [InlineData(-20, 0)]
    public void A_rubber_limit_gives_way_ever_more_slowly(double value, double expected) =>
        Assert.Equal(expected, MathEx.ClampRubber(value, 0, 100, 0, 180), 1e-5);

    /// <summary>
    /// Outside the table the first or last value holds.
    /// </summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(5, 50)]
    [InlineData(15, 150)]
    [InlineData(21, 200)]
    public void A_table_is_read_along_straight_lines(float x, float y) => Assert.Equal(y, MathEx.Interpolate(x, [0, 10, 20], [0, 100, 200]));

    [Fact]
    public void Curves_pass_their_ends_with_the_given_slopes()
    {
        // Goes from 1 to 5 over a span of 4; the slopes 2 and -3 are per unit of t, not per span.
        double At(double t) => MathEx.Spline(1, 5, 2, -3, 4, t);
        Assert.Equal((1, 5), (At(0), At(4)));
        Assert.Equal(2, (At(1e-6) - At(0)) / 1e-6, 1e-4);
        Assert.Equal(-3, (At(4) - At(4 - 1e-6)) / 1e-6, 1e-4);
        Assert.Equal(0.5, MathEx.RemapCubic01(0.5, 0, 0, 1, 1));
        // Unclamped, 7 would map to 17; the result stops at the end of the range.
        Assert.Equal(15, MathEx.RemapToRange(7.0, 0, 5, 10, 15));
    }

    [Fact]
    public void Longitude_and_latitude_lead_to_directions_and_back()
    {
        Assert.Equal(Vector3D.Forward, MathEx.LonLatDegToDecart(90, 0));
        // At the pole the longitude is open, and zero is the answer expected.
        MathEx.DecartToLonLatDeg(Vector3D.Up, out var lon, out var lat);
        Assert.Equal((0, 90), (lon, lat));
        var single = MathEx.DecartToLonLatDeg((Vector3)MathEx.LonLatDegToDecart(-120, 35));
        Assert.Equal(-120, single.X, 1e-4);
        Assert.Equal(35, single.Y, 1e-4);
    }

    [Fact]
    public void Pixels_and_directions_lead_to_each_other()
    {
        using var screen = SkyScreen.Use(1920, 1080);
        // A field of view of 90 degrees, turned a quarter to the right: world x is ahead.
        var camera = QuaternionD.YRotation(Math.PI / 2);
        // The point lies 1 to the right for 5 ahead, a fifth of the half height of 540: 960 + 108
        // = 1068. The last component is 1 in front of the camera.
        Assert.Equal(new Vector3D(1068, 540, 1), MathEx.WorldToScreenPoint(new(5, 0, -1), camera, 1));
        Assert.Equal(new Vector3D(0, 108, 1), MathEx.WorldToScreenCenteredPoint(new(5, 1, 0), camera, 1));
        // Directions behind the camera, or square to its view as in the next line, give zeros and
        // -1 instead of a position.
        Assert.Equal(new Vector3D(0, 0, -1), MathEx.WorldToScreenPoint(new(-5, 0, 0), camera, 1));
        Assert.Equal(new Vector3D(0, 0, -1), MathEx.WorldToSquarePoint(Vector3D.Up, QuaternionD.Identity, 1));

        var tilted = QuaternionD.EulerDeg(20, 130, 35);
        foreach (var pixel in new Vector3D[] { new(0, 0, 1), new(1700, 300, 1) })
        {
            var direction = MathEx.ScreenToWorldPoint(pixel, tilted, 0.3);
            Assert.Equal(pixel, MathEx.WorldToScreenPoint(direction, tilted, 0.3));
            var viewport = MathEx.WorldToViewportPoint(direction, tilted, 0.3);
            Assert.Equal(new Vector3D(pixel.X / 1920, pixel.Y / 1080, 1), viewport);
            Assert.Equal(direction, MathEx.ViewportToWorldPoint(viewport, tilted, 0.3));
            Assert.Equal(direction, MathEx.ScreenCenteredToWorldPoint(pixel - new Vector3D(960, 540, 0), tilted, 0.3));
        }

        // Measured from the centre, 1000 is 40 pixels beyond the half width of 960, given in units
        // of the half height.
        Assert.Equal(40 / 540.0, MathEx.DistanceFromScreenBorders(new(-1000, 0, 1)), 1e-12);
        // A point exactly on the edge counts as off the screen.
        Assert.False(MathEx.CheckIsOnScreen(new(0, 540, 1)));
    }

    [Fact]
    public void A_view_past_the_zenith_lifts_beyond_a_right_angle()
    {
        var observer = QuaternionD.EulerDeg(70, 10, 50);
        Assert.Equal(0.5, MathEx.RotationLiftOverHorizont(observer * QuaternionD.EulerRad(-0.5, 2, 0), observer), 1e-12);
        // A lift of 2 is more than a right angle of about 1.57 and must not fold back to 1.14.
        Assert.Equal(2, MathEx.RotationLiftOverHorizont(observer * QuaternionD.XRotation(-2), observer), 1e-12);
    }

    [Fact]
    public void Tangents_touch_the_circle()
    {
        var (from, centre) = (new Vector3(10, 1, 0), new Vector3(0, 1, 0));
        foreach (var touch in MathEx.CircleTangents(from, centre, new(3, 9, 0), 6))
        {
            Assert.Equal(6, touch.Length(), 1e-4f);
            // Mirrored through the centre it is at right angles to the line of sight.
            Assert.Equal(0, Vector3.Dot(-touch, from - centre + touch), 1e-4f);
        }

        var level = MathEx.CircleTangent(centre, from, 0, 36);
        Assert.Equal(level[0], level[1]);
        // The radius goes in squared. With distance 10 and radius 6 the tangent is 8 long, so the
        // touching point lies 6 * 8 / 10 = 4.8 to the side; a third argument of 0 brings both
        // points together.
        Assert.Equal(4.8f, MathEx.CircleTangent(centre, from, 1, 36)[0].Z, 1e-5f);
    }

    [Fact]
    public void Objects_have_a_space_of_their_own()
    {
        var turn = QuaternionD.EulerDeg(20, 130, 35);
        // Uneven scale shows up a wrong order: the inverse has to undo position, rotation and
        // scale in reverse.
        var world = MathEx.TransformPoint(new(1, 2, 3), new(4, 5, 6), turn, new(1, 2, 0.5));
        Assert.Equal(new Vector3D(1, 2, 3), MathEx.InverseTransformPoint(world, new(4, 5, 6), turn, new(1, 2, 0.5)));
        var single = Mathfx.TransformPoint(new(1, 2, 3), new(4, 5, 6), (Quaternion)turn, new(1, 2, 0.5f));
        Assert.Equal(0, Vector3D.Distance(world, single), 1e-5);
        Assert.Equal(0, Vector3.Distance(new(1, 2, 3), Mathfx.InverseTransformPoint(single, new(4, 5, 6), (Quaternion)turn, new(1, 2, 0.5f))), 1e-5f);
    }
}
