using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>Knows which bodies have which curves.</summary>
public interface ISkyCurveFactory
{
    /// <summary>Null for a curve that the body lacks.</summary>
    ISkyCurveCalculator? CreateCalculator(SkyCurveType type, SolarObject obj);
    IReadOnlyList<SkyCurveType> SupportedCurves(SkyObject? obj);
}
