using System.Numerics;
using System.Runtime.Intrinsics;

namespace Ostrel.Content;

/// <summary>Smooth randomness in space that is the same in every run: on a sphere it has neither seams nor poles.</summary>
internal sealed class Noise(int seed)
{
    // The eight corners of a cube, one in each lane: so they cost hardly more than a single one.
    private static readonly Vector256<float> _right = Vector256.Create(0f, 1, 0, 1, 0, 1, 0, 1);
    private static readonly Vector256<float> _up = Vector256.Create(0f, 0, 1, 1, 0, 0, 1, 1);
    private static readonly Vector256<float> _far = Vector256.Create(0f, 0, 0, 0, 1, 1, 1, 1);
    private static readonly Vector256<uint> _rightHash = Vector256.ConvertToUInt32(_right) * 0x9E3779B1u;
    private static readonly Vector256<uint> _upHash = Vector256.ConvertToUInt32(_up) * 0x85EBCA77u;
    private static readonly Vector256<uint> _farHash = Vector256.ConvertToUInt32(_far) * 0xC2B2AE3Du;
    private readonly uint _seed = unchecked((uint)seed * 0x27D4EB2Fu);

    /// <summary>About -1 to 1, with hills of one unit.</summary>
    public float At(Vector3 p)
    {
        var corner = Vector128.Floor(p.AsVector128());
        var f = p.AsVector128() - corner;

        // Towards 1 at the far corner, 0 at the near one.
        var s = f * f * f * ((f * ((f * 6) - Vector128.Create(15f))) + Vector128.Create(10f));
        var rest = Vector128<float>.One - s;
        var numbers = Vector128.ConvertToInt32Native(corner).AsUInt32() * Vector128.Create(0x9E3779B1u, 0x85EBCA77u, 0xC2B2AE3Du, 0);
        var h = (Vector256.Create(numbers[0]) + _rightHash) ^ (Vector256.Create(numbers[1]) + _upHash)
            ^ (Vector256.Create(numbers[2]) + _farHash) ^ Vector256.Create(_seed);
        h = (h ^ (h >>> 15)) * 0x2C1B3C6Du;
        h = (h ^ (h >>> 12)) * 0x297A2D39u;

        // Each corner's slope points towards one of the twelve edges of a cube.
        var (x, y, z) = (Vector256.Create(f[0]) - _right, Vector256.Create(f[1]) - _up, Vector256.Create(f[2]) - _far);
        var edge = h >>> 28;
        edge -= ((edge * 11u) >>> 5) * 3u;
        var isFirst = Vector256.Equals(edge, Vector256<uint>.Zero).AsSingle();
        var isSecond = Vector256.Equals(edge, Vector256<uint>.One).AsSingle();
        var a = Vector256.ConditionalSelect(isFirst, x, Vector256.ConditionalSelect(isSecond, y, z));
        var b = Vector256.ConditionalSelect(isFirst, y, Vector256.ConditionalSelect(isSecond, z, x));
        var heights = (a.AsUInt32() ^ (h << 31)).AsSingle() + (b.AsUInt32() ^ ((h >>> 1) << 31)).AsSingle();
        heights *= Share(s[0], rest[0], _right) * Share(s[1], rest[1], _up) * Share(s[2], rest[2], _far);
        return Vector128.Sum(heights.GetLower() + heights.GetUpper()) * 1.5f;
    }

    /// <summary>Hills on hills, each half as large; about -1 to 1.</summary>
    public float Fractal(Vector3 p, int octaves, float roughness = 0.5f)
    {
        var (sum, strength, total) = (0f, 1f, 0f);
        for (var i = 0; i < octaves; i++)
        {
            sum += At(p) * strength;
            total += strength;
            strength *= roughness;
            p = (p * 2.03f) + new Vector3(17.3f, -9.1f, 5.7f);
        }

        return sum / total * 1.6f;
    }

    /// <summary>Sharp crests between hollows, 0 to 1.</summary>
    public float Ridges(Vector3 p, int octaves)
    {
        var (sum, strength, total) = (0f, 1f, 0f);
        for (var i = 0; i < octaves; i++)
        {
            var crest = 1 - Math.Min(1, MathF.Abs(At(p)) * 1.6f);
            sum += crest * crest * strength;
            total += strength;
            strength *= 0.5f;
            p = (p * 2.07f) + new Vector3(-3.1f, 11.9f, 7.3f);
        }

        return sum / total;
    }

    /// <summary>How much corners on either side count.</summary>
    private static Vector256<float> Share(float far, float near, Vector256<float> side) =>
        Vector256.ConditionalSelect(Vector256.Equals(side, Vector256<float>.One), Vector256.Create(far), Vector256.Create(near));
}
