namespace Ostrel;

/// <summary>The drum, with the strips and the body of the picture "drum".</summary>
internal static class SpinnerTemplates
{
    // Of the sharp strip, with the blurred ones to its left and the body to its right.
    private const float StripWidth = 48;
    private const int BlurLevels = 4;

    [Resource("Templates/Interface/Drum")]
    private static void Drum(SceneObject root) => root.Add<Spinner>(drum =>
    {
        drum.material = Resources.Load<Material>("Materials/Interface/drum");
        (drum.textureFolder, drum.textureName) = ("Textures/Interface", "drum");
        (drum.DesignSize, drum.colorTag, drum.roundPixel) = (new(StripWidth, 160), "IconColor", true);
        drum.uv_size = new((BlurLevels + 2) * StripWidth, 640);
        drum.uv_blur_levels = BlurLevels;

        // A point of the strip for a point of the control: the strip keeps to the finger.
        (drum.uv_left, drum.uv_width, drum.uv_height) = (BlurLevels * StripWidth, StripWidth, drum.DesignSize.Y);
        drum.back_uv_left = (BlurLevels + 1) * StripWidth;
    });
}
