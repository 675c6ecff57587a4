/*
 * Fetches the texture of one picture through a data provider and reports it by event. Init sets
 * the picture, the provider and the callbacks, and must come before Load. Load notes a single
 * current request, which OnLoaded, the time limit in OnUpdate or UnloadAll ends. Textures received
 * are kept in a list until Unload or UnloadAll gives them back.
 */
using System.Globalization;
using System.Numerics;
using Ostrel.Service.Media;

namespace Ostrel.Interface.Media;

/// <summary>Asks for the files of one picture, and holds what came until it is given back.</summary>
public sealed class Loader : Component, ILoader
{
    private const string UsualMaterial = "Materials/Interface/picture";

    // One texture may have come twice, and then it is held twice.
    private readonly List<Texture> _textures = [];
    private MediaItem<ImageContent>? _media;
    private IMediaDataProvider? _provider;
    private LoadingArgs? _args;
    /// <summary>
    /// Null while no answer is awaited.
    /// </summary>
    private RequestTimestamp? _request;

    public event PictureLoadedDelegate? PictureLoaded;
    public event LoadedFailedDelegate? LoadingFailed;

    public Material? DummyMaterial { get; set; }
    public Material? ImageMaterial { get; set; }

    /// <summary>Seconds that a started load may take.</summary>
    public float LoadingLimit { get; set; } = 4;

    /// <summary>Files shaped like the one that fits the screen.</summary>
    public bool KeepScreenAspect { get; set; }

    private sealed record RequestTimestamp(MediaFile File, float Limit)
    {
        /// <summary>Seconds of real time; null until its turn has come.</summary>
        public double? Started { get; set; }

        /// <summary>
        /// Comparing with null gives false, so a request that hasn't started is never late. With a
        /// limit of 4 and a start at 10, it is late after 14.
        /// </summary>
        public bool IsLate => Clock.Real - Started > Limit;
    }

    public void Init(MediaItem<ImageContent> media, IMediaDataProvider mediaDataProvider)
    {
        // Must run before the provider is replaced, so that the old textures go back to the old
        // one.
        UnloadAll();
        (_media, _provider) = (media, mediaDataProvider);
        // The callback captures the provider of this call, so an answer that arrives after another
        // Init still goes back to where it came from.
        _args = new((file, texture) => OnLoaded(mediaDataProvider, file, texture), IsWanted, file =>
        {
            if (IsWanted(file))
                _request!.Started = Clock.Real;
        });
    }

    public void Load(Vector2 size)
    {
        // Before Init nothing happens, not even LoadingFailed.
        if (_media == null)
            return;
        if (LoaderHelper.GetClosestMediaFile(_media, size, KeepScreenAspect) is not { } file || _media.Content?.SourceUrl is not { } source)
        {
            LoadingFailed?.Invoke();
            return;
        }
        // Set before the call, since an answer that came within it would otherwise count as
        // unwanted.
        _request = new(file, LoadingLimit);
        _provider!.LoadTexture(file, source, _args!);
    }

    public void LoadDummy(Vector2 size)
    {
        // This texture isn't put in the list, so Unload passes over it.
        if (Resources.Load<Texture>(ScalerHelper.DummyResourcePath(Math.Max(size.X, size.Y))) is { } dummy)
            PictureLoaded?.Invoke(MaterialOf(DummyMaterial), dummy);
        else
            LoadingFailed?.Invoke();
    }

    public void Unload(Texture? texture)
    {
        // Takes out one entry per call, so a texture that came twice needs two calls.
        if (texture != null && _textures.Remove(texture))
            _provider?.Unload(texture);
    }

    public void UnloadAll()
    {
        _request = null;
        foreach (var texture in _textures)
            _provider?.Unload(texture);
        _textures.Clear();
    }

    /// <summary>
    /// Chooses the file as Load does, so the answer holds for the one that Load would ask for.
    /// </summary>
    public bool CanFastLoad(Vector2 size) => _provider != null && _media?.Content?.SourceUrl is { } source
        && LoaderHelper.GetClosestMediaFile(_media, size, KeepScreenAspect) is { } file && _provider.CanFastLoad(file, source);

    protected override void OnUpdate()
    {
        if (_request?.IsLate != true)
            return;
        // Cleared before the event, since a handler may call Load and its new request must
        // survive. The late answer is then unwanted and given back.
        _request = null;
        LoadingFailed?.Invoke();
    }

    protected override void OnDestroy() => UnloadAll();

    private static Material? MaterialOf(Material? own) => own ?? Resources.Load<Material>(UsualMaterial);

    /// <summary>A copy, since others may hold the same picture upright.</summary>
    private static Texture Turned(IMediaDataProvider provider, Texture upright)
    {
        using var material = new Material(Resources.Load<Material>(UsualMaterial)!);
        material.Set("_MainTex", upright);
        var target = RenderTarget.Take(upright.Width, upright.Height, 0);
        Gpu.Push(target);
        // Starting at the far corner with negative sizes mirrors both axes, which is a half turn:
        // 100 by 50 is drawn as (100, 50, -100, -50).
        Gpu.Quad(new(target.Width, target.Height, -target.Width, -target.Height), material);
        Gpu.Pop();
        var turned = target.Read(PixelFormat.Rgba8);
        target.Return();
        provider.Unload(upright);
        return turned;
    }

    private bool IsWanted(MediaFile file) => this.IsAlive() && _request?.File == file;

    private void OnLoaded(IMediaDataProvider provider, MediaFile file, Texture? texture)
    {
        // An answer to an earlier request says nothing about this one.
        if (!IsWanted(file))
        {
            provider.Unload(texture);
            return;
        }
        _request = null;
        if (texture == null)
        {
            LoadingFailed?.Invoke();
            return;
        }
        if (_media!.IsUpsideDown && Gpu.IsOpen)
            texture = Turned(provider, texture);
        texture.Name = string.Create(CultureInfo.InvariantCulture, $"{_media.Id}_{file.Height}:{file.Width}");
        texture.Wrap = Wrap.Clamp;
        // In the list before the event, so that a handler can already unload it.
        _textures.Add(texture);
        PictureLoaded?.Invoke(MaterialOf(ImageMaterial), texture);
    }
}
