using System.Buffers.Binary;

namespace Ostrel;

/// <summary>Plain samples of 16 bits, as our own sounds are made.</summary>
internal sealed class WaveSamples : ISamples
{
    private const int HeaderSize = 44;
    private readonly byte[] _file;
    private int _position = HeaderSize;

    /// <exception cref="InvalidDataException">The file isn't one that <see cref="Encode"/> has written.</exception>
    public WaveSamples(byte[] file)
    {
        _file = file;
        if (file.Length < HeaderSize || !IsWave(file) || Number(20, 2) != 1 || Number(34, 2) != 16 || Number(22, 2) is not (1 or 2) || Number(24, 4) <= 0
            || Number(40, 4) > file.Length - HeaderSize)
            throw new InvalidDataException("No plain sound of 16 bits");
    }

    public int Channels => Number(22, 2);
    public int SampleRate => Number(24, 4);
    public double Seconds => (_file.Length - HeaderSize) / 2.0 / Channels / SampleRate;

    public static bool IsWave(ReadOnlySpan<byte> file) => file.StartsWith("RIFF"u8);

    public static byte[] Encode(ReadOnlySpan<float> samples, int channels, int sampleRate)
    {
        var file = new byte[HeaderSize + (samples.Length * 2)];
        "RIFF"u8.CopyTo(file);
        "WAVEfmt "u8.CopyTo(file.AsSpan(8));
        "data"u8.CopyTo(file.AsSpan(36));
        ReadOnlySpan<(int At, int Value)> numbers =
        [
            (4, file.Length - 8), (16, 16), (20, 1 | (channels << 16)), (24, sampleRate),
            (28, sampleRate * channels * 2), (32, (channels * 2) | (16 << 16)), (40, samples.Length * 2),
        ];
        foreach (var (at, value) in numbers)
            BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at), value);
        for (var i = 0; i < samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(HeaderSize + (i * 2)), (short)MathF.Round(Math.Clamp(samples[i], -1, 1) * short.MaxValue));
        return file;
    }

    public int Read(Span<float> into)
    {
        var count = Math.Min(into.Length, (_file.Length - _position) / 2);
        for (var i = 0; i < count; i++, _position += 2)
            into[i] = BinaryPrimitives.ReadInt16LittleEndian(_file.AsSpan(_position)) / (float)short.MaxValue;
        return count;
    }

    public void Dispose() { }

    private int Number(int at, int bytes) =>
        bytes == 2 ? BinaryPrimitives.ReadInt16LittleEndian(_file.AsSpan(at)) : BinaryPrimitives.ReadInt32LittleEndian(_file.AsSpan(at));
}
