using System.Numerics;
using System.Runtime.Intrinsics;

namespace Ostrel.Content;

/// <summary>Smooth randomness in space that is the same in every run: on a sphere it has neither seams nor poles.</summary>
internal sealed class Noise(int seed)
{
    // The eight corners of a cube, one in each lane: so they cost hardly more than a single one.
    private static readonly Vector256<float> Right = Vector256.Create(0f, 1, 0, 1, 0, 1, 0, 1);
    private static readonly Vector256<float> Up = Vector256.Create(0f, 0, 1, 1, 0, 0, 1, 1);
    private static readonly Vector256<float> Far = Vector256.Create(0f, 0, 0, 0, 1, 1, 1, 1);
    private static readonly Vector256<uint> RightHash = Vector256.ConvertToUInt32(Right) * 0x9E3779B1u;
    private static readonly Vector256<uint> UpHash = Vector256.ConvertToUInt32(Up) * 0x85EBCA77u;
    private static readonly Vector256<uint> FarHash = Vector256.ConvertToUInt32(Far) * 0xC2B2AE3Du;
    private readonly uint _seed = unchecked((uint)seed * 0x27D4EB2Fu);

    /// <summary>About -1 to 1, with hills of one unit.</summary>
    public float At(Vector3 p)
    {
        var corner = Vector128.Floor(p.AsVector128()).AsVector3();
        var f = p - corner;
        var s = f * f * f * ((f * ((f * 6) - new Vector3(15))) + new Vector3(10));
        var h = (Vector256.Create(unchecked((uint)(int)corner.X * 0x9E3779B1u)) + RightHash)
            ^ (Vector256.Create(unchecked((uint)(int)corner.Y * 0x85EBCA77u)) + UpHash)
            ^ (Vector256.Create(unchecked((uint)(int)corner.Z * 0xC2B2AE3Du)) + FarHash) ^ Vector256.Create(_seed);
        h = (h ^ (h >>> 15)) * 0x2C1B3C6Du;
        h = (h ^ (h >>> 12)) * 0x297A2D39u;

        // Each corner's slope points towards one of the twelve edges of a cube.
        var (x, y, z) = (Vector256.Create(f.X) - Right, Vector256.Create(f.Y) - Up, Vector256.Create(f.Z) - Far);
        var edge = h >>> 28;
        edge -= ((edge * 11u) >>> 5) * 3u;
        var isFirst = Vector256.Equals(edge, Vector256<uint>.Zero).AsSingle();
        var isSecond = Vector256.Equals(edge, Vector256<uint>.One).AsSingle();
        var a = Vector256.ConditionalSelect(isFirst, x, Vector256.ConditionalSelect(isSecond, y, z));
        var b = Vector256.ConditionalSelect(isFirst, y, Vector256.ConditionalSelect(isSecond, z, x));
        var heights = (a.AsUInt32() ^ (h << 31)).AsSingle() + (b.AsUInt32() ^ ((h >>> 1) << 31)).AsSingle();

        // Towards 1 at the own corner, 0 at the others.
        var shares = Share(s.X, Right) * Share(s.Y, Up) * Share(s.Z, Far);
        return Vector256.Sum(heights * shares) * 1.5f;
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
    private static Vector256<float> Share(float way, Vector256<float> side) => Vector256.Create(1 - way) + (side * ((2 * way) - 1));
}
