namespace Ostrel;

/// <summary>A value that moves from a source to a target in a given time. Its owner advances it once a frame and is told when it has arrived.</summary>
/// <remarks>
/// The frame in which it arrives returns exactly the target while <see cref="Processing"/> is still true; the next <see cref="Update"/> raises
/// <see cref="OnFinish"/>. Main thread only, allocates nothing.
/// </remarks>
public abstract class AnimatedEntity<T>
{
    /// <summary>May be written while it runs: the value goes on towards the new target from the same source.</summary>
    public T target = default!;
    public T src = default!;

    /// <summary>One callback; it may start the next animation of the same value, which then advances in the same frame.</summary>
    public OnFinishDelegate? OnFinish;

    private T current = default!;
    private float time;
    private float progress;
    private float wholeTime = 1;
    private bool processing;
    private Curve curve;

    public delegate void OnFinishDelegate();

    /// <summary>From the start until the owner has been told of the end.</summary>
    public bool Processing => processing;
    public T Current => current;

    /// <summary>The eased share of the way.</summary>
    public float Progress => progress;

    /// <summary>The share of the time that has passed.</summary>
    public float PartElapsed => 1 - time;
    public float PartLeft => time;

    /// <summary>Starts, or starts anew; a callback still due is dropped. With a time of exactly 0 it arrives and calls back before this returns.</summary>
    /// <param name="animationTime">Seconds.</param>
    public void StartAnimation(T targetEntity, T srcEntity, Curve animationCurve, float animationTime)
    {
        time = 1;
        progress = 0;
        target = targetEntity;
        src = srcEntity;
        current = srcEntity;
        wholeTime = animationTime;
        curve = animationCurve;
        processing = true;
        if (animationTime == 0)
        {
            Arrive();
            StopAnimation();
        }
    }

    /// <summary>Advances by the seconds of this frame.</summary>
    public T Update(float deltaTime)
    {
        if (time == 0)
        {
            // The callback may start a new animation: what follows belongs to that one then.
            StopAnimation();
        }

        if (time == 0)
        {
            return current = target;
        }

        time = wholeTime > 0 ? Math.Max(time - (deltaTime / wholeTime), 0) : 0;
        if (time > 0)
        {
            progress = ProgressCurveValue(1 - time, curve);
            current = Interpolate(src, target, 1 - progress, progress);
        }
        else
        {
            Arrive();
        }

        return current;
    }

    /// <summary>
    /// Ends it here and tells the owner. To hold the value, write it to <see cref="src"/> and <see cref="target"/> first: updates still move it.
    /// </summary>
    public void StopAnimation()
    {
        if (processing)
        {
            processing = false;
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
        time = 0;
        progress = 1;
        current = target;
    }
}
