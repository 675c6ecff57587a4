using System.Buffers.Binary;

namespace Ostrel.Content;

/// <summary>Compresses one channel of a block of 4 x 4 pixels to two values and, for each pixel, one of eight steps between them (as in BC5).</summary>
internal static class BlockChannel
{
    public const int Bytes = 8;

    /// <param name="values">16 values, 0 to 255.</param>
    public static void Compress(ReadOnlySpan<float> values, Span<byte> block)
    {
        var (low, high) = (255f, 0f);
        foreach (var value in values)
            (low, high) = (Math.Min(low, value), Math.Max(high, value));
        var (first, second) = ((byte)(high + 0.5f), (byte)(low + 0.5f));
        ulong steps = 0;
        for (var i = 0; i < 16 && first > second; i++)
        {
            // The ends have the numbers 0 and 1, what lies between them follows from the higher end down.
            var down = (int)(((first - values[i]) / (first - second) * 7) + 0.5f);
            steps |= (ulong)(Math.Clamp(down, 0, 7) switch { 0 => 0, 7 => 1, var between => between + 1 }) << (3 * i);
        }

        BinaryPrimitives.WriteUInt64LittleEndian(block, (steps << 16) | ((ulong)second << 8) | first);
    }
}
