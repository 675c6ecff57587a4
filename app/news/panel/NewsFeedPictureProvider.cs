/*
 * Supplies the pictures of articles: textures are loaded through the media provider it is given,
 * and placeholder materials come from one set, picked by whether a thumbnail is wanted.
 */
using Ostrel.Interface.Media;
using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;

namespace Ostrel.Interface.NewsFeed;

/// <inheritdoc cref="INewsFeedPictureProvider"/>
public sealed class NewsFeedPictureProvider(IMediaDataProvider mediaDataProvider) : INewsFeedPictureProvider
{
    private readonly PlaceholderMaterials _dummies = new(PlaceholderMaterials.Fitting);

    public IMediaDataProvider MediaDataProvider { get; } = mediaDataProvider;
    public Material? DummyMaterial(bool isThumb) => _dummies[isThumb];

    /// <summary>
    /// The texture can be null, and the completion has to cope with that.
    /// </summary>
    public void GetTexture(MediaFile mediaFile, string sourceUrl, Action<MediaFile, Texture?> completion) =>
        MediaDataProvider.LoadTexture(mediaFile, sourceUrl, new((file, texture) => completion(file, texture)));
}
