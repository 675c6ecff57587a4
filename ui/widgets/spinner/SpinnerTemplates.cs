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
        (drum.uv_left, drum.back_uv_left) = (SharpStrip, Body);
    });

    [Resource("Templates/Interface/DrumFlat")]
    private static void DrumFlat(SceneObject root) => root.Add<Spinner>(drum =>
    {
        SetUp(drum, "drum-flat", new(240, StripWidth), new(StripLength, Body + StripWidth));
        drum.sliderType = Spinner.SliderType.HORIZONTAL;

        // At rest a long tick stands in the middle.
        drum.uv_left = 40;
        (drum.uv_top, drum.back_uv_top) = (SharpStrip, Body);
        (drum.back_uv_width, drum.back_uv_height) = (StripLength, StripWidth);
    });

    private static void SetUp(Spinner drum, string picture, Vector2 size, Vector2 pictureSize)
    {
        drum.material = Resources.Load<Material>("Materials/Interface/drum");
        (drum.textureFolder, drum.textureName, drum.uv_size) = ("Textures/Interface", picture, pictureSize);
        (drum.DesignSize, drum.colorTag, drum.roundPixel) = (size, "IconColor", true);
        (drum.uv_width, drum.uv_height, drum.uv_blur_levels) = (size.X, size.Y, BlurLevels);
    }
}
