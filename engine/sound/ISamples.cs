namespace Ostrel;

/// <summary>A sound file that is decoded as it is read.</summary>
internal interface ISamples : IDisposable
{
    int Channels { get; }

    /// <summary>For each channel, in a second.</summary>
    int SampleRate { get; }
    double Seconds { get; }

    /// <summary>Channels take turns. Fewer than asked for, and none at the end.</summary>
    int Read(Span<float> into);
}
