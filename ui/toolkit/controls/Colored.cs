namespace Ostrel;

/// <summary>A control that is drawn in a colour; its tag names that colour in the style sheet.</summary>
public class Colored : Control
{
    public Color Color { get; set; } = new(1, 1, 1);

    /// <summary>What is drawn in the end, opacity included.</summary>
    public Color FinalColor { get; protected set; } = new(1, 1, 1);

    /// <summary>Key of the style sheet; empty for none.</summary>
    public string ColorTag { get; set; } = "";

    /// <summary>The style sheet leaves the colour alone.</summary>
    public bool BlockColor { get; set; }

    public virtual void ColorizeByTag(Func<string, Color> colorByKey)
    {
        if (ColorTag.Length > 0 && !BlockColor)
            Color = colorByKey(ColorTag);
    }
}
