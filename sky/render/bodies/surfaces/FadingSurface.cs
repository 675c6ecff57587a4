namespace Ostrel.Sky;

/// <summary>A layer of light that fades in when it is shown, and out when it is hidden.</summary>
public abstract class FadingSurface : BaseSurface
{
    private const float FadeSeconds = 0.3f;

    private readonly AnimatedFloat _alpha = new();

    public override bool IsReady => true;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _alpha.StartAnimation(1, 1, Curve.NonLinear, 0);
    }

    public override void Show()
    {
        if (SceneObject.Active && !_alpha.Processing)
        {
            OnShowDone();
            return;
        }
        SceneObject.Active = true;
        _alpha.StartAnimation(1, _alpha.Current, Curve.NonLinear, FadeSeconds);
        _alpha.OnFinish = OnShowDone;
    }

    public override void Hide()
    {
        if (!SceneObject.Active && !_alpha.Processing)
        {
            OnHideDone();
            return;
        }
        _alpha.StartAnimation(0, _alpha.Current, Curve.NonLinear, FadeSeconds);
        _alpha.OnFinish = OnHideDone;
    }

    /// <summary>Takes the fade a frame on; the share of the light that is left of it.</summary>
    protected float Fade() => Opacity * (_alpha.Processing ? _alpha.Update(Clock.Delta) : _alpha.Current);
}
