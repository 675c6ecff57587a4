using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>How high an object stands. The horizon is the middle; the zenith and the nadir are the edges.</summary>
/// <param name="length">Revolutions of a satellite.</param>
public sealed class GraphObjectAltitude(SkyObject skyObject, INavigator navigator, Vector2 graphSize, double originJd, double length)
    : GraphObjectBase(skyObject, navigator, graphSize, originJd)
{
    private const double UsualWindow = 1.5, LeastWindow = 1 / 24.0, MostWindow = 0.125;

    // The altitude that counts for rise and set, so that the curve crosses the horizon when they do.
    public override double ValueY(double jd) => SkyObject.GetCorrectedAltitude(jd, Navigator) * GraphSize.Y / 180;

    protected override double WindowDays(double jd) => SkyObject is Satellite or SatelliteGroup
        ? Math.Max(LeastWindow, Math.Min(length * (Orbit?.Orbit.OrbitPeriod(jd) ?? 0), MostWindow)) : UsualWindow;
}
