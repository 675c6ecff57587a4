namespace Ostrel;

// What is drawn into the sky has the window's scale too, unless the sky's picture has one of its own: then everything in it is as large as it was there.
public static partial class Utils
{
    // Small and big, rounded and not.
    private static readonly float[] _skyScales = new float[4];
    private static (int Width, int Height, float Scale, float Window) _skyScalesOf;

    /// <summary>Device pixels per point in the picture of the sky, for things of the small (0) or big (1) type. Controls have their own.</summary>
    public static float PixelScale(int type) => SkyScreen.PixelScale > 0 ? SkyScale(type) : WindowScale(type);

    /// <inheritdoc cref="PixelScale"/>
    public static float NotRoundedPixelScale(int type) => SkyScreen.PixelScale > 0 ? SkyScale(2 + type) : NotRoundedWindowScale(type);

    private static float SkyScale(int index)
    {
        // A photo that doesn't tell its window's scale counts as one of this window.
        var window = SkyScreen.WindowScale > 0 ? SkyScreen.WindowScale : Screen.Scale;
        var picture = (SkyScreen.Width, SkyScreen.Height, SkyScreen.PixelScale, window);
        if (picture == _skyScalesOf)
            return _skyScales[index];
        _skyScalesOf = picture;
        var big = BigScale(picture.Width, picture.Height, Screen.DpiOf(window));
        var small = Math.Min(big, SmallScale(picture.Width, picture.Height, Screen.DpiOf(window)));

        // The same window on a screen of another density.
        var growth = picture.PixelScale / Rounded(big, window);
        (_skyScales[0], _skyScales[1]) = (growth * Rounded(small, window), picture.PixelScale);
        (_skyScales[2], _skyScales[3]) = (growth * small, growth * big);
        return _skyScales[index];
    }
}
