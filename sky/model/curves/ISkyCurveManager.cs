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

    /// <summary>By what its copies have their places; null without a curve.</summary>
    CurveLayout? Layout { get; }

    /// <summary>Curve, body, and the new state.</summary>
    event Action<SkyCurveType?, SolarObject?, SkyCurveState>? StateChanged;
    IReadOnlyList<SkyCurveType> SupportedCurves(SkyObject? obj);

    /// <param name="type">One that the body has.</param>
    /// <param name="obj">The body.</param>
    /// <param name="layout">Of the same curve as it was drawn earlier; null for the clock and the view of now.</param>
    void Draw(SkyCurveType type, SolarObject obj, CurveLayout? layout = null);
    void ResetCurve();

    /// <summary>A tap, in pixels from the lower left corner. One on a mark or a copy of the body sets the clock to its moment.</summary>
    bool HitTest(Vector2 pos);
}
