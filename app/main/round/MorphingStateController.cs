namespace Ostrel.NoctovaPro;

/// <summary>A face that grows out of nothing and shrinks back. The first picture of its sheet is the face at rest.</summary>
public class MorphingStateController : FLBStateController
{
    public AnimatedSprite MorphingAnimation { get; set; } = null!;
    public override bool IsClickable { get; set; } = true;

    public override void ShowByDefault(bool setFirstFrame)
    {
        if (setFirstFrame)
        {
            // A change that was on its way when the button was hidden is forgotten.
            (MorphingAnimation.AnimationFinished, IsClickable) = (null, true);
            MorphingAnimation.Pause();
            MorphingAnimation.Frame = 0;
        }

        MorphingAnimation.SetActive(true);
    }

    public override void Show(Action? completion)
    {
        ShowByDefault(false);
        MorphingAnimation.AnimationFinished = () => OnMorphingShowFinished(completion);
        IsClickable = false;
        MorphingAnimation.Resume(false);
    }

    public override void Hide(Action? completion)
    {
        MorphingAnimation.AnimationFinished = () => OnMorphingHideFinished(completion);
        IsClickable = false;
        MorphingAnimation.Resume(true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MorphingAnimation.Frame = MorphingAnimation.Frames - 1;
    }

    protected virtual void OnMorphingHideFinished(Action? completion)
    {
        MorphingAnimation.SetActive(false);
        Finish(completion);
    }

    protected virtual void OnMorphingShowFinished(Action? completion) => Finish(completion);

    private void Finish(Action? completion)
    {
        MorphingAnimation.AnimationFinished = null;
        IsClickable = true;
        completion?.Invoke();
    }
}
