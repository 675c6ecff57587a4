namespace Ostrel;

/// <summary>What texts are drawn with: a font, and a material in place of the font's own.</summary>
public sealed record SpriteFontDefinition(Font? font)
{
    private Material? _material;

    public Material? material
    {
        get => _material ?? font?.Material;
        set => _material = value;
    }

    public bool Equals(SpriteFontDefinition? other) => other != null && other.font == font;
    public override int GetHashCode() => font?.GetHashCode() ?? 0;
}
