namespace Ostrel;

/// <summary>Plain grey pictures of the sizes in which galleries show photos, for those that aren't there yet.</summary>
internal static class Placeholders
{
    private const byte Grey = 88;

    [Resource("Textures/Gallery/dummy_142")]
    private static Texture Tiny() => Make(142);

    [Resource("Textures/Gallery/dummy_210")]
    private static Texture Small() => Make(210);

    [Resource("Textures/Gallery/dummy_480")]
    private static Texture Medium() => Make(480);

    [Resource("Textures/Gallery/dummy_1024")]
    private static Texture Large() => Make(1024);

    private static Texture Make(int side)
    {
        var texture = new Texture(side, side, PixelFormat.Rgb8);
        texture.Pixels().Fill(Grey);
        return texture;
    }
}
