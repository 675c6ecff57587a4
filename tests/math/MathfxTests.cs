/*
 * Checks the float helpers for angles, damping, crossing segments and matrices. Angles are in
 * radians except where a method names degrees, and the cases favour the jump at a full turn. The
 * methods under test get their state through arguments, so the class needs no shared collection.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class MathfxTests
{
    /// <summary>
    /// From 0.1 to 6.2 is 6.1 forwards but only 6.1 - 6.283 = -0.183 backwards, so the turn is
    /// negative.
    /// </summary>
    [Theory]
    [InlineData(0.1f, 1, 1, 0.9f)]
    [InlineData(0.1f, 6.2f, -1, -0.1831853f)]
    [InlineData(6.2f, 0.1f, 1, 0.1831853f)]
    [InlineData(-3, 2, -1, -1.2831853f)]
    public void Angles_turn_the_shorter_way(float from, float to, int direction, float turn)
    {
        Assert.Equal(direction, Mathfx.RotateDirection(from, to));
        Assert.Equal(turn, Mathfx.CorrectFromAngle2(from, to), 1e-5f);
        // The corrected start lies a plain subtraction away from the target, even if that takes it
        // outside one turn.
        Assert.Equal(to - turn, Mathfx.CorrectFromAngle(from, to), 1e-5f);
    }

    [Fact]
    public void Means_and_neighbours_reach_across_zero()
    {
        Assert.Equal(5, Mathfx.RecalcMediumAngleInDegrees(350, 20, 0.5f), 1e-3f);
        // The fraction weighs the first angle: 350 counts as -10, so a third of -10 and two thirds
        // of 20 make 10.
        Assert.Equal(10, Mathfx.RecalcMediumAngleInDegrees(350, 20, 1 / 3f), 1e-3f);
        // The second angle is moved by a full turn to lie nearest the first.
        Assert.Equal(6.2f - MathF.Tau, Mathfx.FindNearestAngle(0.1f, 6.2f));
        Assert.Equal(0.1f + MathF.Tau, Mathfx.FindNearestAngle(6.2f, 0.1f));
    }

    [Fact]
    public void A_damped_value_arrives_without_passing_its_target()
    {
        var (value, speed, frames) = (1f, 0f, 0);
        var last = value;
        // Speed is carried from frame to frame by reference. The method returns true once it has
        // set the value to exactly 10 and the speed to 0.
        while (!Mathfx.SmoothDamp(ref value, 10, ref speed, 0.3f, 1 / 60f))
        {
            Assert.InRange(value, last, 10);
            last = value;
            // The upper bound also ends the loop should the value never arrive.
            Assert.InRange(++frames, 1, 200);
        }

        Assert.Equal((10, 0), (value, speed));
        Assert.InRange(frames, 10, 100);
    }

    /// <summary>
    /// The second segment meets the diagonal at (2, 2), before the first one starts at (3, 3). The
    /// third lies along the same line, which counts as no crossing.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 10, 0, true)]
    [InlineData(0, 4, 4, 0, false)]
    [InlineData(1, 1, 11, 11, false)]
    public void Lines_cross_only_within_their_ends(float x3, float y3, float x4, float y4, bool cross)
    {
        var point = default(Vector2);
        Assert.Equal(cross, Mathfx.FasterLineSegmentIntersection(new(3, 3), new(10, 10), new(x3, y3), new(x4, y4)));
        Assert.Equal(cross, Mathfx.LineIntersection(new(3, 3), new(10, 10), new(x3, y3), new(x4, y4), ref point));
        Assert.Equal(cross ? new(5.5f, 5.5f) : default, point);
    }

    [Fact]
    public void Rotations_come_out_of_matrices()
    {
        // Half a turn and more included, where one of the four roots is zero.
        foreach (var q in new[] { Rotations.Euler(20, 130, 35), Rotations.Euler(0, 180, 0), Rotations.Euler(170, 10, -100) })
        {
            // A quaternion and its negative are the same rotation, so only the size of the product
            // matters.
            Assert.Equal(1, Math.Abs(Quaternion.Dot(q, Mathfx.QuaternionFromMatrix(Matrix4.Rotation(q)))), 1e-5f);
        }

        var place = Matrix4.Place(new(1, 2, 3), Rotations.Euler(20, 30, 35), new(4));
        Assert.Equal(new(1, 2, 3), place.CalcPosition());
        Assert.Equal(4, place.CalcScale().Y, 1e-5f);
        // Half a height of 1 at distance 1 is 45 degrees, and 4 by 2 is an aspect of 2, so both
        // matrices must agree.
        Assert.Equal(Matrix4.Perspective(90, 2, 1, 50)[0, 0], Matrix4x4Extensions.PerspectiveOffCenter(-2, 2, -1, 1, 1, 50)[0, 0], 1e-6f);
        // Each shear adds the other two coordinates, weighted 2 and 3: here 1 + 2 * 2 + 3 * 3 =
        // 14.
        Assert.Equal(new(14, 2, 3), Matrix4x4Extensions.ShearingX(2, 3).Point(new(1, 2, 3)));
        Assert.Equal(new(1, 13, 3), Matrix4x4Extensions.ShearingY(2, 3).Point(new(1, 2, 3)));
        Assert.Equal(new(1, 2, 11), Matrix4x4Extensions.ShearingZ(2, 3).Point(new(1, 2, 3)));
    }
}
