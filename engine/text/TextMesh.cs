namespace Ostrel;

/// <summary>Draws a text. <see cref="Factor"/> 10 at size n makes it n units high.</summary>
public sealed class TextMesh : Renderer
{
    public string Text { get; set; } = "";
    public TextStyle Style { get; set; }
    public float Factor { get; set; } = 10;
    public float LineSpacing { get; set; } = 1;
    public Anchor Anchor { get; set; }
    public Color Color { get; set; } = new(1, 1, 1);
    public override Bounds Bounds => throw new NotImplementedException();
}
