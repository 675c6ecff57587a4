namespace Ostrel;

/// <summary>A rectangle with y up: X and Y are its lower left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height);
