using System.Numerics;

namespace Ostrel;

/// <summary>
/// Perlin's gradient noise in space: smooth, about -1 to 1, and zero at whole coordinates.
/// Each instance has a pattern of its own, drawn from <see cref="RandomSource"/>.
/// </summary>
public sealed class Noise3
{
    private const int B = 256;
    private const int BM = 255;

    /// <summary>Makes coordinates positive, so that cutting off their fraction rounds down.</summary>
    private const int N = 4096;

    // Both tables go on past their 256 entries with the first 258 again, so that sums of two indices need no wrapping.
    private readonly Vector3[] _g = new Vector3[B + B + 2];
    private readonly int[] _p = new int[B + B + 2];

    public Noise3()
    {
        for (var i = 0; i < B; i++)
        {
            _g[i] = new Vector3(MathEx.SRandomValue, MathEx.SRandomValue, MathEx.SRandomValue).Unit();
            _p[i] = i;
        }

        new ArraySegment<int>(_p, 0, B).Shuffle();
        for (var i = 0; i < B + 2; i++)
        {
            _g[B + i] = _g[i];
            _p[B + i] = _p[i];
        }
    }

    public float Value(Vector3 vec)
    {
        Setup(vec.X, out var bx0, out var bx1, out var rx0, out var rx1);
        Setup(vec.Y, out var by0, out var by1, out var ry0, out var ry1);
        Setup(vec.Z, out var bz0, out var bz1, out var rz0, out var rz1);
        int i = _p[bx0], j = _p[bx1];
        int b00 = _p[i + by0], b10 = _p[j + by0], b01 = _p[i + by1], b11 = _p[j + by1];

        float sx = SCurve(rx0), sy = SCurve(ry0), sz = SCurve(rz0);
        var near = Blend(
            Blend(At(b00 + bz0, rx0, ry0, rz0), At(b10 + bz0, rx1, ry0, rz0), sx),
            Blend(At(b01 + bz0, rx0, ry1, rz0), At(b11 + bz0, rx1, ry1, rz0), sx),
            sy);
        var far = Blend(
            Blend(At(b00 + bz1, rx0, ry0, rz1), At(b10 + bz1, rx1, ry0, rz1), sx),
            Blend(At(b01 + bz1, rx0, ry1, rz1), At(b11 + bz1, rx1, ry1, rz1), sx),
            sy);
        return Blend(near, far, sz);
    }

    /// <summary>The cells on both sides of a coordinate, and its distances from them.</summary>
    public static void Setup(float v, out int b0, out int b1, out float r0, out float r1)
    {
        var t = v + N;
        b0 = (int)t & BM;
        b1 = ((int)t + 1) & BM;
        r0 = t - (int)t;
        r1 = r0 - 1;
    }

    public static float SCurve(float t) => t * t * (3 - (2 * t));

    private static float Blend(float a, float b, float share) => a + ((b - a) * Math.Clamp(share, 0, 1));

    private float At(int corner, float x, float y, float z) => Vector3.Dot(_g[corner], new(x, y, z));
}
