using Ostrel.Service.Media;

namespace Ostrel.NoctovaPro;

/// <summary>A strip of pictures of which one is seen, with a dot for each below. It follows the finger and comes to rest on the nearest one.</summary>
/// <remarks>Three places take turns: the picture shown stands at 0, its neighbours a pitch beside it. They are only seen while the strip moves.</remarks>
public sealed partial class BannerPicture : Control
{
    /// <summary>Where the map of an event stands.</summary>
    public const int MapIndex = 1;

    private List<MediaItem<ImageContent>>? _media;
    private IMediaDataProvider? _mediaDataProvider;
    private int _currentIndex;
    private int _centerIndex;
    private bool _init;

    // From the template.
    public MediaPictureContainer PreviousPicture { get; set; } = null!;
    public MediaPictureContainer CurrentPicture { get; set; } = null!;
    public MediaPictureContainer NextPicture { get; set; } = null!;
    public ProgressControl Progress { get; set; } = null!;

    /// <summary>Leads to the map, where there is one.</summary>
    public Button? TopRightButton { get; set; }

    /// <summary>Stands on the map.</summary>
    public Button? OpenMapButton { get; set; }

    /// <summary>Points above the dots.</summary>
    public int ProgressUpperOffset { get; set; }

    /// <summary>The picture shown has something to show.</summary>
    public bool ShowPicture => CurrentPicture.ShowPicture;

    /// <summary>There is a map, at its place. To be set before the pictures.</summary>
    public bool HasMap { get; set; }

    /// <summary>Whose dot is lit. Beyond the ends it is the last one.</summary>
    public int CenterIndex
    {
        get => _centerIndex;
        set
        {
            if (_media == null)
                return;
            _centerIndex = Math.Clamp(value, 0, _media.Count - 1);
            ShowProgress(true);
            Progress.Select(_centerIndex);
        }
    }

    /// <summary>Called with a picture that can't be had.</summary>
    public Action<MediaItem<ImageContent>>? Missing { get; set; }

    private int Count => _media?.Count ?? 0;
    private bool IsMovable => Count > 1;
    private bool IsLeftEdge => _currentIndex < 1;
    private bool IsRightEdge => _currentIndex >= Math.Max(Count - 1, 0);

    /// <param name="media">Null or empty leaves the strip empty.</param>
    /// <param name="imageIndex">The one to begin with.</param>
    public void Init(IReadOnlyList<MediaItem<ImageContent>>? media, int imageIndex)
    {
        if (!_init)
        {
            _init = true;
            _mediaDataProvider = ServiceInitializer.Instance<IMediaDataProvider>();
            TopRightButton?.OnButtonClick = _ => MoveToIndex(MapIndex);
            Orientation.Instance?.OrientationChanged += OnOrientationChanged;
            foreach (var picture in Places)
                picture.Missing = media => Missing?.Invoke(media);
        }

        _media = media is { Count: > 0 } ? [.. media] : null;
        Progress.Init(Count);
        (_lastSize, _currentIndex) = (default, imageIndex);

        // A swipe that is under way belongs to the old pictures.
        (_targetPos, _isTargeted, _isTouched, _forceReset) = (0, false, false, false);
        PlaceAtRest();
        CenterIndex = imageIndex;
        ShowTopRightButton(true);
        CurrentPicture.Activate(Count > 0);
        Fill();
    }

    /// <summary>At once, without a slide.</summary>
    public void MoveToIndex(int index)
    {
        if (ProcessingAnimation || IsAnim || !IsMovable || index < 0 || index >= Count || index == _currentIndex)
            return;
        _isTouched = false;
        CenterIndex = _currentIndex = index;
        Fill();
        ShowTopRightButton(true);
    }

    /// <summary>Takes the height that belongs to a width, in points.</summary>
    public void SetHeight(float width)
    {
        var height = EvenSize((width - CurrentPicture.BorderMax.X) / CurrentPicture.ImageProportions);
        foreach (var picture in Places)
            picture.DesignSize = picture.DesignSize with { Y = height };
        DesignSize = DesignSize with { Y = height + (IsMovable ? Progress.DesignSize.Y + ProgressUpperOffset : 0) };
        NeedProgressLayout = true;
    }

    public void ShowProgress(bool show)
    {
        Progress.SceneObject.Active = show && IsMovable;
        Progress.BorderMax = Progress.BorderMax with { Y = EvenSize(CurrentPicture.DesignSize.Y + ProgressUpperOffset) };
    }

    public void ShowTopRightButton(bool show)
    {
        var (hasMap, isMap) = (show && HasMap && IsMovable, _currentIndex == MapIndex);
        TopRightButton?.SceneObject.Active = hasMap && !isMap;
        OpenMapButton?.SceneObject.Active = hasMap && isMap;
    }

    /// <summary>Back to the start: the placeholders, or nothing.</summary>
    public void Activate()
    {
        _media = null;
        Progress.SceneObject.Active = false;
        ShowTopRightButton(false);
        foreach (var picture in Places)
            picture.Activate();
        PlaceAtRest();
    }

    public void Activate(bool active)
    {
        foreach (var picture in Places)
            picture.Activate(active);
    }

    /// <summary>The picture beside the one shown, or null.</summary>
    public MediaItem<ImageContent>? GetMedia(int direction) =>
        _currentIndex + direction is >= 0 and var index && index < Count ? _media![index] : null;

    protected override void Ended()
    {
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= OnOrientationChanged;
        base.Ended();
    }

    private MediaPictureContainer[] Places => field ??= [PreviousPicture, CurrentPicture, NextPicture];

    private void Fill()
    {
        for (var i = 0; i < Places.Length; i++)
            Places[i].Init(_mediaDataProvider, GetMedia(i - 1));
    }

    private void OnOrientationChanged() => (_isTouched, _forceReset, NeedProgressLayout) = (false, true, true);
}
