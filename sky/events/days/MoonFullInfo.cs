namespace Ostrel.Sky.Calendar;

/// <summary>All that is told about the Moon of a day.</summary>
/// <remarks>Julian dates. Where nothing else is said the values hold at <see cref="MeridianTime"/>.</remarks>
public readonly record struct MoonFullInfo
{
    public MoonInfo Summary { get; init; }
    public MoonPhase Phase => Summary.Phase;
    public float PhaseAngle => Summary.PhaseAngle;
    public float Angle => Summary.Angle;

    /// <summary>The lit share of the disc, and when it is that.</summary>
    public float Illumination { get; init; }
    public double IlluminationTime { get; init; }

    /// <summary>Days since the new Moon.</summary>
    public float Age { get; init; }

    /// <summary>The apparent diameter in radians.</summary>
    public double AngularSize { get; init; }

    /// <summary>From this local midnight to the next, in the order of time.</summary>
    public List<MoonAppearance> Appearances { get; init; }

    /// <summary>Its way through the meridian; on the one day a month without any, the nearest, while the phase is that of noon.</summary>
    public double MeridianTime { get; init; }
    public float Magnitude { get; init; }

    /// <summary>Its culmination, a few minutes from <see cref="MeridianTime"/>: on the one day a month without any, that of the day beside.</summary>
    public double MaxTime { get; init; }

    /// <summary>Degrees, as the air lifts it.</summary>
    public double MaxAltitude { get; init; }
}
