using System.Buffers.Binary;
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Compresses blocks of 4 x 4 pixels to two colours of 5, 6 and 5 bits and, for each pixel, one of four steps between them (DXT1).</summary>
internal static class BlockColours
{
    public const int Bytes = 8;

    /// <summary>How much of the first colour each step has, in the order of their numbers.</summary>
    private static readonly float[] _shares = [1, 0, 2 / 3f, 1 / 3f];

    /// <param name="pixels">16 colours, 0 to 255.</param>
    public static void Compress(ReadOnlySpan<Vector3> pixels, Span<byte> block)
    {
        var (a, b) = Ends(pixels);
        var best = Choose(pixels, a, b, out var error);

        // The ends that suit the chosen steps best are often a little better.
        if (error > 0 && Refine(pixels, best.Steps, ref a, ref b))
        {
            var second = Choose(pixels, a, b, out var itsError);
            if (itsError < error)
                best = second;
        }

        BinaryPrimitives.WriteUInt16LittleEndian(block, best.First);
        BinaryPrimitives.WriteUInt16LittleEndian(block[2..], best.Second);
        BinaryPrimitives.WriteUInt32LittleEndian(block[4..], best.Steps);
    }

    /// <summary>The farthest colours along the line on which most of them lie.</summary>
    private static (Vector3, Vector3) Ends(ReadOnlySpan<Vector3> pixels)
    {
        var (mean, low, high) = (Vector3.Zero, new Vector3(255), Vector3.Zero);
        foreach (var pixel in pixels)
            (mean, low, high) = (mean + (pixel / 16), Vector3.Min(low, pixel), Vector3.Max(high, pixel));
        var axis = high - low;
        if (axis.LengthSquared() < 1e-3f)
            return (mean, mean);
        for (var round = 0; round < 4; round++)
        {
            var next = Vector3.Zero;
            foreach (var pixel in pixels)
                next += (pixel - mean) * Vector3.Dot(pixel - mean, axis);
            if (next.LengthSquared() < 1e-6f)
                break;
            axis = Vector3.Normalize(next);
        }

        axis = Vector3.Normalize(axis);
        var (from, to) = (float.MaxValue, float.MinValue);
        foreach (var pixel in pixels)
        {
            var place = Vector3.Dot(pixel - mean, axis);
            (from, to) = (Math.Min(from, place), Math.Max(to, place));
        }

        var inset = (to - from) / 16;
        return (mean + (axis * (to - inset)), mean + (axis * (from + inset)));
    }

    private static (ushort First, ushort Second, uint Steps) Choose(ReadOnlySpan<Vector3> pixels, Vector3 a, Vector3 b, out float error)
    {
        // The larger number comes first: the other order stands for holes.
        var (first, second) = (Pack(a), Pack(b));
        if (first < second)
            (first, second) = (second, first);
        Span<Vector3> palette = stackalloc Vector3[4];
        for (var i = 0; i < 4; i++)
            palette[i] = Vector3.Lerp(Unpack(second), Unpack(first), _shares[i]);
        var count = first == second ? 1 : 4;
        error = 0;
        uint steps = 0;
        for (var i = 0; i < 16; i++)
        {
            var (nearest, least) = (0, float.MaxValue);
            for (var step = 0; step < count; step++)
            {
                var distance = Vector3.DistanceSquared(pixels[i], palette[step]);
                if (distance < least)
                    (nearest, least) = (step, distance);
            }

            steps |= (uint)nearest << (2 * i);
            error += least;
        }

        return (first, second, steps);
    }

    /// <summary>Least squares for both ends; false when all pixels chose the same step.</summary>
    private static bool Refine(ReadOnlySpan<Vector3> pixels, uint steps, ref Vector3 a, ref Vector3 b)
    {
        var aa = 0f;
        var ab = 0f;
        var bb = 0f;
        var ax = Vector3.Zero;
        var bx = Vector3.Zero;
        for (var i = 0; i < 16; i++)
        {
            var share = _shares[(steps >> (2 * i)) & 3];
            var rest = 1 - share;
            (aa, ab, bb) = (aa + (share * share), ab + (share * rest), bb + (rest * rest));
            (ax, bx) = (ax + (pixels[i] * share), bx + (pixels[i] * rest));
        }

        var determinant = (aa * bb) - (ab * ab);
        if (determinant < 1e-4f)
            return false;
        a = Vector3.Clamp(((ax * bb) - (bx * ab)) / determinant, Vector3.Zero, new(255));
        b = Vector3.Clamp(((bx * aa) - (ax * ab)) / determinant, Vector3.Zero, new(255));
        return true;
    }

    private static ushort Pack(Vector3 colour) =>
        (ushort)(((int)((colour.X * 31 / 255) + 0.5f) << 11) | ((int)((colour.Y * 63 / 255) + 0.5f) << 5) | (int)((colour.Z * 31 / 255) + 0.5f));

    private static Vector3 Unpack(ushort colour) => new((colour >> 11) * 255 / 31f, ((colour >> 5) & 63) * 255 / 63f, (colour & 31) * 255 / 31f);
}
