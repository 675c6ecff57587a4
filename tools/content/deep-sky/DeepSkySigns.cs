using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the signs of the kinds of deep-sky objects in white; the sky colours them.</summary>
internal static class DeepSkySigns
{
    [Step("deep-sky-signs", Reads = ["signs"], Writes = ["Textures/DSO/Signs"], Code = ["tools/content/interface/Drawing.cs"])]
    private static void Make(StepFiles files)
    {
        foreach (var file in Directory.EnumerateFiles(files.Read("signs"), "*.svg"))
        {
            var drawing = Drawing.Load(file);
            using var bitmap = new SKBitmap(drawing.Width, drawing.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(bitmap);
            drawing.Draw(canvas, 0, 0);
            using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
            files.Write($"Textures/DSO/Signs/{Path.GetFileNameWithoutExtension(file)}.png", png.AsSpan());
        }
    }
}
