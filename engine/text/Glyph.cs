using System.Numerics;

namespace Ostrel;

/// <summary>A drawn character: edges in pixels from the baseline, y up, and the corners of its picture in the atlas.</summary>
public readonly record struct Glyph(float Left, float Bottom, float Right, float Top, float Advance,
    Vector2 UvLowerLeft, Vector2 UvUpperLeft, Vector2 UvLowerRight, Vector2 UvUpperRight);
