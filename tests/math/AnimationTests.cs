/*
 * Checks the timing of the animated values. `StartAnimation` takes the target, the start, a curve
 * and a duration; each `Update` is given the time that has passed and returns the new value.
 * `OnFinish` comes one update after the target is reached, so that the final value is shown for a
 * frame first. Without a duration it comes within `StartAnimation` itself.
 */
using Xunit;

namespace Ostrel.Tests;

public class AnimationTests
{
    [Fact]
    public void A_value_arrives_first_and_tells_so_one_update_later()
    {
        var (value, calls) = (new AnimatedFloat(), 0);
        value.OnFinish = () => calls++;
        Assert.Equal(0, value.Update(1));

        value.StartAnimation(1, 0, Curve.Linear, 1);
        foreach (var expected in new[] { 0.25f, 0.5f, 0.75f, 1 })
        {
            Assert.Equal(expected, value.Update(0.25f));
            Assert.True(value.Processing);
        }

        Assert.Equal(0, calls);
        Assert.Equal(1, value.Update(0.25f));
        // One more update after the end must not call `OnFinish` again.
        value.Update(0.25f);
        Assert.Equal((1, false), (calls, value.Processing));
    }

    [Fact]
    public void No_time_means_done_at_once()
    {
        // NaN equals no result, so `seen` can be 7 only if the callback ran and found the value
        // already at its target.
        var (value, seen) = (new AnimatedDouble(), double.NaN);
        value.OnFinish = () => seen = value.Current;
        value.StartAnimation(7, 3, Curve.InQuad, 0);
        Assert.Equal((7, 7, 1, false), (seen, value.Current, value.Progress, value.Processing));

        // A duration that is not a number counts as none.
        value.StartAnimation(9, 3, Curve.InQuad, float.NaN);
        Assert.Equal(9, value.Update(0));
    }

    [Fact]
    public void A_callback_that_starts_again_gets_the_same_frame()
    {
        var value = new AnimatedFloat();
        value.OnFinish = () => value.StartAnimation(0, 1, Curve.Linear, 1);
        value.StartAnimation(1, 0, Curve.Linear, 0.5f);
        // The animation needs half a second; the rest of the 3 seconds is dropped and not given to
        // the next one.
        Assert.Equal(1, value.Update(3));
        // This update calls `OnFinish`, which starts the way back from 1 to 0, and the same
        // quarter second already counts for it: 1 - 0.25 = 0.75.
        Assert.Equal(0.75f, value.Update(0.25f));
    }

    [Fact]
    public void A_stopped_value_still_moves_but_is_silent()
    {
        var (value, calls) = (new AnimatedFloat(), 0);
        value.OnFinish = () => calls++;
        // Stopping before anything has started must not keep the next animation from running.
        value.StopAnimation();
        value.StartAnimation(1, 0, Curve.Linear, 1);
        value.Update(0.5f);
        value.StopAnimation();
        Assert.Equal((0.75f, 1, 1), (value.Update(0.25f), value.Update(1), value.Update(1)));
        // The two stops and the arrival make one call altogether.
        Assert.Equal(1, calls);
    }

    /// <summary>
    /// The columns hold the share at a quarter and at half of the time. `InOutQuad`, for example,
    /// gives 2 * 0.25 * 0.25 = 0.125, and an unknown curve is treated as linear.
    /// </summary>
    [Theory]
    [InlineData(Curve.NonLinear, 0.1464466f, 0.5f)]
    [InlineData(Curve.Linear, 0.25f, 0.5f)]
    [InlineData(Curve.InOutQuad, 0.125f, 0.5f)]
    [InlineData(Curve.InOutCubic, 0.0625f, 0.5f)]
    [InlineData(Curve.InQuad, 0.0625f, 0.25f)]
    [InlineData(Curve.OutQuad, 0.4375f, 0.75f)]
    [InlineData(Curve.InCubic, 0.015625f, 0.125f)]
    [InlineData(Curve.OutCubic, 0.578125f, 0.875f)]
    [InlineData((Curve)99, 0.25f, 0.5f)]
    public void Curves_lead_from_none_to_all(Curve curve, float quarter, float half)
    {
        float Share(float t) => AnimatedFloat.ProgressCurveValue(t, curve);
        Assert.Equal(0, Share(0), 1e-6f);
        Assert.Equal(quarter, Share(0.25f), 1e-6f);
        Assert.Equal(half, Share(0.5f), 1e-6f);
        Assert.Equal(1, Share(1), 1e-6f);
    }

    [Fact]
    public void Rotations_take_the_shorter_way()
    {
        var value = new AnimatedQuaternionD();
        // Times -1 a quaternion is the same rotation with the opposite sign. Blending it as it
        // stands would go the long way round; the short way is at 0.5 of the angle 1 after half
        // the time.
        value.StartAnimation(QuaternionD.YRotation(1) * -1, QuaternionD.Identity, Curve.Linear, 1);
        Assert.Equal(0.5, QuaternionD.Angle(QuaternionD.Identity, value.Update(0.5f)), 1e-7);
    }
}
