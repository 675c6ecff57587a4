using System.Numerics;
using Ostrel.Interface.Media;
using Ostrel.Service.Media;

namespace Ostrel.Interface.Gallery;

/// <summary>Shows a picture of the content server, in the file that fits the cell.</summary>
public sealed class GridMediaPicture : GridPicture
{
    // Both set by the template.
    public MediaPicture Picture { get; set; } = null!;
    public SimpleAnimator Scaler { get; set; } = null!;

    public MediaItem<ImageContent>? Media { get; private set; }

    public override string ImageId => Media?.Id ?? "";

    /// <remarks>On the way between the two forms the file stays as it is.</remarks>
    public override float Progress
    {
        set
        {
            if (value == Scaler.ModeProgress)
                return;
            Scaler.ModeProgress = value;
            Scaler.BlockViewSizeChanged = value != 1;
        }
    }

    public void Init(MediaItem<ImageContent>? media, IMediaDataProvider mediaDataProvider)
    {
        if (media == null)
            return;
        Media = media;
        Picture.ImageReady = _ => ImageReady?.Invoke();
        Picture.Initialize(media, mediaDataProvider);
    }

    public override void SetSize(Vector2 size) => DesignSize = size;
}
