namespace Ostrel;

/// <summary>A step of a scripted animation: its owner builds a tree of them and updates the root in every frame until it has ended.</summary>
/// <remarks>It runs once. What is left of a frame when a step ends isn't passed on to the next one.</remarks>
public abstract class Animator
{
    public abstract bool HasEnded { get; }

    /// <summary>Runs an action once.</summary>
    public static Animator Single(Action action) => new SingleAnimator(action);

    /// <summary>Hands over every value on the way from one number to another, and at last exactly that one.</summary>
    /// <param name="speed">Units a second, above 0 in both directions.</param>
    public static Animator Lerp(float x0, float x1, float speed, Action<float> action) => new LerpAnimator(x0, x1, speed, action);

    /// <summary>One after another, one of them in a frame.</summary>
    public static Animator Queue(params Animator[] animators) => new QueueAnimator(animators);

    /// <summary>Side by side, until the last one has ended.</summary>
    public static Animator Parallel(params Animator[] animators) => new ParallelAnimator(animators);

    /// <param name="deltaTime">Seconds of this frame.</param>
    public void Update(float deltaTime)
    {
        if (!HasEnded)
            UpdateImpl(deltaTime);
    }

    /// <summary>Comes only while it hasn't ended.</summary>
    protected abstract void UpdateImpl(float deltaTime);
}
