namespace Ostrel.NoctovaPro.PhotoEditor;

// A sky of the other shape than the photo would be drawn on its side: the landscape goes there turned, and the picture comes back.
public sealed partial class PhotoEditorTab
{
    /// <summary>A copy turned by a quarter, without alpha. Masks stay masks.</summary>
    /// <param name="texture">Of bytes, one channel or three and more.</param>
    public static Texture Rotate(Texture texture, bool ccw)
    {
        var (width, height, isMask) = (texture.Width, texture.Height, texture.Format == PixelFormat.R8);
        var turned = new Texture(height, width, isMask ? PixelFormat.R8 : PixelFormat.Rgb8)
        {
            Name = texture.Name,
            IsData = texture.IsData,
            Wrap = texture.Wrap,
        };
        var from = texture.Pixels();
        var to = turned.Pixels();
        var (step, channels) = (from.Length / (width * height), isMask ? 1 : 3);
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                var place = ccw ? (x * height) + height - 1 - y : ((width - 1 - x) * height) + y;
                from.Slice(((y * width) + x) * step, channels).CopyTo(to[(place * channels)..]);
            }
        }

        return turned;
    }
}
