namespace Ostrel.Astronomy.Satellites;

/// <summary>Why an element set gives no position at some date.</summary>
public enum PropagationError
{
    None,
    EccentricityOutOfRange,
    MeanMotionOutOfRange,
    SatelliteInsideEarth,
}
