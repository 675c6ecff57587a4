namespace Ostrel;

/// <summary>A part of a texture, in pixels from its lower left, and how many of them make one unit.</summary>
public readonly record struct AtlasImage(Texture? Texture, Rect Pixels, float PixelsPerUnit = 1);
