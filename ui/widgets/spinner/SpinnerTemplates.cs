using System.Numerics;

namespace Ostrel;

/// <summary>The drums, upright and on their side, with the strips and the body of the pictures "drum" and "drum-flat".</summary>
internal static class SpinnerTemplates
{
    // Of the sharp strip, with the blurred ones before it and the body behind it.
    private const float StripWidth = 48;
    private const float StripLength = 640;
    private const int BlurLevels = 4;
    private const float SharpStrip = BlurLevels * StripWidth;
    private const float Body = SharpStrip + StripWidth;

    // A point of the strip for a point of the control: the strip keeps to the finger.
    [Resource("Templates/Interface/Drum")]
    private static void Drum(SceneObject root) => root.Add<Spinner>(drum =>
    {
        SetUp(drum, "drum", new(StripWidth, 160), new(Body + StripWidth, StripLength));
        (drum.UvLeft, drum.BackUvLeft) = (SharpStrip, Body);
    });

    [Resource("Templates/Interface/DrumFlat")]
    private static void DrumFlat(SceneObject root) => root.Add<Spinner>(drum =>
    {
        SetUp(drum, "drum-flat", new(240, StripWidth), new(StripLength, Body + StripWidth));
        drum.Direction = Spinner.SliderType.HORIZONTAL;

        // At rest a long tick stands in the middle.
        drum.UvLeft = 40;
        (drum.UvTop, drum.BackUvTop) = (SharpStrip, Body);
        (drum.BackUvWidth, drum.BackUvHeight) = (StripLength, StripWidth);
    });

    private static void SetUp(Spinner drum, string picture, Vector2 size, Vector2 pictureSize)
    {
        drum.Material = Resources.Load<Material>("Materials/Interface/drum");
        (drum.TextureFolder, drum.TextureName, drum.UvSize) = ("Textures/Interface", picture, pictureSize);
        (drum.DesignSize, drum.ColorTag, drum.RoundPixel) = (size, "IconColor", true);
        (drum.UvWidth, drum.UvHeight, drum.UvBlurLevels) = (size.X, size.Y, BlurLevels);
    }
}
