using Ostrel.Sky;

namespace Ostrel.NoctovaPro.ObservingCondition;

/// <summary>One night at one place. What nobody knows is null.</summary>
public interface IStargazingCondition
{
    /// <summary>0 to 100.</summary>
    int? Index { get; }

    /// <summary>Sunset; a date of 0 when there is none.</summary>
    SkyParams NightBegin { get; }

    /// <summary>The next sunrise.</summary>
    SkyParams NightEnd { get; }
    MoonPhase MoonPhase { get; }

    /// <summary>Only where the Sun doesn't set, or doesn't rise.</summary>
    Polar? Polar { get; }

    /// <summary>The lit share of the disc when the Moon is highest.</summary>
    double MoonIllumination { get; }

    /// <summary>Kilometres.</summary>
    double? Visibility { get; }

    /// <summary>0 to 1.</summary>
    double? Cloudiness { get; }

    /// <summary>0 to 1.</summary>
    double? LightPollution { get; }

    /// <summary>The figure is our own estimate, good to a tenth or two.</summary>
    bool IsLightPollutionEstimated { get; }
}
