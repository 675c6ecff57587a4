namespace Ostrel;

/// <summary>What a mesh is drawn with: usually a material as it is, else another shader that reads the material's values.</summary>
internal readonly record struct Look(MaterialValues Values, ShaderFile? File, ulong Keywords, int Pass)
{
    public Look(Material material, int pass = 0)
        : this(material.Values, material.Shader.File, material.Values.KeywordMask | (material.Shader.File?.GlobalKeywords ?? 0), pass) { }

    /// <summary>Takes the place of the material's own _MainTex.</summary>
    public Texture? MainTexture { get; init; }

    public bool IsInDepthGroup { get; init; }

    /// <summary>One point for every fourth vertex.</summary>
    public bool AsPoints { get; init; }

    /// <summary>Small meshes that look like this may be moved into the world and drawn as one.</summary>
    public bool CanBeBatched => File!.Head.Batches && !AsPoints && IndexCount < 0;

    public int FirstIndex { get; init; }

    /// <summary>How much of the triangle group; all when negative.</summary>
    public int IndexCount { get; init; } = -1;
}
