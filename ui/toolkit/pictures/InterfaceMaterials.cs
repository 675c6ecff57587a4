namespace Ostrel;

/// <summary>Materials for sprites that bring their own texture.</summary>
internal static class InterfaceMaterials
{
    /// <summary>For the pictures "drum" and "drum-flat" of "Textures/Interface".</summary>
    [Resource("Materials/Interface/drum")]
    private static Material Drum()
    {
        var material = new Material(Shader.Find("sprite-double"));
        material.Keyword("DRUM", true);
        return material;
    }

    /// <summary>For pictures that a <see cref="SpriteMask"/> weakens.</summary>
    [Resource("Materials/Interface/faded")]
    private static Material Faded() => new(Shader.Find("sprite+WORLD_MASK"));

    /// <summary>For pictures seen through a mask.</summary>
    [Resource("Materials/Interface/masked")]
    private static Material Masked() => new(Shader.Find("sprite-masked"));

    /// <summary>For pictures as they are.</summary>
    [Resource("Materials/SimpleColoredAlpha")]
    [Resource("Materials/Interface/picture")]
    private static Material Picture() => new(Shader.Find("sprite"));

    /// <summary>For pictures without holes.</summary>
    [Resource("Materials/SimpleColored")]
    private static Material Opaque() => new(Shader.Find("sprite+OPAQUE"));

    /// <summary>For a picture of the sky that a circle opens or closes.</summary>
    [Resource("Materials/Interface/shutter")]
    private static Material Shutter() => new(Shader.Find("shutter"));
}
