using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>How bright an object is; the brighter, the higher.</summary>
public sealed class GraphObjectMagnitude(SkyObject skyObject, INavigator navigator, Vector2 graphSize, double originJd)
    : GraphObjectBase(skyObject, navigator, graphSize, originJd)
{
    private const double Year = 365;

    /// <summary>In its y.</summary>
    public required SplineD Spline { get; init; }

    /// <summary>At the upper edge.</summary>
    public double MinMagnitude { get; set; }
    public double MaxMagnitude { get; set; }

    /// <summary>Days that the graph of an object shows.</summary>
    public static double WindowDays(SkyObject skyObject, SolarOrbit? orbit, double jd) => (skyObject.Type, skyObject.Id) switch
    {
        (SkyObjectType.Planet, BodyId.Moon) => 14,
        (SkyObjectType.Planet, BodyId.Mercury or BodyId.Venus) => 180,
        (SkyObjectType.Planet, _) => Year,
        (SkyObjectType.Comet, _) => 3 * Year,
        _ => orbit?.Orbit.OrbitPeriod(jd) ?? 0,
    };

    public static bool ShowsYear(SkyObject skyObject) => WindowDays(skyObject, null, 0) == Year;

    public double Magnitude(double jd) => Spline.GetValue(jd).Y;

    public override double ValueY(double jd)
    {
        var range = MaxMagnitude == MinMagnitude ? 1 : MaxMagnitude - MinMagnitude;
        return GraphSize.Y / range * (MinMagnitude + (range * 0.5) - Magnitude(jd));
    }

    protected override double WindowDays(double jd) => WindowDays(SkyObject, Orbit, jd);
}
