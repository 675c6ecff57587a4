using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>No transition at all: the new side stands there at once.</summary>
internal sealed class InstantScenario : AnimationScenario
{
    public InstantScenario() => Time = 0;

    public override void UpdateZOrders(Control? from, Control? to) { }

    public override void Update(float progress) { }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        if (to != null)
            (to.BorderMin, to.BorderMax) = (Vector2.Zero, Vector2.Zero);
    }
}
