using Ostrel.Service.Media;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Asks for the pictures of what a card shows, and puts them into its strip and its extra place.</summary>
/// <remarks>Answers that come when the card has moved on, or is gone, are dropped.</remarks>
public sealed class MediaPicturesController : Component
{
    private IMediaDataProvider? _mediaDataProvider;
    private bool _noLocalMedia;
    private bool _noRemoteMedia;
    private int _request;

    // From the template.
    public BannerPicture? Banner { get; set; }
    public MediaPictureContainer? ExtraPicture { get; set; }

    /// <summary>Called when other places have something to show than before.</summary>
    public Action? ResetContent { get; set; }

    public void Init(IObjectInfoProvider provider)
    {
        var request = Begin();
        provider.RequestMedia(
            (type, media) =>
            {
                if (request != _request)
                    return;
                if (type == SkyObjectMediaType.InfoCard)
                    ShowBanner(media, hasMap: false);
                else if (type == SkyObjectMediaType.Hint)
                    ShowExtra(media);
            },
            type => Miss(request, type == SkyObjectMediaType.InfoCard, isRemote: false),
            type => Miss(request, type == SkyObjectMediaType.InfoCard, isRemote: true));
    }

    public void Init(IEventInfoProvider provider)
    {
        var request = Begin();

        // Whichever comes first, the map stands behind the first of the event's own pictures.
        List<MediaItem<ImageContent>> own = [], maps = [];
        provider.RequestMedia(
            (type, media) =>
            {
                if (request != _request)
                    return;
                if (type is CalendarEventMediaType.InfoCard or CalendarEventMediaType.Map)
                {
                    if (media != null && type == CalendarEventMediaType.Map)
                        maps = media;
                    else if (media != null)
                        own = media;
                    ShowBanner([.. own.Take(BannerPicture.MapIndex), .. maps, .. own.Skip(BannerPicture.MapIndex)], maps.Count > 0);
                }
                else if (type == CalendarEventMediaType.Scheme)
                    ShowExtra(media);
            },
            type => Miss(request, type == CalendarEventMediaType.InfoCard, isRemote: false),
            type => Miss(request, type == CalendarEventMediaType.InfoCard, isRemote: true));
    }

    protected override void OnDestroy() => _request++;

    private int Begin()
    {
        _mediaDataProvider ??= ServiceInitializer.Instance<IMediaDataProvider>();
        Banner?.Activate();
        ExtraPicture?.Activate();
        (_noLocalMedia, _noRemoteMedia) = (false, false);
        return ++_request;
    }

    private void ShowBanner(List<MediaItem<ImageContent>>? media, bool hasMap)
    {
        if (Banner == null)
            return;
        Banner.HasMap = hasMap;
        Banner.Init(media, 0);
        ResetContent?.Invoke();
    }

    private void ShowExtra(List<MediaItem<ImageContent>>? media)
    {
        if (ExtraPicture == null)
            return;
        ExtraPicture.Init(_mediaDataProvider, media is [var first, ..] ? first : null);
        ResetContent?.Invoke();
    }

    /// <summary>Only what is found neither here nor on the server is missing.</summary>
    private void Miss(int request, bool isBanner, bool isRemote)
    {
        if (request != _request || !isBanner)
            return;
        (_noLocalMedia, _noRemoteMedia) = (_noLocalMedia || !isRemote, _noRemoteMedia || isRemote);
        if (!_noLocalMedia || !_noRemoteMedia)
            return;
        (_noLocalMedia, _noRemoteMedia) = (false, false);
        Banner?.Activate(false);
        ResetContent?.Invoke();
    }
}
