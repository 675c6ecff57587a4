namespace Ostrel;

/// <summary>A part of a card's column. What it holds grows no wider than people like to read, and stands in the middle then.</summary>
public sealed class CardRow : Control
{
    private const float Widest = 640;

    public override void Layout(Control? parent)
    {
        Centre(this, parent);
        base.Layout(parent);
    }

    public static void Centre(Control control, Control? parent)
    {
        var side = parent == null ? 0 : control.WholePixel(Math.Max(0, (parent.Size(true).X - Widest) / 2));
        (control.BorderMin, control.BorderMax) = (control.BorderMin with { X = side }, control.BorderMax with { X = side });
    }
}
