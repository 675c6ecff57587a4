using NVorbis;

namespace Ostrel;

/// <summary>A sound in Ogg Vorbis form. It is decoded as it plays, so a long piece of music takes no more memory than its file.</summary>
public sealed class SoundClip
{
    private readonly byte[] _file;

    private SoundClip(byte[] file, double seconds)
    {
        _file = file;
        Seconds = seconds;
    }

    public string Name { get; set; } = "";

    /// <summary>How long it plays.</summary>
    public double Seconds { get; }

    /// <summary>Null if the file is damaged. Any thread.</summary>
    public static SoundClip? Decode(ReadOnlySpan<byte> file)
    {
        var copy = file.ToArray();
        try
        {
            using var reader = new VorbisReader(new MemoryStream(copy), closeOnDispose: true);
            return new SoundClip(copy, reader.TotalTime.TotalSeconds);
        }
        catch (Exception e) when (e is ArgumentException or InvalidDataException or IOException or InvalidOperationException or IndexOutOfRangeException)
        {
            return null;
        }
    }

    internal VorbisReader Open() => new(new MemoryStream(_file, writable: false), closeOnDispose: true);
}
