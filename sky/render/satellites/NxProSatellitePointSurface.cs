using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// A satellite in sunlight shines like a star of its magnitude. A faint one, or one in the shadow of the Earth, is a small point; the chosen one is never smaller than a large point.
/// </summary>
public sealed class NxProSatellitePointSurface : SatellitePointSurface
{
    private const float SmallScaleMultiplier = 0.3f;
    private const float SmallestPoints = 4;

    // Magnitudes up to which it shines, and from which on it is a point.
    private const float Shines = 3, IsPoint = 3.5f;

    // In which it dives into the shadow.
    private const float DivingSeconds = 1;

    private ISkySettings? _settings;
    private float _inSun = float.NaN;

    public bool IsSelected { get; set; }

    /// <summary>What a bright sky leaves of it: all, where the user wants to see all of them.</summary>
    public static float LeftOf(Satellite satellite, ISkyCamera? camera, ISkySettings? settings) =>
        settings?.ArtificialSatellites.Value == SatelliteModeType.Orrery || camera == null ? 1 : SkyBehind.Atmosphere?.ComesOut(camera.Magnitude(satellite)) ?? 1;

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
            size *= SmallScaleMultiplier * LeftOf(Satellite, camera, _settings);

        var isLit = Satellite.CheckInEarthShadow(TimeData.Jd) ? 0 : 1;
        if (float.IsNaN(_inSun))
            _inSun = isLit;
        MathEx.go_to(ref _inSun, isLit, Clock.Delta / DivingSeconds);
        StarlikePoint.Draw(material, magnitude, _inSun * Math.Clamp((IsPoint - magnitude) / (IsPoint - Shines), 0, 1), size);
    }
}
