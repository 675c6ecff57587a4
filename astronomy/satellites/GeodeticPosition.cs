namespace Ostrel.Astronomy.Satellites;

/// <summary>A place above the Earth's ellipsoid. Longitude counts from -180 to 180, positive to the east.</summary>
public readonly record struct GeodeticPosition(double LatitudeDegrees, double LongitudeDegrees, double AltitudeKm);
