namespace Ostrel.NoctovaPro;

/// <summary>A text, and close behind it another one.</summary>
public class PlaceLine : Control
{
    private const float Gap = 8;

    public SpriteText First { get; set; } = null!;
    public SpriteText Second { get; set; } = null!;

    public override void OnLayout()
    {
        base.OnLayout();
        var left = WholePixel(Math.Min(First.RealTextWidth + Gap, Size(true).X));
        if (Second.BorderMin.X != left)
            Second.BorderMin = Second.BorderMin with { X = left };
    }
}
