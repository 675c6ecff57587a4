using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Rings round one middle, with a colour for each degree. A gap at the top parts the day's end from its beginning.</summary>
public sealed class CircleChartMesh : ColorizedLineMesh
{
    private const int Degrees = 360, Corners = 4, FirstDegree = 4, LastDegree = 355;

    private readonly Color[] _ring = new Color[Degrees];
    private Color[] _colors = [];
    private float _alpha = -1;

    /// <param name="radii">Pixels, of the middle of each ring.</param>
    public void Build(ReadOnlySpan<float> radii, float width)
    {
        MeshRenderer.SharedMaterial = Resources.Load<Material>("Materials/CalendarRing");
        ClearVertices();
        var points = new Vector3[Degrees];
        foreach (var radius in radii)
        {
            for (var i = 0; i < Degrees; i++)
                points[i] = new(MathF.Sin(float.DegreesToRadians(i)) * radius, MathF.Cos(float.DegreesToRadians(i)) * radius, 0);
            AddVertices(points, [new(1, 1, 1)], closed: true);
        }

        GenerateMesh();
        SetLineWidth(width);
        _colors = new Color[radii.Length * Degrees * Corners];
        _alpha = -1;
    }

    /// <summary>Of segments that overlap the first is seen.</summary>
    public void Colorize(List<ChartSegment>[] rings)
    {
        var at = 0;
        foreach (var segments in rings)
        {
            Array.Fill(_ring, Styles.Instance.ColorByKey("CardColor"));
            for (var i = segments.Count - 1; i >= 0; i--)
            {
                var color = Styles.Instance.ColorByKey(segments[i].ColorTag);
                for (var degree = (int)segments[i].Start; degree <= Math.Min((int)segments[i].End, LastDegree); degree++)
                    _ring[degree] = color;
            }

            for (var degree = 0; degree < Degrees; degree++, at += Corners)
                _colors.AsSpan(at, Corners).Fill(degree is < FirstDegree or > LastDegree ? default : _ring[degree]);
        }

        MeshRenderer.Mesh?.SetColors(_colors);
    }

    public void Fade(float alpha)
    {
        if (alpha == _alpha)
            return;
        _alpha = alpha;
        SetAlpha(alpha);
    }
}
