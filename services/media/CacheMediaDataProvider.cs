namespace Ostrel.Service.Media;

/// <summary>Counts who holds a picture, and keeps some that nobody holds any more for the next who asks.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class CacheMediaDataProvider : IMediaDataProvider, IDisposable
{
    // Together, of those without a holder: rows of lists that come back. One that is larger than an eighth of the room, as the large picture of a card is,
    // would push out many small ones, and isn't kept at all: its small one stands in its place until it is read again.
    private const long MostPixels = 4_000_000;
    private const int LargestShare = 8;

    private readonly IMediaDataProvider _provider;
    private readonly Dictionary<Key, Held> _byKey = [];
    private readonly Dictionary<Texture, Held> _byTexture = [];
    private readonly List<Held> _parked = [];

    public CacheMediaDataProvider() : this(new MediaDataProvider()) { }

    internal CacheMediaDataProvider(IMediaDataProvider provider)
    {
        _provider = provider;
        Engine.GivingBackMemory += EndParked;
    }

    /// <summary>The most pictures that are kept without a holder.</summary>
    public int CacheSize { get; set; } = 50;

    public int ExpiredDaysLimit => _provider.ExpiredDaysLimit;
    public string DataFolderPath => _provider.DataFolderPath;
    public int SimultaneousLoadsCount => _provider.SimultaneousLoadsCount;

    private readonly record struct Key(MediaFile Media, string SourceUrl, bool Local);

    private sealed class Held(Texture texture)
    {
        public Texture Texture { get; } = texture;

        /// <summary>One load may have answered several requests.</summary>
        public List<Key> Keys { get; } = [];
        public int Holders { get; set; }
    }

    public void Dispose()
    {
        Engine.GivingBackMemory -= EndParked;
        foreach (var texture in _byTexture.Keys)
            texture.Dispose();
        _byKey.Clear();
        _byTexture.Clear();
        _parked.Clear();
    }

    public void ClearOldData() => _provider.ClearOldData();

    public void LoadTexture(MediaFile media, string sourceUrl, LoadingArgs loadingArgs) => LoadTexture(media, sourceUrl, local: false, loadingArgs);

    public void LoadTexture(MediaFile media, string sourceUrl, bool local, LoadingArgs loadingArgs)
    {
        var key = new Key(media, sourceUrl, local);
        if (_byKey.TryGetValue(key, out var held))
        {
            loadingArgs.Completion?.Invoke(media, Hold(held));
            return;
        }
        _provider.LoadTexture(media, sourceUrl, local, new LoadingArgs(
            (_, texture) => loadingArgs.Completion?.Invoke(media, texture == null ? null : Take(key, texture)), loadingArgs.Assurance));
    }

    public void Unload(Texture? texture)
    {
        if (texture == null)
            return;
        if (!_byTexture.TryGetValue(texture, out var held))
        {
            _provider.Unload(texture);
            return;
        }
        if (held.Holders == 0 || --held.Holders > 0)
            return;
        if (Pixels(texture) > MostPixels / LargestShare)
        {
            End(held);
            return;
        }

        if (_parked.Count >= CacheSize && _parked.Count > 0)
            End(_parked[Math.Min((int)RandomSource.Range(0, _parked.Count), _parked.Count - 1)]);
        _parked.Add(held);
        while (_parked.Sum(static it => Pixels(it.Texture)) > MostPixels)
            End(_parked[0]);
    }

    public bool CanFastLoad(MediaFile media, string sourceUrl) => _byKey.ContainsKey(new(media, sourceUrl, false));

    private static long Pixels(Texture texture) => (long)texture.Width * texture.Height;

    private Texture Hold(Held held)
    {
        if (held.Holders++ == 0)
            _parked.Remove(held);
        return held.Texture;
    }

    private Texture Take(Key key, Texture texture)
    {
        if (_byKey.TryGetValue(key, out var stored))
        {
            // Two loads of the same picture were under way: all hold the first one.
            if (stored.Texture != texture && !_byTexture.ContainsKey(texture))
                _provider.Unload(texture);
            return Hold(stored);
        }
        if (!_byTexture.TryGetValue(texture, out var held))
            _byTexture.Add(texture, held = new(texture));
        held.Keys.Add(key);
        _byKey.Add(key, held);
        held.Holders++;
        return texture;
    }

    private void EndParked()
    {
        while (_parked.Count > 0)
            End(_parked[^1]);
    }

    private void End(Held held)
    {
        _parked.Remove(held);
        held.Keys.ForEach(key => _byKey.Remove(key));
        _byTexture.Remove(held.Texture);
        _provider.Unload(held.Texture);
    }
}
