namespace Ostrel.NoctovaPro;

/// <summary>The intro stands there at once: nobody has seen the main screen yet.</summary>
public sealed class OpenIntroScenario : AnimationScenario
{
    public OpenIntroScenario() => Time = 0;

    public Control? FloatingButtonControl { get; set; }

    public override void UpdateZOrders(Control? from, Control? to) => SetDepth(to, InFront);

    public override void Update(float progress) { }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        if (to != null)
            (to.BorderMin, to.BorderMax) = (default, default);
        FloatingButtonControl?.alpha = 0;
    }
}
