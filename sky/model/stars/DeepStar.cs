using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A star of the tiles.</summary>
/// <param name="Index">Its place among all of them.</param>
/// <param name="Direction">In the world's axes.</param>
/// <param name="Magnitude">Visual.</param>
/// <param name="Color">Which of the eight pictures it has.</param>
public readonly record struct DeepStar(int Index, Vector3 Direction, float Magnitude, byte Color)
{
    /// <summary>The colour index in the middle of those with the same picture.</summary>
    public float Bv => (((16 * Color) + 8) * 4 / 127f) - 0.5f;
}
