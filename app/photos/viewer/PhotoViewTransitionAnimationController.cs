/*
 * Runs a single value between photo and editor, which the picture tab reads in its layout and
 * others can follow through the events. StartAnimation sets the direction and OnUpdate moves the
 * value on; Init drops a running animation and returns to rest.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The way between a photo and its editor, for all that moves with it.</summary>
public sealed class PhotoViewTransitionAnimationController : Component
{
    private const float LongestFrame = 0.025f;

    private AnimatedFloat _animation = new();

    public delegate void TransitionAnimationHandler(bool toEditor);

    public event TransitionAnimationHandler? AnimationStarted;
    public event TransitionAnimationHandler? AnimationEnded;

    /// <summary>It rests at the photo again.</summary>
    public event Action? AnimationInitialized;

    public bool Processing => _animation.Processing;

    /// <summary>0 the photo, 1 the editor.</summary>
    public float Current => _animation.Current;

    public void Init()
    {
        _animation.StopAnimation();
        _animation = new();
        AnimationInitialized?.Invoke();
    }

    /// <param name="time">Seconds.</param>
    public void StartAnimation(float target, float src, float time, Action? onFinish)
    {
        // Edit goes from 0 to 1 and gives true, the way back from 1 to 0 gives false.
        var toEditor = target >= src;
        AnimationStarted?.Invoke(toEditor);
        _animation.OnFinish = () =>
        {
            // Removed before the callbacks run, so that a new animation started in one of them
            // keeps its own handler.
            _animation.OnFinish = null;
            AnimationEnded?.Invoke(toEditor);
            onFinish?.Invoke();
        };
        _animation.StartAnimation(target, src, Curve.Linear, time);
    }

    protected override void OnUpdate()
    {
        // A slow frame counts for 0.025 seconds at most, so a transition of 0.3 seconds takes at
        // least 12 updates and isn't skipped when loading has held up a frame.
        if (_animation.Processing)
            _animation.Update(Math.Min(Clock.Delta, LongestFrame));
    }
}
