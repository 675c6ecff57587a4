using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the icons that stand beside the names of sky objects, in their own colours, once for each half of the pixel densities.</summary>
internal static class ObjectIcons
{
    private const string Drawings = "icons";
    private const string Icons = "Textures/Interface/Search";

    private static readonly (float Scale, string Postfix)[] _sizes = [(1, ""), (2, "@2x")];

    [Step("object-icons", Reads = [Drawings], Writes = [Icons])]
    private static void Make(StepFiles files)
    {
        var folder = files.Read(Drawings);
        foreach (var file in Directory.EnumerateFiles(folder, "*.svg", SearchOption.AllDirectories))
        {
            // The name becomes part of an output path with forward slashes, hence the replacing of
            // those Windows puts in.
            var (drawing, name) = (Drawing.Load(file), Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'));
            foreach (var (scale, postfix) in _sizes)
            {
                using var bitmap = new SKBitmap((int)(drawing.Width * scale), (int)(drawing.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
                using var canvas = new SKCanvas(bitmap);
                // Scaling the canvas draws the shapes anew at the larger size, so they stay sharp.
                canvas.Scale(scale);
                drawing.Draw(canvas, 0, 0, inColours: true);
                using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
                files.Write($"{Icons}/{name}{postfix}.png", png.AsSpan());
            }
        }
    }
}
