namespace Ostrel;

/// <summary>From the numbers of texture files to the formats that the engine draws.</summary>
public static class PluginFormatConverter
{
    /// <summary>None for a format that the engine doesn't draw; what has no name counts as 32-bit colour.</summary>
    public static PixelFormat? EngineFormat(int pluginFormat) => (PluginTextureFormat)pluginFormat switch
    {
        // The signed and two-channel forms have always been read as one plain channel.
        PluginTextureFormat.Alpha8 or PluginTextureFormat.EAC_R_SIGNED or PluginTextureFormat.EAC_RG => PixelFormat.R8,
        PluginTextureFormat.RGB24 => PixelFormat.Rgb8,
        PluginTextureFormat.RGBA32 => PixelFormat.Rgba8,
        PluginTextureFormat.DXT1 => PixelFormat.Bc1,
        PluginTextureFormat.DXT5 => PixelFormat.Bc3,
        PluginTextureFormat.RGBAHalf => PixelFormat.Half,
        PluginTextureFormat.RFloat => PixelFormat.RFloat,
        PluginTextureFormat.RGBAFloat => PixelFormat.Float,
        >= PluginTextureFormat.Alpha8 and <= PluginTextureFormat.ASTC_RGBA_12x12 => null,
        _ => PixelFormat.Rgba8,
    };
}
