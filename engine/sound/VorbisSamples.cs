/*
 * Decodes a Vorbis stream through NVorbis for whoever reads it as samples; disposing the reader
 * closes the stream too.
 */
using NVorbis;

namespace Ostrel;

internal sealed class VorbisSamples(Stream file) : ISamples
{
    private readonly VorbisReader _reader = new(file, closeOnDispose: true);

    public int Channels => _reader.Channels;
    public int SampleRate => _reader.SampleRate;
    public double Seconds => _reader.TotalTime.TotalSeconds;
    public int Read(Span<float> into) => _reader.ReadSamples(into);
    public void Dispose() => _reader.Dispose();
}
