namespace Ostrel.Sky.Calendar;

/// <summary>The Moon's way through the horizon.</summary>
/// <param name="Jd">Julian date.</param>
/// <param name="Azimuth">Degrees.</param>
/// <param name="IsRise">Else it sets.</param>
public readonly record struct MoonAppearance(double Jd, double Azimuth, bool IsRise);
