namespace Ostrel.Content;

/// <summary>Makes the pictures of all constellations: each has a drawing, made to fit its stars.</summary>
internal static class FigureStep
{
    // Pixels. Large figures are looked at as closely as small ones, and below 768 lines are too fine to be drawn at full strength.
    private const int UsualSize = 768;
    private const int LargeSize = 1024;
    private const double LargeTangent = 0.27;

    // Up to here lines get broader with the figure, as if it were nearer, and beyond it still a little: who looks at a whole figure sees them as strong as in
    // any other.
    private const double UsualTangent = 0.45;
    private const double MostFineness = 1.25;

    private static readonly string _drawings = Path.Combine(Places.Root, "tools", "content", "constellations", "drawings");

    [Step("figures", Writes = ["Constellations"], Packages = ["d3-celestial"],
        Code = ["tools/content/catalogue/FigureFrame.cs", "tools/content/catalogue/Figures.cs"])]
    private static void Make(StepFiles files)
    {
        var traces = Figures.Traces(files.Package("d3-celestial"));
        Parallel.ForEach(Figures.Frames(files.Package("d3-celestial")), figure =>
        {
            var painter = Paint(figure.Key, figure.Value, out var size);
            Write(files, $"Constellations/Sprites/{figure.Key}.data.png", size, painter.Lines);

            // The body is so soft that half the size will do.
            var mask = new float[size * size / 4];
            for (var i = 0; i < mask.Length; i++)
            {
                var from = (i / (size / 2) * 2 * size) + (i % (size / 2) * 2);
                var body = painter.Body;
                mask[i] = (body[from] + body[from + 1] + body[from + size] + body[from + size + 1]) / 4;
            }
            Write(files, $"Constellations/Masks/{figure.Key}.data.png", size / 2, mask);
            Write(files, $"Constellations/AdditionalMasks/{figure.Key}.data.png", FigureRealm.Size, FigureRealm.Paint(figure.Key, figure.Value, traces));
        });
    }

    /// <summary>As it is seen in the sky.</summary>
    internal static FigurePainter Paint(string id, FigureFrame frame, out int size)
    {
        size = frame.Tangent > LargeTangent ? LargeSize : UsualSize;
        return Paint(id, size, (float)Math.Clamp(Math.Sqrt(frame.Tangent / UsualTangent), 1, MostFineness));
    }

    internal static FigurePainter Paint(string id, int size, float fineness)
    {
        var painter = new FigurePainter(size, fineness);
        foreach (var part in FigureDrawing.Read(DrawingOf(id)).Parts)
            painter.Add(part);
        return painter;
    }

    internal static string DrawingOf(string id) => Path.Combine(_drawings, id + ".txt");

    private static void Write(StepFiles files, string path, int size, ReadOnlySpan<float> light)
    {
        using var picture = new Texture(size, size, PixelFormat.R8) { IsData = true };
        var pixels = picture.Pixels();
        for (var i = 0; i < light.Length; i++)
            pixels[i] = (byte)MathF.Round(255 * Math.Clamp(light[i], 0, 1));
        files.Write(path, picture.Encode(PictureFormat.Png));
    }
}
