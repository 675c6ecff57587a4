using System.Numerics;

namespace Ostrel.Content;

/// <summary>Smooth randomness in space that is the same in every run: on a sphere it has neither seams nor poles.</summary>
internal sealed class Noise(int seed)
{
    /// <summary>About -1 to 1, with hills of one unit.</summary>
    public float At(Vector3 p)
    {
        var (x, y, z) = ((int)MathF.Floor(p.X), (int)MathF.Floor(p.Y), (int)MathF.Floor(p.Z));
        var f = p - new Vector3(x, y, z);
        var s = f * f * f * ((f * ((f * 6) - new Vector3(15))) + new Vector3(10));
        var near = Mix(Mix(Corner(x, y, z, f), Corner(x + 1, y, z, f - Vector3.UnitX), s.X),
            Mix(Corner(x, y + 1, z, f - Vector3.UnitY), Corner(x + 1, y + 1, z, f - new Vector3(1, 1, 0)), s.X), s.Y);
        f.Z -= 1;
        var far = Mix(Mix(Corner(x, y, z + 1, f), Corner(x + 1, y, z + 1, f - Vector3.UnitX), s.X),
            Mix(Corner(x, y + 1, z + 1, f - Vector3.UnitY), Corner(x + 1, y + 1, z + 1, f - new Vector3(1, 1, 0)), s.X), s.Y);
        return Mix(near, far, s.Z) * 1.5f;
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

    private static float Mix(float a, float b, float share) => a + ((b - a) * share);

    private float Corner(int x, int y, int z, Vector3 to)
    {
        var h = unchecked(((uint)x * 0x9E3779B1u) ^ ((uint)y * 0x85EBCA77u) ^ ((uint)z * 0xC2B2AE3Du) ^ ((uint)seed * 0x27D4EB2Fu));
        h = unchecked((h ^ (h >> 15)) * 0x2C1B3C6Du);
        h = unchecked((h ^ (h >> 12)) * 0x297A2D39u);

        // Towards one of the twelve edges of a cube.
        var (a, b) = ((h >> 28) % 3) switch { 0 => (to.X, to.Y), 1 => (to.Y, to.Z), _ => (to.Z, to.X) };
        return ((h & 1) == 0 ? a : -a) + ((h & 2) == 0 ? b : -b);
    }
}
