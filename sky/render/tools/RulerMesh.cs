namespace Ostrel.Sky;

/// <summary>Three rings of fixed size on the screen, which know what angle they span.</summary>
public sealed class RulerMesh : ColorizedLineMesh
{
    /// <summary>Points.</summary>
    private const float LineWidth = 2;

    private double[]? _radiiInPixels;
    private ISkyCamera? _skyViewer;

    /// <summary>Of each ring, as a share of the picture's shorter side.</summary>
    public IReadOnlyList<float> DiameterRatios { get; set; } = [0.25f, 0.5f, 0.75f];

    public bool IsPortrait { get; set; }
    public ISkyCamera? SkyViewer => _skyViewer ??= SkyCoreBase.Viewer as ISkyCamera;

    /// <summary>Degrees across the shorter side.</summary>
    public float FOV => SkyViewer is not { } viewer ? 0 : IsPortrait ? viewer.HorizontalFieldOfView : viewer.FieldOfView;
    public float ScreenSize => SkyViewer is not { } viewer ? 0 : IsPortrait ? viewer.Width : viewer.Height;
    public IReadOnlyList<double> RadiiInPixels => _radiiInPixels ??= [.. DiameterRatios.Select(ratio => ratio * ScreenSize * 0.5)];

    public double RadiusInDegrees(int i) => double.RadiansToDegrees(Math.Atan(Math.Tan(double.DegreesToRadians(FOV / 2)) * DiameterRatios[i]));

    /// <summary>For the picture as large as it is now.</summary>
    public void CreateMesh()
    {
        _radiiInPixels = null;
        ClearVertices();
        foreach (var radius in RadiiInPixels)
            AddVertices(Telrad.Ring((float)radius, 0), default, true);
        GenerateMesh();
        SetLineWidth(LineWidth * Utils.PixelScale(0));
    }

    public void UpdateColor() => SetColor(ToolTone.ByKey("rulerColor"));

    public void SetMeshAlpha(float alpha)
    {
        SetAlpha(alpha);
        MeshRenderer.Enabled = alpha > 0;
    }

    protected override void OnCreate()
    {
        CreateMesh();
        UpdateColor();
    }
}
