/*
 * Turns distance and speed into a duration, then adds up frame times and hands the value reached
 * to the action in each update.
 */
namespace Ostrel;

internal sealed class LerpAnimator : Animator
{
    private readonly float _x0;
    private readonly float _x1;
    private readonly float _duration;
    private readonly Action<float> _action;
    private float _currentTime;

    public LerpAnimator(float x0, float x1, float speed, Action<float> action)
    {
        // At 0 it would never end, and below it would end before it began.
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(speed);
        (_x0, _x1, _duration, _action) = (x0, x1, MathF.Abs(x0 - x1) / speed, action);
    }

    public override bool HasEnded => _currentTime >= _duration;

    protected override void UpdateImpl(float deltaTime)
    {
        _currentTime += deltaTime;
        // From 2 to 6 at speed 2 takes 2 seconds: after 0.5 the action gets 3. The last call
        // passes _x1 itself, free of rounding.
        _action(HasEnded ? _x1 : _x0 + ((_x1 - _x0) * Math.Clamp(_currentTime / _duration, 0, 1)));
    }
}
