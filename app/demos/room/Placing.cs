using System.Numerics;

namespace Ostrel;

/// <summary>Places what is no control, and so has no layout.</summary>
internal sealed class Placing : Control
{
    private (Vector2, Vector2) _known;

    public Action<Vector2, Vector2> Place { get; set; } = static (_, _) => { };

    public override void OnLayout()
    {
        if ((ShownPosition, ShownSize) == _known || ShownSize.Y <= 0)
            return;
        _known = (ShownPosition, ShownSize);
        Place(ShownPosition, ShownSize);
    }
}
