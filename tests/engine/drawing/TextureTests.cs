/*
 * Checks textures on their way between file, memory and graphics driver. Pixels are written as raw
 * bytes, lowest row first, then encoded and decoded or drawn on a Canvas, and compared with bytes
 * or colours worked out by hand. Tests that need no drawing open a Stage with draw: false; those
 * with a Canvas look at what reaches the picture. After a change to pixels that were already
 * drawn, Upload must be called before the next draw shows it.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class TextureTests
{
    /// <summary>Decoding multiplies by alpha and encoding divides; data stays as it is.</summary>
    [Theory]
    [InlineData(false, 100)]
    [InlineData(true, 200)]
    public void Colours_are_multiplied_on_their_way_in(bool isData, int red)
    {
        using var stage = new Stage(draw: false);
        // Unpremultiplied, so that the file holds the red of 200 as given and the multiplication
        // is left to Decode.
        using var bitmap = new SkiaSharp.SKBitmap(new SkiaSharp.SKImageInfo(3, 2, SkiaSharp.SKColorType.Rgba8888, SkiaSharp.SKAlphaType.Unpremul));
        bitmap.Erase(new SkiaSharp.SKColor(200, 0, 40, 128));
        using var texture = Texture.Decode(bitmap.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100).AsSpan(), isData)!;

        // As a colour, 200 x 128 / 255 is 100; as data, the 200 stays. Alpha is 128 in both cases.
        Assert.Equal((red, 128), (texture.Pixels()[0], texture.Pixels()[3]));
        // Sample gives the colour with alpha divided out: 100 / 128 = 0.781 lies close enough to
        // 200 / 255 = 0.784.
        Assert.Equal(200 / 255f, texture.Sample(new(0.5f, 0.5f)).R, 0.01f);
        using var again = SkiaSharp.SKBitmap.Decode(texture.Encode(PictureFormat.Png));
        // Rounding to a byte costs a little: 100 x 255 / 128 comes back as 199, not 200.
        Assert.InRange(again.GetPixel(1, 1).Red, 198, 201);
    }

    /// <summary>Before anything draws it, so that no frame waits for all of it.</summary>
    [Fact]
    public void A_large_picture_goes_ahead_in_parts_and_arrives_whole()
    {
        using var stage = new Stage();
        using var texture = new Texture(32, 16, PixelFormat.Rgba8, mips: true);
        var levels = new byte[texture.Levels][];
        for (var level = 0; level < levels.Length; level++)
        {
            // Seeded with the level, the noise is the same in each run but differs between levels,
            // so a mix-up of levels would show.
            new Random(level).NextBytes(texture.Pixels(level));
            levels[level] = texture.Pixels(level).ToArray();
        }

        // Counting starts at 1 because the call that returns true sends a part as well but doesn't
        // run the loop's body.
        var parts = 1;
        while (!texture.SendAhead(300))
            parts++;
        // The six levels have 2048 + 512 + 128 + 32 + 8 + 4 = 2732 bytes. The range leaves open
        // how they are cut, but rules out sending them at once.
        Assert.InRange(parts, 5, 10);
        for (var level = 0; level < levels.Length; level++)
            Assert.Equal(levels[level], texture.Pixels(level).ToArray());
    }

    /// <summary>In the file and in memory.</summary>
    [Fact]
    public void Data_of_one_channel_stay_that_small()
    {
        using var stage = new Stage(draw: false);
        using var mask = new Texture(3, 2, PixelFormat.R8) { IsData = true };
        new byte[] { 0, 10, 20, 130, 140, 255 }.CopyTo(mask.Pixels());
        using var again = Texture.Decode(mask.Encode(PictureFormat.Png), isData: true)!;
        // The one channel must not grow to four on its way through the file, which would take four
        // times the memory.
        Assert.Equal(PixelFormat.R8, again.Format);
        Assert.Equal(mask.Pixels().ToArray(), again.Pixels().ToArray());
    }

    /// <summary>Such as what the screen shows: the lowest row comes first here, and last in the file.</summary>
    [Fact]
    public void A_picture_without_alpha_stands_upright_in_its_file()
    {
        using var stage = new Stage(draw: false);
        using var picture = new Texture(2, 2, PixelFormat.Rgb8);
        new byte[] { 10, 20, 30, 40, 50, 60, 70, 80, 90, 100, 110, 120 }.CopyTo(picture.Pixels());
        using var again = Texture.Decode(picture.Encode(PictureFormat.Png))!;
        // The rows come back in the order they had, because encoding and decoding both turn them
        // over. The 255 after each three bytes is the alpha that the picture itself lacks.
        Assert.Equal([10, 20, 30, 255, 40, 50, 60, 255, 70, 80, 90, 255, 100, 110, 120, 255], again.Pixels().ToArray());
    }

    /// <summary>A quarter of the memory, and drawn like any other white picture.</summary>
    [Fact]
    public void Of_a_white_picture_only_the_alpha_is_kept()
    {
        using var canvas = new Canvas().Flat();
        using var alpha = new Texture(2, 1, PixelFormat.R8) { IsData = true };
        new byte[] { 51, 255 }.CopyTo(alpha.Pixels());
        using var white = Texture.Decode(alpha.Encode(PictureFormat.Png), isWhite: true)!;
        white.Filter = Filter.Nearest;
        Assert.Equal([51, 255], white.Pixels().ToArray());
        // The single byte is read as alpha and the colour is taken as white: 51 / 255 = 0.2. The
        // place is the middle of the left one of two pixels.
        Assert.Equal(new Color(1, 1, 1, 0.2f), white.Sample(new(0.25f, 0.5f)));

        canvas.Camera.Background = new(0, 0, 1);
        canvas.Picture(white, width: 20, height: 20);
        var picture = canvas.Draw();
        // White at 0.2 over blue gives red and green 0.2, and blue 0.2 + 0.8 x 1 = 1.
        Assert.True(Vector3.Distance(new(0.2f, 0.2f, 1), canvas.At(picture, -5, 0)) < 0.01f);
        Assert.Equal(Vector3.One, canvas.At(picture, 5, 0));
    }

    /// <summary>The first pixel of the file belongs into this corner, and from 5 on its first row is a column.</summary>
    [Theory]
    [InlineData(1, false, 0, 1)]
    [InlineData(2, false, 1, 1)]
    [InlineData(3, false, 1, 0)]
    [InlineData(4, false, 0, 0)]
    [InlineData(5, true, 0, 1)]
    [InlineData(6, true, 1, 1)]
    [InlineData(7, true, 1, 0)]
    [InlineData(8, true, 0, 0)]
    public void A_photo_stands_as_its_camera_was_held(byte orientation, bool isOnSide, int right, int up)
    {
        using var stage = new Stage(draw: false);
        using var taken = new Texture(48, 32, PixelFormat.Rgb8);
        // Paints a white square of 16 x 16 into the upper left corner, where the file begins. Rows
        // count from the bottom here, so the first one painted is row 31. The square ends on the
        // borders of JPEG's blocks, which keeps its edge clean.
        for (var i = 0; i < 16 * 16; i++)
            taken.Pixels().Slice(3 * (((31 - (i / 16)) * 48) + (i % 16)), 3).Fill(255);
        var file = taken.Encode(PictureFormat.Jpeg);
        var note = Convert.FromHexString("FFE100224578696600004D4D002A00000008000101120003000000010000000000000000");
        // This byte is the one thing in the note that differs between the cases.
        note[29] = orientation;
        // The note must stand right after the two bytes that open a JPEG file, before the rest of
        // it.
        using var shown = Texture.Decode([.. file[..2], .. note, .. file[2..]])!;
        Assert.Equal(isOnSide ? (32, 48) : (48, 32), (shown.Width, shown.Height));
        // Looks near all four corners, a tenth of the way in: just one may be white. At 48 x 32
        // that is pixel (4, 3), well inside the square of 16.
        foreach (var (x, y) in new[] { (0, 0), (0, 1), (1, 0), (1, 1) })
            Assert.Equal((x, y) == (right, up) ? 1 : 0, shown.Sample(new(x == 0 ? 0.1f : 0.9f, y == 0 ? 0.1f : 0.9f)).R, 0.1f);
    }

    [Fact]
    public void A_damaged_file_is_none()
    {
        using var stage = new Stage(draw: false);
        using var texture = new Texture(40, 40, PixelFormat.Rgba8);
        var file = texture.Encode(PictureFormat.Png);
        Assert.Null(Texture.Decode(file.AsSpan(0, 20)));
        Assert.Null(Texture.Decode([]));
        Assert.Null(Texture.Decode([1, 2, 3]));

        // One that says it has 20,000 x 20,000 pixels.
        using var log = new StringWriter();
        // A function with a name, so that it can be taken off the static event again below.
        void Keep(LogLevel level, string line, string stack) => log.Write(line);
        Log.Written += Keep;
        // A PNG file opens with a signature of eight bytes, and its header follows. The pixel data
        // behind it are still those of 40 x 40.
        Convert.FromHexString("0000000D4948445200004E2000004E200806000000E3704639").CopyTo(file, 8);
        Assert.Equal((20_000, 20_000), Texture.Measure(file));
        // Refused by the size it claims, and the log has to name that size.
        Assert.Null(Texture.Decode(file));
        Log.Written -= Keep;
        Assert.Contains("20000 x 20000", log.ToString());
    }

    /// <summary>After the first draw only the driver has the pixels: reading and changing them goes on as before.</summary>
    [Fact]
    public void Pixels_outlive_their_upload()
    {
        using var canvas = new Canvas().Flat();
        using var texture = new Texture(2, 1, PixelFormat.Rgba8) { Filter = Filter.Nearest };
        new byte[] { 255, 0, 0, 255, 0, 255, 0, 255 }.CopyTo(texture.Pixels());
        canvas.Picture(texture, width: 20, height: 20);
        Assert.Equal(Vector3.UnitX, canvas.At(canvas.Draw(), -5, 0));

        Assert.Equal([255, 0, 0, 255, 0, 255, 0, 255], texture.Pixels().ToArray());
        // Byte 2 is the blue of the left pixel, which turns from red to (1, 0, 1). The right pixel
        // must stay green.
        texture.Pixels()[2] = 255;
        texture.Upload();
        var picture = canvas.Draw();
        Assert.Equal((new Vector3(1, 0, 1), Vector3.UnitY), (canvas.At(picture, -5, 0), canvas.At(picture, 5, 0)));
    }

    [Fact]
    public void A_few_rows_can_change_alone()
    {
        using var canvas = new Canvas().Flat();
        using var texture = new Texture(4, 4, PixelFormat.R8) { Filter = Filter.Nearest };
        texture.Pixels().Fill(255);
        canvas.Picture(texture, width: 20, height: 20);
        canvas.Draw();
        // With four bytes to a row, bytes 4 to 11 are rows 1 and 2.
        texture.Pixels()[4..12].Clear();
        // The rows are announced one by one and from the upper to the lower, so the second call
        // must not make the texture forget the first.
        texture.Upload(2, 1);
        texture.Upload(1, 1);
        var picture = canvas.Draw();
        // Each row is 5 units high and the lowest starts at -10, so the four places lie in rows 0,
        // 1, 2 and 3.
        Assert.Equal([1f, 0f, 0f, 1f], new[] { -8, -3, 2, 7 }.Select(y => canvas.At(picture, 0, y).X));
    }

    /// <summary>Our own reader of blocks agrees with the driver's.</summary>
    [Theory]
    [InlineData(PixelFormat.Bc1)]
    [InlineData(PixelFormat.Bc3)]
    [InlineData(PixelFormat.Bc4)]
    [InlineData(PixelFormat.Bc5)]
    public void Compressed_pixels_are_read_without_the_driver(PixelFormat format)
    {
        using var canvas = new Canvas(16, 12).Flat();
        using var texture = new Texture(16, 12, format) { Filter = Filter.Nearest, IsData = true };
        // Any bytes make valid blocks in these formats, so noise reaches many of their cases; the
        // fixed seed repeats them.
        new Random(5).NextBytes(texture.Pixels());
        canvas.Picture(texture, width: 16, height: 12);
        using var picture = canvas.Draw();
        for (var i = 0; i < 16 * 12; i++)
        {
            // The half leads to the middle of a pixel: i = 17 is column 1 of row 1, at (1.5 / 16,
            // 1.5 / 12). Canvas and texture have the same size, so both samples mean the same
            // pixel.
            var place = new Vector2(((i % 16) + 0.5f) / 16, ((i / 16) + 0.5f) / 12);
            var (drawn, read) = (picture.Sample(place), texture.Sample(place));
            Assert.True(Vector3.Distance(new(drawn.R, drawn.G, drawn.B), new(read.R, read.G, read.B)) < 0.02f, $"{place}: {drawn}, {read}");
        }
    }

    /// <summary>A block says: end colours red and blue, and for each pixel which of them.</summary>
    [Fact]
    public void Compressed_levels_go_up_as_they_are()
    {
        using var canvas = new Canvas().Flat();
        using var texture = new Texture(8, 8, PixelFormat.Bc1, mips: true) { Filter = Filter.Trilinear };
        for (var level = 0; level < texture.Levels; level++)
        {
            // Every level but the first is blue.
            for (var block = 0; block < texture.Pixels(level).Length; block += 8)
            {
                new byte[] { 0x00, 0xF8, 0x1F, 0x00, 0, 0, 0, 0 }.CopyTo(texture.Pixels(level)[block..]);
                // The last four bytes choose with two bits for each pixel: 0 takes the first end
                // colour, red, and 0x55, which is 01 four times, the second, blue.
                texture.Pixels(level).Slice(block + 4, 4).Fill(level == 0 ? (byte)0 : (byte)0x55);
            }
        }

        canvas.Picture(texture, new(-16, 0, 0), 16, 16);
        // Eight pixels shrunk to two call for level 2, which is blue. The picture above is
        // enlarged to 16 and so uses level 0, which is red.
        canvas.Picture(texture, new(10, 0, 0), 2, 2);
        var picture = canvas.Draw();
        Assert.Equal((Vector3.UnitX, Vector3.UnitZ), (canvas.At(picture, -16, 0), canvas.At(picture, 9, 0)));
        Assert.Equal(new Color(1, 0, 0), texture.Sample(new(0.5f, 0.5f)));
    }

    /// <summary>Large pictures pass their memory on once the driver has them.</summary>
    [Fact]
    public void A_new_picture_has_nothing_of_the_one_before()
    {
        using var canvas = new Canvas().Flat();
        using var first = new Texture(200, 101, PixelFormat.Rgba8);
        first.Pixels().Fill(255);
        // One byte that differs from the rest, by which the last check can tell whether third was
        // written into the memory of second.
        first.Pixels()[0] = 7;
        var file = first.Encode(PictureFormat.Png);
        canvas.Picture(first, width: 20, height: 20);
        canvas.Draw();

        using var second = new Texture(200, 101, PixelFormat.Rgba8);
        // The result is -1 when no byte differs from 0. Memory taken over from first would still
        // be full of 255 if it weren't cleared.
        Assert.Equal(-1, second.Pixels().IndexOfAnyExcept((byte)0));
        using var third = Texture.Decode(file)!;
        // The pixels of first have gone to the driver by now, so this reads them back while second
        // and third are alive.
        Assert.Equal(first.Pixels().ToArray(), third.Pixels().ToArray());
        Assert.Equal(0, second.Pixels()[0]);
    }

    [Theory]
    [InlineData(8)]
    [InlineData(12)]
    public void A_picture_at_half_its_size_shows_the_mean_of_each_four_pixels(int width)
    {
        using var canvas = new Canvas().Flat();
        using var texture = new Texture(width, 8, PixelFormat.Rgba8, mips: true) { Filter = Filter.Linear };
        for (var i = 0; i < width * 8; i++)
        {
            // Bands of two rows, in which every second pixel is brighter.
            byte band = (byte)(40 * (i / width / 2)), more = (byte)(i % 2 == 0 ? 0 : 60);
            new byte[] { band, (byte)(band + more), (byte)(200 - band), 255 }.CopyTo(texture.Pixels()[(4 * i)..]);
        }

        canvas.Picture(texture, Vector3.Zero, width / 2, 4);
        var picture = canvas.Draw();
        // Each row drawn covers one band. Row 3 has red 120, green 120 + (0 + 60) / 2 = 150 and
        // blue 200 - 120 = 80.
        for (var row = 0; row < 4; row++)
            Assert.True(Vector3.Distance(new Vector3(40 * row, (40 * row) + 30, 200 - (40 * row)) / 255, canvas.At(picture, -1, row - 2)) < 0.01f,
                $"row {row}");
    }

    /// <summary>Four pixels by two, told from the lowest row on.</summary>
    [Theory]
    [InlineData(Turn.Clockwise, 2, "37261504")]
    [InlineData(Turn.UpsideDown, 4, "76543210")]
    [InlineData(Turn.CounterClockwise, 2, "40516273")]
    [InlineData(Turn.MirroredVertically, 4, "45670123")]
    [InlineData(Turn.MirroredHorizontally, 4, "32107654")]
    public void A_picture_is_turned_and_mirrored(Turn turn, int width, string pixels)
    {
        using var stage = new Stage(draw: false);
        var texture = new Texture(4, 2, PixelFormat.R8);
        "01234567"u8.CopyTo(texture.Pixels());
        using var turned = texture.Turned(turn);
        // The pixels are digits in ASCII, so they read as text. Upright the picture is 4567 over
        // 0123; turned clockwise its rows are 04, 15, 26, 37 from the top, hence 37261504 from the
        // lowest on.
        Assert.Equal((width, pixels), (turned.Width, System.Text.Encoding.ASCII.GetString(turned.Pixels()[..8])));
    }
}
