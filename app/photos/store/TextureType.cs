namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>The pictures that a photo may have.</summary>
public enum TextureType
{
    /// <summary>The photo itself.</summary>
    Image = 0,

    /// <summary>What the camera saw, without the sky before it.</summary>
    Ar = 1,

    /// <summary>Where the sky is hidden, as in all masks by a bright red channel.</summary>
    SkyMask = 2,

    /// <summary>The same, as the mask service has found it.</summary>
    AiSkyMask = 3,
}
