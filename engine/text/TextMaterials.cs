namespace Ostrel;

/// <summary>Materials for texts that fade by a material or behind a mask, or move along a line; for others a font has its own.</summary>
internal static class TextMaterials
{
    [Resource("Materials/TaggedTextWithAlpha")]
    private static Material WithAlpha() => Make("text+ALPHA");

    [Resource("Materials/TextWithMask")]
    private static Material WithMask() => Make("text+WORLD_MASK");

    [Resource("Materials/ScrollingText")]
    private static Material Scrolling() => Make("text+SCROLL");

    private static Material Make(string shader)
    {
        var material = Material.ForEngine(shader);
        material.Set("_MainTex", GlyphAtlas.Texture);
        return material;
    }
}
