/*
 * Writes, for each face and density, a sheet of frames in four columns and two rows. Make joins a
 * name to a look, Shrink or Blink, which turns a frame's number into size and alpha, and to a
 * painter that draws in the icon's own units of 24 x 24. Write sets the matrix and the fading for
 * a frame before it calls the painter, so painters know nothing of cells or densities.
 */
using System.Globalization;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the faces of the round button: for each a sheet of eight pictures in which it shrinks to nothing.</summary>
internal static class RoundFaces
{
    private const string Icons = "@tabler/icons";
    private const string Folder = "Textures/Interface";

    // Design pixels.
    private const int Cell = 40;
    private const int IconSize = 28;
    private const int Columns = 4;
    private const int Frames = 8;
    private const float Smallest = 0.6f;

    // In the icons' own 24 x 24: what turns with the machine, and what stays around it.
    private const string Needle = "M8 16l2 -6l6 -2l-2 6l-6 2z";
    private const string Ring = "M3 12a9 9 0 1 0 18 0a9 9 0 1 0 -18 0M12 3v2M12 19v2M3 12h2M19 12h2";

    private static readonly float[] _densities = [1, 1.5f, 2, 2.5f, 3, 4];

    private static readonly (string Name, string Icon)[] _faces =
        [("camera-view", "augmented-reality"), ("keyboard", "keyboard"), ("share", "share-2"), ("sky", "north-star"), ("view-in-sky", "focus-2")];

    [Step("round-faces", Writes = [Folder], Packages = [Icons])]
    private static void Make(StepFiles files)
    {
        var icons = Path.Combine(files.Package(Icons), "icons", "outline");
        foreach (var (name, icon) in _faces)
        {
            var drawing = Drawing.Load(Path.Combine(icons, icon + ".svg"));
            Write(files, name, Shrink, canvas => drawing.Draw(canvas, 0, 0));
            // This face gets a second sheet that keeps its size; the first and last frames are
            // both fully visible, so it can repeat without a jump.
            if (name == "camera-view")
                Write(files, "blink", Blink, canvas => drawing.Draw(canvas, 0, 0));
        }

        Write(files, "compass", Shrink, canvas => Draw(canvas, Needle));
        Write(files, "bezel", Shrink, canvas => Draw(canvas, Ring));
    }

    private static (float Size, float Alpha) Shrink(int frame)
    {
        // Divided by one less than the count, so that the last frame reaches 1.
        var share = frame / (Frames - 1f);
        // Eases in and out: frame 3 has a share of 0.43 and is 0.39 gone, which gives a size of
        // 0.84 and an alpha of 0.61. Frame 7 ends at 0.6 and 0.
        var gone = share * share * (3 - (2 * share));
        return (1 - ((1 - Smallest) * gone), 1 - gone);
    }

    /// <summary>Softly down to half and back.</summary>
    private static (float Size, float Alpha) Blink(int frame) => (1, 0.75f + (0.25f * MathF.Cos(frame * 2 * MathF.PI / (Frames - 1))));

    private static void Draw(SKCanvas canvas, string path)
    {
        using var paint = new SKPaint
        {
            Color = SKColors.White,
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 2,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round
        };
        using var shape = SKPath.ParseSvgPathData(path);
        canvas.DrawPath(shape, paint);
    }

    private static void Write(StepFiles files, string name, Func<int, (float Size, float Alpha)> look, Action<SKCanvas> draw)
    {
        foreach (var density in _densities)
        {
            // 160 x 80 design pixels. The frames must fill whole rows, or the height would come
            // out too small.
            using var bitmap = new SKBitmap((int)(Cell * Columns * density),
                (int)(Cell * Frames / Columns * density), SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(bitmap);
            for (var frame = 0; frame < Frames; frame++)
            {
                var (row, column) = Math.DivRem(frame, Columns);
                var (size, alpha) = look(frame);
                // From 28 / 24 = 1.17 at full size down to 0.7 at the smallest.
                var scale = IconSize * size / 24;
                using var fading = new SKPaint { Color = SKColors.White.WithAlpha((byte)MathF.Round(255 * alpha)) };
                canvas.ResetMatrix();
                canvas.Scale(density);
                // The layer is faded as a whole on Restore; fading the strokes one by one would
                // show where they overlap.
                canvas.SaveLayer(fading);
                // Read from the last call to the first: the icon's middle, 12, moves to the
                // origin, is scaled there, and goes to the middle of the cell, so it shrinks in
                // place. Frame 5 is row 1, column 1, with its middle at 60, 60.
                canvas.Translate((column + 0.5f) * Cell, (row + 0.5f) * Cell);
                canvas.Scale(scale);
                canvas.Translate(-12, -12);
                draw(canvas);
                canvas.Restore();
            }

            using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
            files.Write(string.Create(CultureInfo.InvariantCulture, $"{Folder}/round-{name}@{density}.png"), png.AsSpan());
        }
    }
}
