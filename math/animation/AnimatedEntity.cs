namespace Ostrel;

/// <summary>A value that moves from a source to a target in a given time. Its owner advances it once a frame and is told when it has arrived.</summary>
/// <remarks>
/// The frame in which it arrives returns exactly the target while <see cref="Processing"/> is still true; the next <see cref="Update"/> raises
/// <see cref="OnFinish"/>. Main thread only, allocates nothing.
/// </remarks>
public abstract class AnimatedEntity<T>
{
    /// <summary>May be written while it runs: the value goes on towards the new target from the same source.</summary>
    public T Target = default!;
    public T Src = default!;

    /// <summary>One callback; it may start the next animation of the same value, which then advances in the same frame.</summary>
    public OnFinishDelegate? OnFinish;

    private T _current = default!;
    private float _time;
    private float _progress;
    private float _wholeTime = 1;
    private bool _processing;
    private Curve _curve;

    public delegate void OnFinishDelegate();

    /// <summary>From the start until the owner has been told of the end.</summary>
    public bool Processing => _processing;
    public T Current => _current;

    /// <summary>The eased share of the way.</summary>
    public float Progress => _progress;

    /// <summary>The share of the time that has passed.</summary>
    public float PartElapsed => 1 - _time;
    public float PartLeft => _time;

    /// <summary>Starts, or starts anew; a callback still due is dropped. With a time of exactly 0 it arrives and calls back before this returns.</summary>
    /// <param name="animationTime">Seconds.</param>
    public void StartAnimation(T targetEntity, T srcEntity, Curve animationCurve, float animationTime)
    {
        _time = 1;
        _progress = 0;
        Target = targetEntity;
        Src = srcEntity;
        _current = srcEntity;
        _wholeTime = animationTime;
        _curve = animationCurve;
        _processing = true;
        if (animationTime == 0)
        {
            Arrive();
            StopAnimation();
        }
    }

    /// <summary>Advances by the seconds of this frame.</summary>
    public T Update(float deltaTime)
    {
        if (_time == 0)
        {
            // The callback may start a new animation: what follows belongs to that one then.
            StopAnimation();
        }

        if (_time == 0)
        {
            return _current = Target;
        }

        _time = _wholeTime > 0 ? Math.Max(_time - (deltaTime / _wholeTime), 0) : 0;
        if (_time > 0)
        {
            _progress = ProgressCurveValue(1 - _time, _curve);
            _current = Interpolate(Src, Target, 1 - _progress, _progress);
        }
        else
        {
            Arrive();
        }

        return _current;
    }

    /// <summary>
    /// Ends it here and tells the owner. To hold the value, write it to <see cref="Src"/> and <see cref="Target"/> first: updates still move it.
    /// </summary>
    public void StopAnimation()
    {
        if (_processing)
        {
            _processing = false;
            OnFinish?.Invoke();
        }
    }

    /// <summary>The eased share of the way for a share of the time.</summary>
    public static float ProgressCurveValue(float t, Curve curve) => curve switch
    {
        Curve.NonLinear => 0.5f + (0.5f * MathF.Cos((1 - t) * MathF.PI)),
        Curve.InOutQuad => t < 0.5f ? 2 * t * t : ((4 - (2 * t)) * t) - 1,
        Curve.InOutCubic => t < 0.5f ? 4 * t * t * t : ((t - 1) * ((2 * t) - 2) * ((2 * t) - 2)) + 1,
        Curve.InQuad => t * t,
        Curve.OutQuad => (2 - t) * t,
        Curve.InCubic => t * t * t,
        Curve.OutCubic => ((t - 1) * (t - 1) * (t - 1)) + 1,
        _ => t,
    };

    protected abstract T Interpolate(T x1, T x2, float alpha1, float alpha2);

    private void Arrive()
    {
        _time = 0;
        _progress = 1;
        _current = Target;
    }
}
