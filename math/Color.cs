namespace Ostrel;

/// <summary>A colour with components of 0 to 1, not multiplied by its alpha. Brighter values are allowed and clamped where a picture is written.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1);
