/*
 * Gives PanelChangeScenario the curves of an opening panel: from sinks to SunkScale and blurs
 * behind, while to slides in at 1.2 times its size and shrinks to 1.
 */
namespace Ostrel.NoctovaPro;

/// <summary>A panel comes in from the side over another one, which sinks back.</summary>
public sealed class OpenFromPanelScenario : PanelChangeScenario
{
    /// <summary>
    /// Mirrors CloseToPanelScenario in time: the 9 there lies 5 frames after Begins, this 17 lies 5
    /// frames before Rests, and the slopes change sign.
    /// </summary>
    private const int Middle = 17;

    /// <summary>Adds the tab that leads back.</summary>
    public Action? NavigationViewPush { get; set; }

    protected override Action? NavigationStep => NavigationViewPush;

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        base.PrepareAnimationParams(from, to);
        BehindScale = Spline((Begins, 1, 0), (Rests, SunkScale, 0));
        MovingScale = Spline((Begins, 1.2f, 0), (Middle, 1.1f, -0.741f), (Rests, 1, 0));
    }

    public override void UpdateRightBeforeAnimation(Control? from, Control? to) => ShowPictures(CustomFromCapture?.Invoke(from), CustomToCapture?.Invoke(to));

    protected override SimpleCubicHermiteSpline Slide(float place, float way) =>
        Spline((Begins, place + (Beyond * way), 0), (Middle, place + (MiddleShare * way), -MiddleSlope * Beyond * way), (Rests, place, 0));

    protected override void BlurBehind(Sprite? picture, float progress) => BlurIn(picture, progress, 0, BlurEnds);
}
