/*
 * Sets its flag before calling the action, so one that throws isn't run again.
 */
namespace Ostrel;

internal sealed class SingleAnimator(Action action) : Animator
{
    private bool _hasEnded;

    public override bool HasEnded => _hasEnded;

    protected override void UpdateImpl(float deltaTime)
    {
        _hasEnded = true;
        action();
    }
}
