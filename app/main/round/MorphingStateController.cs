namespace Ostrel.NoctovaPro;

/// <summary>A face that grows out of nothing and shrinks back. The first picture of its sheet is the face at rest.</summary>
public class MorphingStateController : FLBStateController
{
    public AnimatedSprite morphingAnimation { get; set; } = null!;
    public override bool IsClickable { get; set; } = true;

    public override void ShowByDefault(bool setFirstFrame)
    {
        if (setFirstFrame)
        {
            // A change that was on its way when the button was hidden is forgotten.
            (morphingAnimation.AnimationFinished, IsClickable) = (null, true);
            morphingAnimation.Pause();
            morphingAnimation.Frame = 0;
        }

        morphingAnimation.SetActive(true);
    }

    public override void Show(Action? completion)
    {
        ShowByDefault(false);
        morphingAnimation.AnimationFinished = () => OnMorphingShowFinished(completion);
        IsClickable = false;
        morphingAnimation.Resume(false);
    }

    public override void Hide(Action? completion)
    {
        morphingAnimation.AnimationFinished = () => OnMorphingHideFinished(completion);
        IsClickable = false;
        morphingAnimation.Resume(true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        morphingAnimation.Frame = morphingAnimation.Frames - 1;
    }

    protected virtual void OnMorphingHideFinished(Action? completion)
    {
        morphingAnimation.SetActive(false);
        Finish(completion);
    }

    protected virtual void OnMorphingShowFinished(Action? completion) => Finish(completion);

    private void Finish(Action? completion)
    {
        morphingAnimation.AnimationFinished = null;
        IsClickable = true;
        completion?.Invoke();
    }
}
