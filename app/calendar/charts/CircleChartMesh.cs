using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Three rings round one middle, with a colour for each degree. A gap at the top parts the day's end from its beginning.</summary>
/// <remarks>The colours are a small picture on one quad. As colours of a line they took a megabyte, and a calendar has eighty such days.</remarks>
public sealed class CircleChartMesh : Component
{
    private const int Rings = 3, Degrees = 360, FirstDegree = 4, LastDegree = 355, Channels = 4;

    private static readonly PropertyId _pictureId = "_MainTex", _ringsId = "_Rings", _alphaId = "_Alpha";

    private readonly Texture _picture = new(Degrees, Rings, PixelFormat.Rgba8) { Name = "day", Filter = Filter.Nearest, Wrap = Wrap.Repeat };
    private readonly Mesh _mesh = new() { Name = "day" };
    private float _alpha = -1;

    private Material Material => field ??= MakeMaterial();

    /// <param name="radii">Pixels, of the middle of each ring, the largest first.</param>
    public void Build(ReadOnlySpan<float> radii, float width)
    {
        // A pixel more makes room for the soft edge.
        var reach = radii[0] + (width / 2) + 1;
        _mesh.SetPositions([new(-reach, -reach, 0), new(-reach, reach, 0), new(reach, -reach, 0), new(reach, reach, 0)]);
        _mesh.SetUv0([new(-reach, -reach), new(-reach, reach), new(reach, -reach), new(reach, reach)]);
        _mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        Material.Set(_ringsId, new Vector4(radii[0], radii[1], radii[2], width));
    }

    /// <param name="lastWins">Of segments that overlap the last is seen, else the first.</param>
    public void Colorize(List<ChartSegment>[] rings, bool lastWins)
    {
        var pixels = _picture.Pixels();
        for (var ring = 0; ring < Rings; ring++)
        {
            var row = pixels.Slice(ring * Degrees * Channels, Degrees * Channels);
            Fill(row, FirstDegree, LastDegree, "CardColor");
            var segments = rings[ring];
            for (var i = 0; i < segments.Count; i++)
            {
                var segment = segments[lastWins ? i : segments.Count - 1 - i];
                Fill(row, (int)segment.Start, (int)segment.End, segment.ColorTag);
            }
        }

        _picture.Upload();
    }

    public void Fade(float alpha)
    {
        if (alpha == _alpha)
            return;
        _alpha = alpha;
        Material.Set(_alphaId, alpha);
    }

    protected override void Ended()
    {
        base.Ended();
        _picture.Dispose();
        _mesh.Dispose();
    }

    private static void Fill(Span<byte> row, int from, int to, string colorTag)
    {
        var color = Styles.Instance.ColorByKey(colorTag);
        ReadOnlySpan<byte> pixel = [Byte(color.R * color.A), Byte(color.G * color.A), Byte(color.B * color.A), Byte(color.A)];
        for (var degree = Math.Max(from, FirstDegree); degree <= Math.Min(to, LastDegree); degree++)
            pixel.CopyTo(row[(degree * Channels)..]);
    }

    private static byte Byte(float share) => (byte)MathF.Round(Math.Clamp(share, 0, 1) * 255);

    private Material MakeMaterial()
    {
        var renderer = SceneObject.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (_mesh, Resources.Load<Material>("Materials/CalendarRing"));
        renderer.Material!.Set(_pictureId, _picture);
        return renderer.Material!;
    }
}
