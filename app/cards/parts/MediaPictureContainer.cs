using Ostrel.Interface.Media;
using Ostrel.Service.Media;

namespace Ostrel.NoctovaPro;

/// <summary>A place for one picture.</summary>
public sealed class MediaPictureContainer : Control
{
    private bool _init;

    // From the template.
    public MediaPicture? Picture { get; set; }

    /// <summary>Width over height.</summary>
    public float ImageProportions { get; set; } = 16 / 9f;

    /// <summary>Points that stay free above the picture.</summary>
    public float TopSpace
    {
        get;
        set
        {
            field = value;
            if (Picture?.SceneObject.Get<Control>() is { } view)
                view.BorderMax = view.BorderMax with { Y = value };
        }
    }

    /// <summary>A placeholder stands here until pictures arrive.</summary>
    public bool PreliminaryDummy { get; set; }

    /// <summary>There is something to show.</summary>
    public bool ShowPicture { get; private set; }

    /// <summary>Called with a picture that can't be had: the place would stay blank.</summary>
    public Action<MediaItem<ImageContent>>? Missing { get; set; }

    /// <param name="mediaDataProvider">Loads the picture.</param>
    /// <param name="media">Null leaves the place empty.</param>
    public void Init(IMediaDataProvider? mediaDataProvider, MediaItem<ImageContent>? media)
    {
        ShowPicture = media != null && mediaDataProvider != null;
        if (!ShowPicture)
            return;
        _init = true;
        Picture?.ImageMissing = () => Missing?.Invoke(media!);
        Picture?.Initialize(media!, mediaDataProvider!);
    }

    /// <summary>Back to the start: the placeholder, or nothing.</summary>
    public void Activate()
    {
        Activate(PreliminaryDummy);
        if (_init && PreliminaryDummy)
            Picture?.Reset();
    }

    public void Activate(bool active) => SceneObject.Active = ShowPicture = active;

    /// <summary>Takes the height that belongs to a width, in points.</summary>
    public void SetHeight(float width) => DesignSize = DesignSize with { Y = EvenSize(GetHeight(width)) };

    public float GetHeight(float width) => ((width - BorderMin.X - BorderMax.X) / ImageProportions) + TopSpace;
}
