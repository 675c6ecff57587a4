namespace Ostrel;

/// <summary>What texts are drawn with: a font, and a material in place of the font's own.</summary>
public sealed record SpriteFontDefinition(Font? Font)
{
    private Material? _material;

    public Material? Material
    {
        get => _material ?? Font?.Material;
        set => _material = value;
    }

    public bool Equals(SpriteFontDefinition? other) => other != null && other.Font == Font;
    public override int GetHashCode() => Font?.GetHashCode() ?? 0;
}
