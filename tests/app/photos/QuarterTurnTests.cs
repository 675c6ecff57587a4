/*
 * Checks three pieces of geometry behind editing photos: turning a texture by a quarter, mapping a
 * click to an upright screen, and laying an upright mask over a photo. Points on the screen are
 * fractions of the photo's sides. For a wide photo on 1080 by 2400, (1, 0.25) becomes (0.25 ·
 * 1080, (1 − 1) · 2400) = (270, 0), while a portrait one is merely scaled to (1080, 600).
 */
using System.Numerics;
using Ostrel.NoctovaPro.PhotoEditor;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A wide photo on an upright screen.</summary>
public sealed class QuarterTurnTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(PixelFormat.Rgba8, 4, 3)]
    [InlineData(PixelFormat.Rgb8, 3, 3)]
    [InlineData(PixelFormat.R8, 1, 1)]
    public void A_picture_turns_there_and_back(PixelFormat format, int from, int to)
    {
        // 1 2 3 lies over 4 5 6.
        using var picture = new Texture(3, 2, format) { Name = "photo" };
        // Rows are stored from the bottom up, so the lower row 4 5 6 comes first.
        byte[] numbers = [4, 5, 6, 1, 2, 3];
        for (var i = 0; i < 6; i++)
            picture.Pixels().Slice(i * from, from).Fill(numbers[i]);
        using var clockwise = PhotoEditorTab.Rotate(picture, ccw: false);
        using var back = PhotoEditorTab.Rotate(clockwise, ccw: true);
        Assert.Equal(("photo", 2, 3), (clockwise.Name, clockwise.Width, clockwise.Height));
        // Turned, the rows from the top are 4 1, 5 2 and 6 3, which are read here from the bottom.
        Assert.Equal([6, 3, 5, 2, 4, 1], Numbers(clockwise));
        Assert.Equal(numbers, Numbers(back));

        byte[] Numbers(Texture texture)
        {
            // One byte stands for each pixel. The step is that of the result: four bytes per pixel
            // come back as three.
            var pixels = texture.Pixels().ToArray();
            return [.. Enumerable.Range(0, 6).Select(i => pixels[i * to])];
        }
    }

    /// <summary>What is clicked lies where the turned picture has it.</summary>
    [Theory]
    [InlineData(0.5f, 0.5f, false, 540, 1200)]
    [InlineData(1, 0.25f, false, 270, 0)]
    [InlineData(0, 1, false, 1080, 2400)]
    [InlineData(1, 0.25f, true, 1080, 600)]
    public void A_click_finds_its_place(float x, float y, bool isPortrait, float screenX, float screenY) =>
        Assert.Equal(new(screenX, screenY), EditedPhotoSprite.OnUprightScreen(new(x, y), new(1080, 2400), isPortrait));

    [Theory]
    [InlineData(300, 200)]
    [InlineData(200, 300)]
    public void A_mask_covers_its_photo(float width, float height)
    {
        var (size, rotation) = SkyMaskPainter.OverPhoto(new(width, height));
        // Half the size is the mask's corner. Turned, it must fall on a corner of the photo,
        // whichever one, hence the absolute values below.
        var corner = Vector3.Transform(new(size / 2, 0), rotation);
        Assert.True(size.Y > size.X);
        Assert.Equal((width / 2, height / 2), (MathF.Abs(corner.X), MathF.Abs(corner.Y)), (a, b) =>
            Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 1e-3f);

        // The right side of the screen, where a wide photo stands on its own right side, is its top.
        if (width > height)
            Assert.Equal(1, Vector3.Transform(Vector3.UnitX, rotation).Y, 1e-6f);
    }
}
