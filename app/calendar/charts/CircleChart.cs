namespace Ostrel.NoctovaPro;

/// <summary>A day as rings, midnight at the top: light outside, then darkness, the Moon inside. It fills its control.</summary>
/// <remarks>A new day changes colours only. They are kept in the mesh, so it follows the colour mode by itself.</remarks>
public sealed class CircleChart : Colored
{
    private List<ChartSegment>[]? _segments;
    private float _builtFor;

    public CircleChartMesh Mesh { get; set; } = null!;

    /// <summary>Of the chart's size: the width of each ring, and how far the next one is inside.</summary>
    public float RingWidth { get; set; } = 0.125f;
    public float RingStep { get; set; } = 0.11f;

    /// <summary>Of segments that overlap the last is seen, not the first.</summary>
    public bool LastWins { get; set; }

    public void Show(List<ChartSegment>[] segments)
    {
        _segments = segments;
        Colorize();
    }

    public override void ColorizeByTag(Func<string, Color> colorByKey) => Colorize();

    public override void OnLayout()
    {
        base.OnLayout();
        if (_builtFor != PixelSize.X && PixelSize.X > 0)
        {
            _builtFor = PixelSize.X;
            Span<float> radii = stackalloc float[3];
            for (var i = 0; i < radii.Length; i++)
                radii[i] = PixelSize.X * (((1 - RingWidth) / 2) - (i * RingStep));
            Mesh.Build(radii, PixelSize.X * RingWidth * 0.8f);
            Colorize();
        }

        Mesh.Fade(FinalAlpha);
    }

    private void Colorize()
    {
        if (_segments != null && _builtFor > 0)
            Mesh.Colorize(_segments, LastWins);
    }
}
