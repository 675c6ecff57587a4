/*
 * Carries the values of one night from ObservingConditionProviderSample to whoever asked; Polar
 * stays null and the light pollution counts as not estimated, whatever else is set.
 */
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>A made-up night.</summary>
internal sealed class StargazingConditionSample : IStargazingCondition
{
    public int? Index { get; set; }
    /// <summary>
    /// The provider sets both ends equally far from the moment that was asked for.
    /// </summary>
    public SkyParams NightBegin { get; set; }
    public SkyParams NightEnd { get; set; }
    public MoonPhase MoonPhase { get; set; }
    public Polar? Polar => null;
    public double MoonIllumination { get; set; }
    public double? Visibility { get; set; }
    public double? Cloudiness { get; set; }
    public double? LightPollution { get; set; }
    public bool IsLightPollutionEstimated => false;
}
