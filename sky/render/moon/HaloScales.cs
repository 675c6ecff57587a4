namespace Ostrel.Sky;

/// <summary>How large and how bright the Moon's halos are.</summary>
public readonly record struct HaloScales(float Radius, float Brightness, float SmallRadius, float SmallBrightness);
