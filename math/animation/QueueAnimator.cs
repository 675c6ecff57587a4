/*
 * Updates the current animator and steps on once that has ended, so the next one begins a frame
 * later.
 */
namespace Ostrel;

internal sealed class QueueAnimator(Animator[] animators) : Animator
{
    private int _currentAnimatorIndex;

    public override bool HasEnded => _currentAnimatorIndex >= animators.Length;

    /// <summary>
    /// Valid only until the queue has ended; after that the index is past the array.
    /// </summary>
    public Animator CurrentAnimator => animators[_currentAnimatorIndex];

    protected override void UpdateImpl(float deltaTime)
    {
        CurrentAnimator.Update(deltaTime);
        if (CurrentAnimator.HasEnded)
            _currentAnimatorIndex++;
    }
}
