namespace Ostrel;

/// <summary>Draws a picture centred on its object.</summary>
public sealed class SpriteRenderer : Renderer
{
    public AtlasImage Image { get; set; }
    public Color Color { get; set; } = new(1, 1, 1);
    public override Bounds Bounds => throw new NotImplementedException();
}
