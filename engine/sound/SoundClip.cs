namespace Ostrel;

/// <summary>A sound: Ogg Vorbis, or plain samples. It is decoded as it plays, and long ones are read from the disk meanwhile.</summary>
public sealed class SoundClip
{
    // Bytes of a file that stays in memory.
    private const int LargestKept = 1_000_000;

    private readonly Func<Stream> _open;

    private SoundClip(Func<Stream> open, double seconds)
    {
        _open = open;
        Seconds = seconds;
    }

    public string Name { get; set; } = "";

    /// <summary>How long it plays.</summary>
    public double Seconds { get; }

    /// <summary>Null if the file is damaged. Any thread.</summary>
    /// <param name="path">Where the file lies, if it will stay there.</param>
    public static SoundClip? Decode(ReadOnlySpan<byte> file, string? path = null)
    {
        Func<Stream> open;
        if (path != null && file.Length > LargestKept)
            open = () => File.OpenRead(path);
        else
        {
            var copy = file.ToArray();
            open = () => new MemoryStream(copy, writable: false);
        }

        try
        {
            using var samples = Open(open());
            return new SoundClip(open, samples.Seconds);
        }
        catch (Exception e) when (e is ArgumentException or InvalidDataException or IOException or InvalidOperationException or IndexOutOfRangeException)
        {
            return null;
        }
    }

    /// <summary>The file of a sound of our own: channels take turns, from -1 to 1.</summary>
    public static byte[] Encode(ReadOnlySpan<float> samples, int channels, int sampleRate) => WaveSamples.Encode(samples, channels, sampleRate);

    internal ISamples Open() => Open(_open());

    private static ISamples Open(Stream file)
    {
        try
        {
            return WaveSamples.IsWave(file) ? new WaveSamples(file) : new VorbisSamples(file);
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }
}
