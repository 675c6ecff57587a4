namespace Ostrel.NoctovaPro;

/// <summary>A text, and close behind it another one.</summary>
public class PlaceLine : Control
{
    private const float Gap = 8;

    public SpriteText first { get; set; } = null!;
    public SpriteText second { get; set; } = null!;

    public override void OnLayout()
    {
        base.OnLayout();
        var left = WholePixel(Math.Min(first.RealTextWidth + Gap, Size(true).X));
        if (second.BorderMin.X != left)
            second.BorderMin = second.BorderMin with { X = left };
    }
}
