using Ostrel.Service.Media;

namespace Ostrel.Service.NewsFeed;

/// <summary>Gets the pictures of articles, and what stands in for them.</summary>
public interface INewsFeedPictureProvider
{
    IMediaDataProvider MediaDataProvider { get; }

    /// <param name="isThumb">For a small picture.</param>
    Material? DummyMaterial(bool isThumb);

    /// <param name="completion">Gets no texture when the picture can't be had.</param>
    void GetTexture(MediaFile mediaFile, string sourceUrl, Action<MediaFile, Texture?> completion);
}
