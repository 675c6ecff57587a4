/*
 * Tests the double precision vectors and quaternions and the Rotations helpers, partly against
 * System.Numerics. Quaternions are mostly judged by where they take an axis such as Forward or
 * Right, since q and -q are the same rotation and their components can't be compared directly.
 * Near checks vectors by distance, and plain numbers get their own tolerance.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class VectorTests
{
    [Fact]
    public void Vectors_are_equal_within_a_hundred_thousandth()
    {
        // A difference of 1e-6 is ignored, but 1e-5 already makes two vectors unequal.
        Assert.True(new Vector3D(1, 2, 3) == new Vector3D(1, 2, 3.000001));
        Assert.True(new Vector3D(0, 0, 0) != new Vector3D(1e-5, 0, 0));
        Assert.True(new Vector4D(0, 0, 0, 0) != new Vector4D(0, 0, 0, 1e-5));
        // 0.0 and -0.0 are equal but differ in their bits, and equal vectors must have equal hash
        // codes.
        Assert.Equal(new Vector3D(0.0, 1, 2).GetHashCode(), new Vector3D(-0.0, 1, 2).GetHashCode());
    }

    [Fact]
    public void Angles_are_exact_from_the_smallest_to_half_a_turn()
    {
        // An arc cosine would fail here: the cosine of 1e-9 is 1 - 5e-19, which rounds to 1 and
        // gives an angle of 0.
        Assert.Equal(1e-9, Vector3D.Angle(Vector3D.Right, new(1, 1e-9, 0)), 1e-20);
        Assert.Equal(Math.PI, Vector3D.Angle(Vector3D.Right, Vector3D.Left));
        // A zero vector has no direction, and the angle is then 0, not NaN.
        Assert.Equal(0, Vector3D.Angle(Vector3D.Right, Vector3D.Zero));
        // The third vector is the axis seen from which the turn is counted, so reversing it
        // reverses the sign.
        Assert.Equal(Math.PI / 2, Vector3D.SignedAngle(Vector3D.Right, Vector3D.Up, Vector3D.Forward), 1e-15);
        Assert.Equal(-Math.PI / 2, Vector3D.SignedAngle(Vector3D.Right, Vector3D.Up, Vector3D.Back), 1e-15);
        Assert.Equal(Math.PI / 4, Vector4D.Angle(new(1, 0, 0, 0), new(1, 0, 0, 1)), 1e-15);
    }

    /// <summary>
    /// The segment runs from x = 0 to 10. The endless line would be 4 away in all three cases;
    /// beyond an end the distance is sqrt(3² + 4²) = 5.
    /// </summary>
    [Theory]
    [InlineData(-3, 4, 5)]
    [InlineData(5, 4, 4)]
    [InlineData(13, 4, 5)]
    public void The_nearest_place_of_a_segment_may_be_its_end(double x, double y, double distance)
    {
        Assert.Equal(distance, Vector3D.DistanceToSegment(new(x, y, 0), Vector3D.Zero, new(10, 0, 0)), 1e-12);
        Assert.Equal(distance, Vector4D.DistanceToSegment(new(x, y, 0, 0), default, new(10, 0, 0, 0)), 1e-12);
    }

    [Fact]
    public void Grid_places_are_cut_towards_zero_and_written_plainly()
    {
        // A floor would give -2 for -1.7, but the cast drops the fraction and gives -1.
        Assert.Equal(new Vector2I(-1, 2), (Vector2I)new Vector2(-1.7f, 2.9f));
        Assert.Equal("(3, -4)", new Vector2I(3, -4).ToString());
        Assert.Equal("(3, -4)", new Vector2I(3, -4).ToString("0"));
    }

    [Fact]
    public void A_quarter_turn_about_up_takes_right_to_back()
    {
        // The axis is three units long, so AngleAxis has to bring it to unit length or the results
        // would be scaled.
        var turn = QuaternionD.AngleAxis(Math.PI / 2, Vector3D.Up * 3);
        Near(Vector3D.Back, turn * Vector3D.Right);
        Near(Vector3D.Back, Vector3D.Right * turn);
        Near(Vector3D.Back, turn * Vector3.UnitX);
        // Double and single precision agree on every sign.
        Near(Vector3.Transform(Vector3.UnitX, (Quaternion)turn), turn * Vector3D.Right);
    }

    [Fact]
    public void Euler_angles_read_back_in_both_precisions()
    {
        var q = QuaternionD.EulerDeg(30, 40, -20);
        // The double version keeps a roll of -20, while the single one gives the same angle as
        // 340.
        Near(new(30, 40, -20), q.EulerAnglesD, 1e-12);
        Near(new(30, 40, 340), q.EulerAngles, 1e-4);
        Near(q * Vector3D.Forward, Vector3.Transform(Vector3.UnitZ, Rotations.Euler(30, 40, -20)), 1e-6);

        // Straight up and down yaw and roll can't be told apart, but the rotation is kept.
        foreach (var pitch in new[] { 90, -90 })
        {
            var steep = Rotations.Euler(pitch, 50, 20);
            var again = Rotations.Euler(steep.EulerDegrees());
            // A dot product of 1 or -1 means the same rotation, even where yaw and roll have been
            // divided differently.
            Assert.Equal(1, Math.Abs(Quaternion.Dot(steep, again)), 1e-5);
        }
    }

    [Fact]
    public void Axis_and_angle_come_back_as_the_shorter_turn()
    {
        // Three quarters of a turn come back as a quarter the other way: about the same axis with
        // a negative angle, or, from GetAxisAngleAbs, about the opposite axis with a positive one.
        var q = QuaternionD.AngleAxis(Math.PI * 3 / 2, Vector3D.Forward);
        q.GetAxisAngle(out var axis, out var angle);
        Near(Vector3D.Forward, axis);
        Assert.Equal(-Math.PI / 2, angle, 1e-12);
        q.GetAxisAngleAbs(out axis, out angle);
        Near(Vector3D.Back, axis);
        Assert.Equal(Math.PI / 2, angle, 1e-12);
    }

    [Fact]
    public void Looking_keeps_forward_and_up_in_every_direction()
    {
        // Each of the four ways from a matrix to a quaternion is taken by some of these.
        foreach (var forward in new Vector3D[] { new(0, 0, 1), new(0, 0, -1), new(1, 0, 0), new(0.6, -0.8, 0), new(-0.36, 0.48, -0.8), new(0, 0.6, -0.8) })
        {
            foreach (var up in new Vector3D[] { new(0.1, 1, 0.2), new(0.1, -1, 0.2), new(1, 0.2, 0.3) })
            {
                // The given up isn't perpendicular to forward, so it can't be kept exactly. Right
                // must be perpendicular to it, and the resulting up must lie on its side.
                var look = QuaternionD.LookRotation(forward, up);
                Near(forward, look * Vector3D.Forward);
                Assert.Equal(0, Vector3D.Dot(look * Vector3D.Right, up), 1e-12);
                Assert.True(Vector3D.Dot(look * Vector3D.Up, up) > 0);
                Near(forward, QuaternionD.SetUp(look, Vector3D.One) * Vector3D.Forward);
            }
        }
    }

    [Fact]
    public void Interpolation_takes_the_shorter_arc()
    {
        var from = QuaternionD.YRotation(0.2);
        var to = QuaternionD.YRotation(1.2);
        // Multiplying by -1 keeps the rotation but changes the sign of the dot product. Without
        // allowing for that, the middle would be 0.7 - π and look the opposite way.
        Near(QuaternionD.YRotation(0.7) * Vector3D.Forward, QuaternionD.Slerp(from, to * -1, 0.5) * Vector3D.Forward);
        Near(QuaternionD.YRotation(0.7) * Vector3D.Forward, QuaternionD.SlerpAbs(from, to * -1, 0.5) * Vector3D.Forward);
        // Here both ends are the same rotation with opposite signs. The R format compares every
        // digit, so the start must come back unchanged, sign included.
        Assert.Equal(from.ToString("R"), QuaternionD.Slerp(from, from * -1, 0).ToString("R"));
    }

    [Fact]
    public void An_upright_view_keeps_its_direction()
    {
        var tilted = QuaternionD.EulerDeg(20, 130, 35);
        // SetVertical takes away the roll of 35 degrees and leaves the direction of view; right is
        // level afterwards.
        var upright = QuaternionD.SetVertical(tilted, Vector3D.Up);
        Near(tilted * Vector3D.Forward, upright * Vector3D.Forward);
        Assert.Equal(0, (upright * Vector3D.Right).Y, 1e-12);
        Assert.True((upright * Vector3D.Up).Y > 0);
        // Nearly upside down it ends upside down, without a half turn.
        Assert.True((QuaternionD.SetVertical(QuaternionD.EulerDeg(20, 130, 170), Vector3D.Up) * Vector3D.Up).Y < 0);
    }

    [Fact]
    public void An_inverse_undoes_scale_as_well()
    {
        // The factor 3 makes the squared length 9. The conjugate alone would leave that factor in
        // the product, so Inverse has to divide by it.
        var q = QuaternionD.EulerDeg(10, 20, 30) * 3;
        Near(new(1, 2, 3), (q.Inverse() * q) * new Vector3D(1, 2, 3));
        Near(Vector3D.Up, QuaternionD.FromToRotation(new(0.6, 0.8, 0), Vector3D.Up) * new Vector3D(0.6, 0.8, 0));
    }

    /// <summary>
    /// The default tolerance suits results in double precision; comparisons with angles or vectors
    /// in single precision pass a wider one where needed.
    /// </summary>
    private static void Near(Vector3D expected, Vector3D actual, double tolerance = 1e-7) =>
        Assert.True(Vector3D.Distance(expected, actual) <= tolerance, $"expected {expected}, got {actual}");
}
