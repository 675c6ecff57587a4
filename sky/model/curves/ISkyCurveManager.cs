using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>Draws the curve that a body describes over days or a year; one at a time.</summary>
public interface ISkyCurveManager
{
    SkyCurveState State { get; }

    /// <summary>Null without a curve, like the body.</summary>
    SkyCurveType? Curve { get; }
    SolarObject? SolarObject { get; }

    /// <summary>A line with dates, for a body too faint for copies.</summary>
    bool IsLine { get; }

    /// <summary>Curve, body, and the new state.</summary>
    event Action<SkyCurveType?, SolarObject?, SkyCurveState>? StateChanged;
    IReadOnlyList<SkyCurveType> SupportedCurves(SkyObject? obj);
    void Draw(SkyCurveType type, SolarObject obj);
    void ResetCurve();

    /// <summary>A tap, in pixels from the lower left corner. One on a mark or a copy of the body sets the clock to its moment.</summary>
    bool HitTest(Vector2 pos);
}
