/*
 * Gives PanelChangeScenario the roles and curves of a closing panel: from is the moving picture in
 * front, and to grows from SunkScale to full size behind it while its blur goes.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The top panel leaves to the side, and the one below it comes forward.</summary>
public sealed class CloseToPanelScenario : PanelChangeScenario
{
    private const int Middle = 9;

    /// <summary>Takes the tabs away that aren't needed any more.</summary>
    public Action? NavigationViewPop { get; set; }

    protected override Action? NavigationStep => NavigationViewPop;

    public override void UpdateZOrders(Control? from, Control? to)
    {
        SetDepth(from, InFront);
        SetDepth(to, Behind);
    }

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        base.PrepareAnimationParams(from, to);
        BehindScale = Spline((Begins, SunkScale, 0), (Rests, 1, 0));
        MovingScale = Spline((Begins, 1, 0), (Middle, 1.1f, 0.741f), (Rests, 1.2f, 0));
    }

    public override void UpdateRightBeforeAnimation(Control? from, Control? to)
    {
        var leaving = CustomFromCapture?.Invoke(from);
        ShowPictures(CustomToCapture?.Invoke(to), leaving);
    }

    /// <summary>
    /// With a width of 1000 in portrait, place is 500 and way 1000, so the centre goes 500, 598,
    /// 1600. At the final scale of 1.2 the near edge then stands at 1600 - 600 = 1000, just out of
    /// view.
    /// </summary>
    protected override SimpleCubicHermiteSpline Slide(float place, float way) =>
        Spline((Begins, place, 0), (Middle, place + (MiddleShare * way), MiddleSlope * Beyond * way), (Rests, place + (Beyond * way), 0));

    protected override void BlurBehind(Sprite? picture, float progress) => BlurOut(picture, progress, 0, BlurEnds);
}
