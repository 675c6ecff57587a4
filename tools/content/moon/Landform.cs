using System.Numerics;

namespace Ostrel.Content;

/// <summary>A crater or a mountain of the Moon, which stands on the photographed relief.</summary>
/// <param name="Radius">In radii of the Moon.</param>
/// <param name="Bend">How far its outline strays from a circle: in two directions, and the rest in three and in four.</param>
internal readonly record struct Landform(Vector3 Middle, float Radius, LandformProfile Profile, Vector4 Bend)
{
    /// <param name="most">Of its radius.</param>
    public static Vector4 AnyBend(Random chance, float most) =>
        ((2 * new Vector4(chance.NextSingle(), chance.NextSingle(), chance.NextSingle(), chance.NextSingle())) - Vector4.One) * most;

    public static (Vector3 East, Vector3 North) Axes(Vector3 middle)
    {
        var east = Vector3.Normalize(Vector3.Cross(Vector3.UnitZ, middle));
        return (east, Vector3.Cross(middle, east));
    }
}
