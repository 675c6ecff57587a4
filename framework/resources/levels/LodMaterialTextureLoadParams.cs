using System.Numerics;

namespace Ostrel;

/// <summary>One texture of a material, and how it lies on it.</summary>
public sealed record LodMaterialTextureLoadParams : LodTextureLoadParams
{
    public Vector2? TextureOffset { get; set; }

    public Vector2? TextureScale { get; set; }
}
