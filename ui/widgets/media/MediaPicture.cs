using Ostrel.Service.Media;

namespace Ostrel.Interface.Media;

/// <summary>Shows a picture in the size that fits it, with a smaller one before.</summary>
public sealed partial class MediaPicture : Component
{
    public void Initialize(MediaItem<ImageContent> media, IMediaDataProvider mediaDataProvider)
    {
    }

    /// <summary>Back to the placeholder.</summary>
    public void Reset()
    {
    }
}
