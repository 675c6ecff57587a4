using System.Numerics;

namespace Ostrel;

public static class Vectors
{
    /// <summary>The direction of a vector with length 1. Lengths up to 1e-5 give zero, where the platform's own division would give not-a-number.</summary>
    public static Vector3 Unit(this Vector3 v)
    {
        var length = v.Length();
        return length > 1e-5f ? v / length : Vector3.Zero;
    }
}
