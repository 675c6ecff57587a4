namespace Ostrel;

/// <summary>One texture.</summary>
public record LodTextureLoadParams : LodSimpleResourceLoadParams
{
    /// <summary>The ending of texture files; the usual one when empty.</summary>
    public string? TextureFormat { get; set; }
}
