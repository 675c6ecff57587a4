namespace Ostrel.Astronomy.Satellites;

/// <summary>A direction from a place on the Earth, in radians; the azimuth goes from north over east.</summary>
public readonly record struct LookAngle(double Azimuth, double Elevation);
