using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>A point whose size tells the satellite's brightness. The chosen one is drawn in full size.</summary>
public sealed class NxProSatellitePointSurface : SatellitePointSurface
{
    private const float SmallScaleMultiplier = 0.3f;
    private const float SmallestPoints = 4;

    private ISkySettings? _settings;

    public bool IsSelected { get; set; }

    public override void Init(Satellite satellite, ITimeData timeData, IViewer viewer)
    {
        base.Init(satellite, timeData, viewer);
        _settings = ServiceInitializer.Instance<ISkySettings>();
    }

    protected override void UpdateMaterial()
    {
        if (Satellite == null || TimeData == null || Viewer == null)
            return;
        var camera = Viewer as ISkyCamera;
        var size = Viewer.PixelSize(Satellite, TimeData.Jd) * (camera?.SettingsFade() ?? 1)
            / MathF.Pow(Math.Max(camera?.Magnitude(Satellite) ?? float.PositiveInfinity, 1), 0.2f);
        var smallest = SmallestPoints * Utils.NotRoundedPixelScale(1);
        if (size < smallest)
            size = (smallest + size) / 2;
        if (!IsSelected && _settings?.ArtificialSatellites.Value != SatelliteModeType.Orrery)
            size *= SmallScaleMultiplier;
        Renderer?.Material?.Set(ScaleId, size / SkyScreen.Height);
    }
}
