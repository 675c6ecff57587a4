using System.Numerics;

namespace Ostrel.Sky;

/// <summary>One spot of light in the lens.</summary>
/// <param name="Picture">Its place on the atlas: left, bottom, right, top as shares.</param>
/// <param name="Position">Along the line through the Sun and the picture's middle: 0 at the Sun, 1 in the middle.</param>
public readonly record struct FlareItem(Vector4 Picture, float Position, float Size, Color Color);
