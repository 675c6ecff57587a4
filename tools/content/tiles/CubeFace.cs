using System.Numerics;

namespace Ostrel.Content;

/// <summary>One of the six squares onto which a globe is projected from its middle.</summary>
/// <remarks>Columns run with the first axis, rows with the second. Places reach from -1 to 1 both ways.</remarks>
internal sealed record CubeFace(string Name, Vector3 Middle, Vector3 Across, Vector3 Up)
{
    /// <summary>In the axes of <see cref="Spot.Direction"/>: longitude 0, 90 degrees east, north.</summary>
    public static readonly CubeFace[] All =
    [
        new("zm", -Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ), new("xp", Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ),
        new("zp", Vector3.UnitY, -Vector3.UnitX, Vector3.UnitZ), new("xm", -Vector3.UnitX, -Vector3.UnitY, Vector3.UnitZ),
        new("yp", Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), new("ym", -Vector3.UnitZ, Vector3.UnitX, -Vector3.UnitY),
    ];

    public Vector3 Direction(float x, float y) => Vector3.Normalize(Middle + (Across * x) + (Up * y));
}
