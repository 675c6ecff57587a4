namespace Ostrel.Sky;

/// <summary>A point of one size.</summary>
public class SatellitePointSurface : SatelliteSurface
{
    /// <summary>As the satellite is measured while it is a point.</summary>
    public const float PointSize = 8;

    protected static readonly PropertyId ScaleId = "_Scale";

    public override void Init(Satellite satellite, ITimeData timeData, IViewer viewer)
    {
        base.Init(satellite, timeData, viewer);
        IsReady = true;
    }

    /// <summary>The shader turns the point to the viewer and gives it its size.</summary>
    public sealed override void UpdateTransformation() => UpdateMaterial();

    protected virtual void UpdateMaterial() => Renderer?.Material?.Set(ScaleId, PointSize * Utils.NotRoundedPixelScale(1) / SkyScreen.Height);
}
