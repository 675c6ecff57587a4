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

    // Of an event also those with its map.
    private List<MediaItem<ImageContent>> _own = [], _maps = [];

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
                {
                    _own = [.. media ?? []];
                    ShowBanner();
                }
                else if (type == SkyObjectMediaType.Hint)
                    ShowExtra(media);
            },
            type => Miss(request, type == SkyObjectMediaType.InfoCard, isRemote: false),
            type => Miss(request, type == SkyObjectMediaType.InfoCard, isRemote: true));
    }

    public void Init(IEventInfoProvider provider)
    {
        var request = Begin();
        provider.RequestMedia(
            (type, media) =>
            {
                if (request != _request)
                    return;
                if (type is CalendarEventMediaType.InfoCard or CalendarEventMediaType.Map)
                {
                    if (media != null && type == CalendarEventMediaType.Map)
                        _maps = [.. media];
                    else if (media != null)
                        _own = [.. media];
                    ShowBanner();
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
        Banner?.Missing = LeaveOut;
        ExtraPicture?.Missing = _ =>
        {
            ExtraPicture.Activate(false);
            ResetContent?.Invoke();
        };
        (_noLocalMedia, _noRemoteMedia, _own, _maps) = (false, false, [], []);
        return ++_request;
    }

    /// <summary>Whichever has come first, the map stands behind the first of the other pictures.</summary>
    /// <param name="shown">The one to begin with; else the first.</param>
    private void ShowBanner(MediaItem<ImageContent>? shown = null)
    {
        if (Banner == null)
            return;
        Banner.HasMap = _maps.Count > 0;
        List<MediaItem<ImageContent>> all = [.. _own.Take(BannerPicture.MapIndex), .. _maps, .. _own.Skip(BannerPicture.MapIndex)];
        Banner.Init(all, shown == null ? 0 : Math.Max(all.IndexOf(shown), 0));
        ResetContent?.Invoke();
    }

    /// <summary>A picture that can't be had is as good as none.</summary>
    private void LeaveOut(MediaItem<ImageContent> picture)
    {
        if (_own.RemoveAll(one => one == picture) + _maps.RemoveAll(one => one == picture) == 0)
            return;
        if (_own.Count + _maps.Count > 0)
        {
            ShowBanner(Banner?.GetMedia(0));
            return;
        }
        Banner?.Activate(false);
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
