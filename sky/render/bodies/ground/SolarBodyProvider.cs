/*
 * Answers every question afresh from the viewer, the clock and the navigator of the moment, so two
 * reads may differ once time has moved on; only the Sun is looked up once, at construction.
 */
namespace Ostrel.Sky;

/// <inheritdoc/>
public sealed class SolarBodyProvider(SolarObject solarObject, ITimeData timeData, IViewer viewer) : IBodyProvider
{
    private readonly SolarObject? _sun = ServiceInitializer.Instance<IObjects>()?.Sun;

    public int LODNumber => viewer.LODNumber(solarObject, timeData.Jd);
    public Vector3D Position => solarObject.GetPosition(timeData.Jd, SkyCoreBase.Navigator);
    public QuaternionD Rotation => solarObject.LocalRotation(timeData.Jd, SkyCoreBase.Navigator!);
    /// <summary>
    /// Without a Sun this is the origin, and LightDirection then points from the body to there.
    /// </summary>
    public Vector3D LightPosition => _sun?.GetPosition(timeData.Jd, SkyCoreBase.Navigator) ?? default;
    public Vector3D LightDirection => (LightPosition - Position).Normalized;
    public float PixelSize => viewer.PixelSize(solarObject, timeData.Jd);
    public double SurfaceRadius => viewer.SurfaceRadius(solarObject, timeData.Jd);
    public double Radius => solarObject.Radius;
    public bool UseFakeDistance => viewer.UseFakeDistance(solarObject);
}
