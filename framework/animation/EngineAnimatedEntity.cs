using System.Collections;

namespace Ostrel;

/// <summary>An animated value that drives itself: from frame to frame it tells its value, and at the end that it has arrived.</summary>
public class EngineAnimatedEntity<T, U> where U : AnimatedEntity<T>, new()
{
    private readonly U _animation = new();
    private readonly Action<T>? _animationUpdate;
    private readonly Component _owner;
    private int _animationId;

    /// <param name="initialValue">Told at once.</param>
    /// <param name="animationUpdate">Told every value.</param>
    /// <param name="owner">While it runs, the animation does.</param>
    public EngineAnimatedEntity(T initialValue, Action<T>? animationUpdate, Component owner)
    {
        if (!owner.IsAlive())
            throw new ArgumentException("The owner is missing", nameof(owner));
        (_animationUpdate, _owner) = (animationUpdate, owner);
        ChangeValue(initialValue, 0, null);
    }

    public T Target { get; set; } = default!;

    /// <summary>Written, it changes at once.</summary>
    public T Value
    {
        get => _animation.Current;
        set => ChangeValue(value, 0, null);
    }

    /// <param name="targetValue">Where to go from the present value.</param>
    /// <param name="animationDuration">Seconds.</param>
    /// <param name="completion">True on arrival, false when another change came in between.</param>
    public void ChangeValue(T targetValue, float animationDuration, Action<bool>? completion)
    {
        Target = targetValue;
        _owner.Run(Animate(_animation.Current, targetValue, animationDuration, completion));
    }

    private IEnumerator Animate(T source, T destination, float duration, Action<bool>? completion)
    {
        var id = ++_animationId;
        _animation.StartAnimation(destination, source, Curve.NonLinear, duration);
        var value = source;
        while (_animation.Processing)
        {
            _animationUpdate?.Invoke(value);
            yield return null;
            if (id != _animationId)
            {
                completion?.Invoke(false);
                yield break;
            }
            value = _animation.Update(Clock.Delta);
        }
        _animationUpdate?.Invoke(destination);
        completion?.Invoke(true);
    }
}
