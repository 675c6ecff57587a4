using System.Numerics;

namespace Ostrel.Content;

/// <summary>Makes the pictures of all constellations: those with a drawing from it, the others as soft shapes along their lines.</summary>
internal static class FigureStep
{
    // Pixels. Large figures are looked at as closely as small ones.
    private const int UsualSize = 512;
    private const int LargeSize = 1024;
    private const double LargeTangent = 0.27;

    private static readonly string _drawings = Path.Combine(Places.Root, "tools", "content", "constellations", "drawings");

    [Step("figures", Writes = ["Constellations"], Packages = ["d3-celestial"], Code = ["tools/content/catalogue/FigureFrame.cs", "tools/content/catalogue/Figures.cs"])]
    private static void Make(StepFiles files) => Parallel.ForEach(Figures.Outlines(files.Package("d3-celestial")), figure =>
    {
        var size = figure.Frame.Tangent > LargeTangent ? LargeSize : UsualSize;
        var painter = Paint(figure.Id, figure.Lines, figure.Frame, size);
        Write(files, $"Constellations/Sprites/{figure.Id}.png", size, painter.Lines, isData: false);

        // The body is so soft that half the size will do.
        var mask = new float[size * size / 4];
        for (var i = 0; i < mask.Length; i++)
        {
            var from = (i / (size / 2) * 2 * size) + (i % (size / 2) * 2);
            var body = painter.Body;
            mask[i] = (body[from] + body[from + 1] + body[from + size] + body[from + size + 1]) / 4;
        }
        Write(files, $"Constellations/Masks/{figure.Id}.data.png", size / 2, mask, isData: true);
    });

    internal static FigurePainter Paint(string id, List<List<(double Ra, double Dec)>> lines, FigureFrame frame, int size)
    {
        var painter = new FigurePainter(size);
        var file = Path.Combine(_drawings, id + ".txt");
        if (File.Exists(file))
            foreach (var part in FigureDrawing.Read(file).Parts) painter.Add(part);
        else
            painter.Fill(Along(lines, frame), hasEdge: false);
        return painter;
    }

    private static Silhouette Along(List<List<(double Ra, double Dec)>> lines, FigureFrame frame)
    {
        var shape = new Silhouette();
        foreach (var line in lines) shape.AddLimb([.. line.Select(point => new Vector3(frame.Place((point.Ra + 360) % 360 / 15, point.Dec), 0.05f))]);
        return shape;
    }

    /// <summary>A drawing is white with holes, a mask grey.</summary>
    private static void Write(StepFiles files, string path, int size, ReadOnlySpan<float> light, bool isData)
    {
        using var picture = new Texture(size, size, PixelFormat.Rgba8) { IsData = isData };
        var pixels = picture.Pixels();
        for (var i = 0; i < light.Length; i++)
        {
            var value = (byte)MathF.Round(255 * Math.Clamp(light[i], 0, 1));
            pixels.Slice(4 * i, 4).Fill(value);
            if (isData) pixels[(4 * i) + 3] = 255;
        }
        files.Write(path, picture.Encode(PictureFormat.Png));
    }
}
