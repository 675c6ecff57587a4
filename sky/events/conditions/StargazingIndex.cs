namespace Ostrel.Sky.SkyCalculator;

/// <summary>One rated night, with the terms of which its figure is made. What nobody knows is null.</summary>
public sealed record StargazingIndex
{
    /// <summary>0 at new Moon to 1 at full Moon.</summary>
    public double MoonFormulaValue { get; init; }
    public double PlanetsFormulaValue { get; init; }
    public double? LightPollution { get; init; }

    /// <summary>Mean of the night's hours, 0 to 1.</summary>
    public double? Cloudiness { get; init; }
    public double CloudinessFormulaValue { get; init; }

    /// <summary>Mean of the day, kilometres.</summary>
    public double? Visibility { get; init; }
    public double VisibilityFormulaValue { get; init; }

    /// <summary>0 to 100.</summary>
    public int MagicValue { get; init; }
}
