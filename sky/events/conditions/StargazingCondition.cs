using Ostrel.Sky;

namespace Ostrel.NoctovaPro.ObservingCondition;

internal sealed record StargazingCondition : IStargazingCondition
{
    public int? Index { get; init; }
    public SkyParams NightBegin { get; init; }
    public SkyParams NightEnd { get; init; }
    public Polar? Polar { get; init; }
    public MoonPhase MoonPhase { get; init; }
    public double MoonIllumination { get; init; }
    public double? Visibility { get; init; }
    public double? Cloudiness { get; init; }
    public double? LightPollution { get; init; }
    public bool IsLightPollutionEstimated { get; init; }
}
