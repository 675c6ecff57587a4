namespace Ostrel.NoctovaPro;

/// <summary>A face that lights up from time to time while it is shown.</summary>
public class BlinkMorphingStateController : MorphingStateController
{
    public AnimatedSprite blinkAnimation { get; set; } = null!;

    public override void ShowByDefault(bool setFirstFrame)
    {
        base.ShowByDefault(setFirstFrame);
        blinkAnimation.AnimationFinished = null;
        blinkAnimation.Pause();
        blinkAnimation.SetActive(false);
    }

    public override void Hide(Action? completion)
    {
        if (!blinkAnimation.IsPlaying)
        {
            Leave(completion);
            return;
        }

        blinkAnimation.AnimationFinished = () =>
        {
            blinkAnimation.AnimationFinished = null;
            Leave(completion);
        };
    }

    protected override void OnMorphingShowFinished(Action? completion)
    {
        base.OnMorphingShowFinished(completion);
        morphingAnimation.SetActive(false);
        blinkAnimation.SetActive(true);
        blinkAnimation.Play(true, true, true);
    }

    private void Leave(Action? completion)
    {
        blinkAnimation.IsLooping = false;
        morphingAnimation.SetActive(true);
        blinkAnimation.SetActive(false);
        base.Hide(completion);
    }
}
