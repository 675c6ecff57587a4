namespace Ostrel;

/// <summary>Loads textures through a native library, one after the other: it tells the size, gets a texture of that size, and fills it.</summary>
/// <remarks>Belongs to the main thread; only the two reports may come from any.</remarks>
public sealed class QLoader
{
    private static QLoader? _instance;

    private readonly IQLoaderImpl _impl;
    private readonly TextureQueue _queue;
    private TaskCompletionSource<(int Width, int Height, int Format)>? _data;
    private TaskCompletionSource? _filled;
    private (int Width, int Height, int Format) _sync = (1, 1, (int)PluginTextureFormat.RGBA32);

    static QLoader() => Engine.OnReset(static () => _instance = null);

    public QLoader() : this(new NativeLoader.QLoaderImpl()) { }

    public QLoader(IQLoaderImpl impl)
    {
        (_instance, _impl) = (this, impl);
        _queue = new("QLoader", Load);
        impl.RegisterOnDataQLoadedCallback();
        impl.RegisterOnTextureQLoadedCallback();
    }

    /// <summary>The library has read a file. Any thread.</summary>
    /// <param name="sync">The answer to a call that waited for it.</param>
    /// <param name="width">Pixels; 0 when there is nothing to draw.</param>
    /// <param name="height">Pixels.</param>
    /// <param name="format">A number of <see cref="PluginTextureFormat"/>.</param>
    public static void OnDataLoadedStatic(bool sync, int width, int height, int format) => Dispatcher.Add(() =>
    {
        if (_instance is not { } loader)
            return;
        if (sync)
            loader._sync = (width, height, format);
        else if (loader._data?.TrySetResult((width, height, format)) != true)
            Log.Info("GREAT PROBLEM!!! CurrentLoadItem is null!!! How can it be?");
    });

    /// <summary>The library has filled a texture. Any thread.</summary>
    public static void OnTextureLoadedStatic(bool sync) => Dispatcher.Add(() =>
    {
        if (!sync)
            _instance?._filled?.TrySetResult();
    });

    /// <param name="item">What is wanted.</param>
    /// <param name="handler">Gets the texture, which then belongs to it, or null.</param>
    public bool Load(TextureLoadItem item, Action<TextureLoadItem, Texture?> handler) => _queue.Load(item, handler);

    /// <summary>Drops a request: it gets no answer.</summary>
    /// <remarks>What the library has begun it still reports. Only then the next request begins, which would take the report for its own.</remarks>
    public void Unload(TextureLoadItem item) => _queue.Unload(item);

    public bool FileExists(string path) => _impl.FileExists(path);

    public void FreeTextureMemory(Texture texture)
    {
        _impl.FreeTexture(texture);
        texture.Dispose();
    }

    /// <summary>The size is that of the last file that was read so: its report comes only with the next frame.</summary>
    public Texture LoadTextureSynch(TextureLoadItem item, bool mipmap)
    {
        Log.Error("ATTENTION: QLoader.LoadTextureSync doesn't work due to Multithreaded Rendering");
        _impl.LoadTextureDataSynch(item);
        var texture = Make(item, _sync, mipmap) ?? new Texture(1, 1, PixelFormat.Rgba8);
        _impl.LoadTexture(texture, mipmap, true);
        return texture;
    }

    private static Texture? Make(TextureLoadItem item, (int Width, int Height, int Format) data, bool mipmap) =>
        data is { Width: > 0, Height: > 0 } && PluginFormatConverter.EngineFormat(data.Format) is { } format
            ? new Texture(data.Width, data.Height, format, mipmap) { Name = Path.GetFileName(item.FilePath), Filter = Filter.Linear }
            : null;

    private async Task<Texture?> Load(TextureLoadItem item)
    {
        _data = new();
        _impl.LoadTextureData(item);
        var data = await _data.Task;
        _data = null;
        if (!_queue.IsWanted(item))
        {
            _impl.Reset();
            return null;
        }

        if (Make(item, data, mipmap: true) is not { } texture)
            return null;
        _filled = new();
        _impl.LoadTexture(texture, true, false);
        await _filled.Task;
        _filled = null;
        return texture;
    }
}
