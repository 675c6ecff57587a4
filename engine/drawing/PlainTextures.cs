/*
 * Builds a few textures once and hands out the same shared instances by name.
 */
namespace Ostrel;

/// <summary>One-pixel textures that stand for those that a material doesn't have.</summary>
internal static class PlainTextures
{
    private static readonly Dictionary<string, Texture> _all = new()
    {
        ["white"] = Make(255, 255),
        ["black"] = Make(0, 255),
        ["clear"] = Make(0, 0),
        ["gray"] = Make(128, 255),
    };

    /// <summary>
    /// Throws for an unknown name; Has tells beforehand.
    /// </summary>
    public static Texture Get(string name) => _all[name];

    public static bool Has(string name) => _all.ContainsKey(name);

    /// <summary>
    /// One value serves red, green and blue, so only shades of gray can be made.
    /// </summary>
    private static Texture Make(byte color, byte alpha)
    {
        var texture = Texture.ForEngine(1, 1, PixelFormat.Rgba8);
        ((ReadOnlySpan<byte>)[color, color, color, alpha]).CopyTo(texture.Pixels());
        texture.KeepPixels();
        return texture;
    }
}
