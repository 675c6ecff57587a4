using System.Numerics;

namespace Ostrel;

/// <summary>The one generator of chance. Its state can be saved and put back, so that a scope with a fixed seed leaves no trace.</summary>
public static class RandomSource
{
    /// <summary>All that the next values depend on.</summary>
    public static ulong State { get; set; } = (ulong)DateTime.UtcNow.Ticks;

    /// <summary>0 to 1, both ends possible.</summary>
    public static float Value => (Next() >> 40) / (float)0xFFFFFF;

    /// <summary>Evenly within the unit circle.</summary>
    public static Vector2 InCircle
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
            return new Vector2(cos, sin) * MathF.Sqrt(Value);
        }
    }

    /// <summary>Evenly within the unit sphere.</summary>
    public static Vector3 InSphere
    {
        get
        {
            var z = Range(-1f, 1f);
            var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
            var ring = MathF.Sqrt(1 - (z * z));
            return new Vector3(ring * cos, ring * sin, z) * MathF.Cbrt(Value);
        }
    }

    /// <summary>Any rotation, each as likely as the other.</summary>
    public static Quaternion Rotation
    {
        get
        {
            var share = Value;
            var (sin1, cos1) = MathF.SinCos(Value * MathF.Tau);
            var (sin2, cos2) = MathF.SinCos(Value * MathF.Tau);
            var (a, b) = (MathF.Sqrt(1 - share), MathF.Sqrt(share));
            return new Quaternion(a * sin1, a * cos1, b * sin2, b * cos2);
        }
    }

    public static void Seed(int seed) => State = (ulong)seed;

    /// <summary>Both ends possible.</summary>
    public static float Range(float min, float max) => min + ((max - min) * Value);

    /// <summary>
    /// A whole number from <paramref name="min"/> up to, but not including,
    /// <paramref name="end"/>; <paramref name="min"/> when there is none between.
    /// </summary>
    public static int Range(int min, int end) => end <= min ? min : min + (int)(((UInt128)Next() * (ulong)((long)end - min)) >> 64);

    // SplitMix64: the whole state is one number, and neighbouring seeds give unlike sequences.
    private static ulong Next()
    {
        var z = State += 0x9E3779B97F4A7C15;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return z ^ (z >> 31);
    }
}
