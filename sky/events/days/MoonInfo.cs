namespace Ostrel.Sky.Calendar;

/// <summary>The Moon of a day in a few figures.</summary>
/// <param name="Phase">Of the whole day: full, new and quarters belong to the day of their moment.</param>
/// <param name="PhaseAngle">Radians, at the Moon's way through the meridian. 0 is full; the sign tells waxing from waning.</param>
/// <param name="Angle">Radians by which its north leans from the observer's vertical then.</param>
public readonly record struct MoonInfo(MoonPhase Phase, float PhaseAngle, float Angle);
