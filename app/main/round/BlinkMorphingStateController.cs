/*
 * Puts a looping blink sheet in place of the morphing sheet while the face rests.
 * OnMorphingShowFinished swaps the sheets once the face has grown; Hide swaps them back through
 * Leave, and the base class then shrinks the face.
 */
namespace Ostrel.NoctovaPro;

/// <summary>A face that lights up from time to time while it is shown.</summary>
public class BlinkMorphingStateController : MorphingStateController
{
    public AnimatedSprite BlinkAnimation { get; set; } = null!;

    public override void ShowByDefault(bool setFirstFrame)
    {
        base.ShowByDefault(setFirstFrame);
        // Drops a Hide that still waits for the blink, so that its completion can't run after this
        // reset.
        BlinkAnimation.AnimationFinished = null;
        BlinkAnimation.Pause();
        BlinkAnimation.SetActive(false);
    }

    public override void Hide(Action? completion)
    {
        if (!BlinkAnimation.IsPlaying)
        {
            Leave(completion);
            return;
        }

        // A blink that is playing ends first; completion runs only after the shrinking that
        // follows it.
        BlinkAnimation.AnimationFinished = () =>
        {
            BlinkAnimation.AnimationFinished = null;
            Leave(completion);
        };
    }

    protected override void OnMorphingShowFinished(Action? completion)
    {
        base.OnMorphingShowFinished(completion);
        MorphingAnimation.SetActive(false);
        BlinkAnimation.SetActive(true);
        BlinkAnimation.Play(true, true, true);
    }

    private void Leave(Action? completion)
    {
        BlinkAnimation.IsLooping = false;
        MorphingAnimation.SetActive(true);
        BlinkAnimation.SetActive(false);
        base.Hide(completion);
    }
}
