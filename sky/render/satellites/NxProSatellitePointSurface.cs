using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// A satellite in sunlight shines like a star of its magnitude, and the shadow of the Earth puts it out. The chosen one is a point besides, and so are all
/// where the user wants to see them.
/// </summary>
public sealed class NxProSatellitePointSurface : SatellitePointSurface
{
    private const float SmallestPoints = 4;

    // In which it dives into the shadow.
    private const float DivingSeconds = 1;

    private ISkySettings? _settings;
    private float _inSun = float.NaN;

    public bool IsSelected { get; set; }

    public override void Init(Satellite satellite, ITimeData timeData, IViewer viewer)
    {
        base.Init(satellite, timeData, viewer);
        _settings = ServiceInitializer.Instance<ISkySettings>();
    }

    protected override void UpdateMaterial()
    {
        if (Satellite == null || TimeData == null || Viewer == null || Renderer?.Material is not { } material)
            return;
        var camera = Viewer as ISkyCamera;
        var magnitude = camera?.Magnitude(Satellite) ?? float.PositiveInfinity;
        var size = Viewer.PixelSize(Satellite, TimeData.Jd) * (camera?.SettingsFade() ?? 1) / MathF.Pow(Math.Max(magnitude, 1), 0.2f);
        var smallest = SmallestPoints * Utils.NotRoundedPixelScale(1);
        if (size < smallest)
            size = (smallest + size) / 2;
        if (!IsSelected && _settings?.ArtificialSatellites.Value != SatelliteModeType.Orrery)
            size = 0;

        var isLit = Satellite.CheckInEarthShadow(TimeData.Jd) ? 0 : 1;
        if (float.IsNaN(_inSun))
            _inSun = isLit;
        MathEx.GoTo(ref _inSun, isLit, Clock.Delta / DivingSeconds);
        StarlikePoint.Draw(material, magnitude, _inSun, size);
    }
}
