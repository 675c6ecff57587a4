/*
 * Fetches one picture for an ad, which is ready once the texture is there. Prepare lets the
 * interface provider pick a thumbnail and loads it through IMediaDataProvider; Dispose hands the
 * texture back.
 */
using System.Text.Json.Nodes;
using Ostrel.Service.Media;

namespace Ostrel.Service.Ads;

/// <summary>An ad with a picture. It waits until that is there.</summary>
/// <remarks>Whoever drops the ad disposes of it, and with it of the picture.</remarks>
public sealed class ImageAd(JsonNode? node) : BaseAd(node), IDisposable
{
    private bool _isLoading, _isDropped;

    public MediaItem<ImageContent> MediaItem { get; } = new(node?["image"]);

    public Texture? Texture { get; private set; }

    public override bool IsReady => Texture != null;

    public override void Prepare(IInterfaceProvider? interfaceProvider)
    {
        if (_isLoading || IsReady || MediaItem.Content is not { SourceUrl: { } source, Thumbnails: { } thumbnails }
            || interfaceProvider?.AppropriateThumbnail(thumbnails) is not { } file || ServiceInitializer.Instance<IMediaDataProvider>() is not { } media)
            return;
        // Set before the load starts, so that a callback that runs at once still leaves it false.
        _isLoading = true;
        media.LoadTexture(file, source, new((_, texture) =>
        {
            // The callback may outlive the ad: a texture that comes after Dispose is unloaded, not
            // kept.
            _isLoading = false;
            if (_isDropped)
                media.Unload(texture);
            else
                Texture = texture;
        }));
    }

    public void Dispose()
    {
        _isDropped = true;
        if (Texture != null)
            ServiceInitializer.Instance<IMediaDataProvider>()?.Unload(Texture);
        // Makes IsReady false and keeps a second Dispose from unloading the texture again.
        Texture = null;
    }

    public override string ToString() => $"{base.ToString()}\nType: Image\nImage: {MediaItem.Id}\nSourceUrl: {MediaItem.Content?.SourceUrl}";
}
