/*
 * Serves three square textures under resource names that end in 0, 1 and 2, so that a test can
 * have them joined into the levels of one texture.
 */
namespace Ostrel.Tests;

/// <summary>Pictures of 2, 4 and 8 pixels, filled with their numbers.</summary>
internal static class NumberedPictures
{
    [Resource("Test/Numbers/0")]
    private static Texture Smallest() => Make(0);

    [Resource("Test/Numbers/1")]
    private static Texture Middle() => Make(1);

    [Resource("Test/Numbers/2")]
    private static Texture Largest() => Make(2);

    /// <summary>
    /// Shifting doubles the side with each number, so each picture has half the side of the next,
    /// as neighbouring levels must.
    /// </summary>
    private static Texture Make(byte number)
    {
        var texture = new Texture(2 << number, 2 << number, PixelFormat.Rgba8);
        texture.Pixels().Fill(number);
        return texture;
    }
}
