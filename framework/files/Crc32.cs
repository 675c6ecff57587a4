namespace Ostrel;

/// <summary>The checksum of zip archives, added up piece by piece.</summary>
internal static class Crc32
{
    public const uint Start = uint.MaxValue;
    private const uint Polynomial = 0xEDB88320;
    private static readonly uint[] _table = [.. Enumerable.Range(0, 256).Select(Entry)];

    public static uint Add(uint checksum, ReadOnlySpan<byte> bytes)
    {
        foreach (var one in bytes)
            checksum = _table[(byte)(checksum ^ one)] ^ (checksum >> 8);
        return checksum;
    }

    public static uint End(uint checksum) => ~checksum;

    private static uint Entry(int first)
    {
        var value = (uint)first;
        for (var bit = 0; bit < 8; bit++)
            value = (value & 1) == 0 ? value >> 1 : (value >> 1) ^ Polynomial;
        return value;
    }
}
