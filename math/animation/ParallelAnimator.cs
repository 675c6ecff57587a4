/*
 * Updates all its animators in each frame; those that have ended ignore the call, as
 * Animator.Update checks HasEnded. With no animators it has ended from the start.
 */
namespace Ostrel;

internal sealed class ParallelAnimator(Animator[] animators) : Animator
{
    public override bool HasEnded
    {
        get
        {
            foreach (var animator in animators)
                if (!animator.HasEnded)
                    return false;
            return true;
        }
    }

    protected override void UpdateImpl(float deltaTime)
    {
        foreach (var animator in animators)
            animator.Update(deltaTime);
    }
}
