/*
 * Turns 16-bit wave data into float samples and back. The constructor reads the 44-byte header and
 * leaves the stream at the first sample, from where each Read goes on, while the properties decode
 * the kept header bytes whenever asked. Encode writes the layout that the constructor checks, so
 * the offsets in both must change together.
 */
using System.Buffers.Binary;

namespace Ostrel;

/// <summary>Plain samples of 16 bits, as our own sounds are made.</summary>
internal sealed class WaveSamples : ISamples
{
    private const int HeaderSize = 44;
    private readonly Stream _file;
    private readonly byte[] _header = new byte[HeaderSize];
    private byte[] _block = [];

    /// <exception cref="InvalidDataException">The file isn't one that <see cref="Encode"/> has written.</exception>
    public WaveSamples(Stream file)
    {
        _file = file;
        if (file.ReadAtLeast(_header, HeaderSize, throwOnEndOfStream: false) < HeaderSize || Number(20, 2) != 1 || Number(34, 2) != 16
            || Number(22, 2) is not (1 or 2) || Number(24, 4) <= 0
            || Number(40, 4) > file.Length - HeaderSize)
            throw new InvalidDataException("No plain sound of 16 bits");
    }

    public int Channels => Number(22, 2);
    public int SampleRate => Number(24, 4);
    public double Seconds => (_file.Length - HeaderSize) / 2.0 / Channels / SampleRate;

    /// <summary>Leaves the file at its beginning.</summary>
    public static bool IsWave(Stream file)
    {
        Span<byte> mark = stackalloc byte[4];
        var count = file.ReadAtLeast(mark, mark.Length, throwOnEndOfStream: false);
        file.Position = 0;
        // A file of fewer than four bytes compares as unequal.
        return mark[..count].SequenceEqual("RIFF"u8);
    }

    public static byte[] Encode(ReadOnlySpan<float> samples, int channels, int sampleRate)
    {
        var file = new byte[HeaderSize + (samples.Length * 2)];
        "RIFF"u8.CopyTo(file);
        "WAVEfmt "u8.CopyTo(file.AsSpan(8));
        "data"u8.CopyTo(file.AsSpan(36));
        // The entries at 20 and 32 each fill two 16-bit fields with one write, the later field in
        // the upper half: stereo gives 1 | (2 << 16), so 1 lands at 20 and 2 at 22.
        ReadOnlySpan<(int At, int Value)> numbers =
        [
            (4, file.Length - 8), (16, 16), (20, 1 | (channels << 16)), (24, sampleRate),
            (28, sampleRate * channels * 2), (32, (channels * 2) | (16 << 16)), (40, samples.Length * 2),
        ];
        foreach (var (at, value) in numbers)
            BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at), value);
        // Clamped first, since a louder sample wouldn't fit a short: 1 becomes 32767 and -1
        // becomes -32767, which Read divides back.
        for (var i = 0; i < samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(HeaderSize + (i * 2)), (short)MathF.Round(Math.Clamp(samples[i], -1, 1) * short.MaxValue));
        return file;
    }

    /// <summary>
    /// Counts single samples over all channels. Fewer than asked come only at the file's end, then
    /// 0; an odd last byte is dropped.
    /// </summary>
    public int Read(Span<float> into)
    {
        if (_block.Length < into.Length * 2)
            _block = new byte[into.Length * 2];
        var count = _file.ReadAtLeast(_block.AsSpan(0, into.Length * 2), into.Length * 2, throwOnEndOfStream: false) / 2;
        for (var i = 0; i < count; i++)
            into[i] = BinaryPrimitives.ReadInt16LittleEndian(_block.AsSpan(i * 2)) / (float)short.MaxValue;
        return count;
    }

    public void Dispose() => _file.Dispose();

    private int Number(int at, int bytes) =>
        bytes == 2 ? BinaryPrimitives.ReadInt16LittleEndian(_header.AsSpan(at)) : BinaryPrimitives.ReadInt32LittleEndian(_header.AsSpan(at));
}
