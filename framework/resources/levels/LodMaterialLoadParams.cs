namespace Ostrel;

/// <summary>A material and its textures, which lie below its name.</summary>
public sealed record LodMaterialLoadParams : LodResourceLoadParams
{
    public string? ShaderName { get; set; }

    /// <summary>Gets the textures in place of a new material, and stays the caller's.</summary>
    public Material? MaterialToFill { get; set; }

    /// <summary>How single textures are loaded, by their names such as "Night".</summary>
    public IReadOnlyDictionary<string, LodMaterialTextureLoadParams>? MaterialTextureNameToParams { get; set; }

    /// <summary>The textures to look for; the usual ones when empty.</summary>
    public IReadOnlyList<string>? MaterialTextureNames { get; set; }
}
