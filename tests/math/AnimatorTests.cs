/*
 * Checks the steps that `Animator` builds: `Single` runs an action once, `Lerp` goes from one
 * value to another at a speed per second, `Queue` runs steps in turn and `Parallel` runs them side
 * by side. The caller gives each `Update` the time that has passed, until `HasEnded` is true.
 */
using Xunit;

namespace Ostrel.Tests;

public class AnimatorTests
{
    [Fact]
    public void Steps_run_one_after_another_and_pass_no_time_on()
    {
        var calls = new List<string>();
        var queue = Animator.Queue(
            Animator.Single(() => calls.Add("begin")),
            Animator.Lerp(2, 2, 1, _ => calls.Add("never")),
            Animator.Lerp(0, 10, 5, x => calls.Add($"{x}")),
            Animator.Lerp(1, 0, 4, x => calls.Add($"{x}")));
        var frames = 0;
        // Seven frames: one for the action, one for the Lerp without a distance, four from 0 to 10
        // in steps of 5 * 0.5, and one for the last, which would move by 2 but stops at 0.
        for (; !queue.HasEnded; frames++)
            queue.Update(0.5f);
        queue.Update(0.5f);

        Assert.Equal(["begin", "2.5", "5", "7.5", "10", "0"], calls);
        Assert.Equal(7, frames);
    }

    [Fact]
    public void Two_steps_of_a_quarter_second_take_six_frames_of_a_tenth()
    {
        var queue = Animator.Queue(Animator.Lerp(0, 1, 4, _ => { }), Animator.Lerp(0, 1, 4, _ => { }));
        var frames = 0;
        for (; !queue.HasEnded; frames++)
            queue.Update(0.1f);
        // Each step shows 0.4, 0.8 and 1. The time left over in its third frame is lost; if it
        // were passed on, five frames would do.
        Assert.Equal(6, frames);
    }

    [Fact]
    public void A_group_ends_with_its_last_step_and_leaves_the_others_alone()
    {
        var (once, values) = (0, new List<float>());
        var group = Animator.Parallel(Animator.Single(() => once++), Animator.Lerp(1, 0, 1, values.Add));
        for (var i = 0; i < 4; i++)
        {
            // Asked before the update: the Lerp needs two updates of half a second, so the group
            // has ended from the third pass on, and further updates change nothing.
            Assert.Equal(i >= 2, group.HasEnded);
            group.Update(0.5f);
        }

        Assert.Equal(1, once);
        Assert.Equal([0.5f, 0], values);
        // A group without steps has ended from the start, so waiting for it doesn't hang.
        Assert.True(Animator.Parallel().HasEnded && Animator.Queue().HasEnded);
    }

    /// <summary>
    /// Without a positive speed the target would not be reached, so the step is refused when it is
    /// made.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void A_step_without_speed_is_refused(float speed) =>
        Assert.Throws<ArgumentOutOfRangeException>(() => Animator.Lerp(0, 1, speed, _ => { }));
}
