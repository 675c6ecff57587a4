using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.NoctovaPro.Settings;

/// <summary>Curves that a body draws over days and years.</summary>
public interface ISkyCurveSettings
{
    SkyCurveType CurveType { get; set; }
    event Action? CurveTypeChanged;

    /// <summary>Density of those marks.</summary>
    EnumState<PointFrequency> CurvePointFrequency { get; }

    /// <summary>Marks along sky curves.</summary>
    EnumState<PointMark> CurvePointMark { get; }

    /// <summary>Sky curves continue below the horizon.</summary>
    BoolState CurveUnderHorizon { get; }

    /// <summary>Sky curve drawn as a line.</summary>
    BoolState CurveShowLine { get; }
    bool IsCurveFeatureAvailable { get; set; }
}
