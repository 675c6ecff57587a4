namespace Ostrel;

/// <summary>A place on Earth: degrees, north and east positive, and metres above the sea.</summary>
public sealed record PositionFix(double Latitude, double Longitude, double Altitude);
