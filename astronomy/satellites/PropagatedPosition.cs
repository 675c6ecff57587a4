namespace Ostrel.Astronomy.Satellites;

/// <summary>A satellite's place and motion in the inertial frame of its element set: true equator and mean equinox of date.</summary>
/// <remarks>
/// With an <see cref="Error"/> both vectors are zero: the orbit can't be computed at that date, mostly because the satellite came down before.
/// </remarks>
public readonly record struct PropagatedPosition(double JdUtc, Vector3D PositionKm, Vector3D VelocityKmPerSecond, PropagationError Error);
