namespace Ostrel;

/// <summary>A sound: Ogg Vorbis, or plain samples. It is decoded as it plays, so a long piece of music takes no more memory than its file.</summary>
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
            using var samples = Open(copy);
            return new SoundClip(copy, samples.Seconds);
        }
        catch (Exception e) when (e is ArgumentException or InvalidDataException or IOException or InvalidOperationException or IndexOutOfRangeException)
        {
            return null;
        }
    }

    /// <summary>The file of a sound of our own: channels take turns, from -1 to 1.</summary>
    public static byte[] Encode(ReadOnlySpan<float> samples, int channels, int sampleRate) => WaveSamples.Encode(samples, channels, sampleRate);

    internal ISamples Open() => Open(_file);

    private static ISamples Open(byte[] file) => WaveSamples.IsWave(file) ? new WaveSamples(file) : new VorbisSamples(file);
}
