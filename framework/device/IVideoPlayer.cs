namespace Ostrel;

/// <summary>Plays a film into a picture.</summary>
public interface IVideoPlayer : IDisposable
{
    /// <summary>The present picture; none before the first.</summary>
    Texture? Picture { get; }

    event Action<string>? Failed;

    /// <param name="file">The film.</param>
    /// <param name="ready">Called when it can begin.</param>
    void Prepare(string file, Action ready);
    void Play();
}
