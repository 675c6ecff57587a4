namespace Ostrel;

/// <summary>What texts are drawn with: a font, its face, and a material in place of the font's own.</summary>
public sealed record SpriteFontDefinition(Font? font, FontFace face = FontFace.Normal)
{
    private Material? _material;

    public Material? material
    {
        get => _material ?? font?.Material;
        set => _material = value;
    }

    public bool Equals(SpriteFontDefinition? other) => other != null && other.font == font && other.face == face;
    public override int GetHashCode() => HashCode.Combine(font, face);
}
