namespace Ostrel;

/// <summary>One holder's hand on a loaded mesh, texture, material or template. The last one that is disposed frees it, a frame later.</summary>
/// <remarks>Disposing twice is harmless, and allowed on any thread.</remarks>
public sealed class LodResource<T> : IDisposable where T : class
{
    private LodAsset<T>? _loaded;

    internal LodResource(LodAsset<T> loaded)
    {
        loaded.Holders++;
        (_loaded, Name, Lod) = (loaded, loaded.Name, loaded.Lod);
    }

    /// <summary>Null once this is disposed.</summary>
    public T? Asset => _loaded?.Value;

    public string? Name { get; }

    /// <summary>The level that was found, which may be lower than the one asked for; null for a resource without levels.</summary>
    public int? Lod { get; }

    internal LodAsset<T>? Loaded => _loaded;

    /// <summary>A second holder.</summary>
    public LodResource<T> Again()
    {
        ObjectDisposedException.ThrowIf(_loaded == null, this);
        return new LodResource<T>(_loaded);
    }

    public void Dispose()
    {
        if (Interlocked.Exchange(ref _loaded, null) is { } loaded)
            Dispatcher.Add(loaded.LetGo);
    }
}
