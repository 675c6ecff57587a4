using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;

namespace Ostrel.Interface.NewsFeed;

/// <inheritdoc cref="INewsFeedPictureProvider"/>
public sealed class NewsFeedPictureProvider(IMediaDataProvider mediaDataProvider) : INewsFeedPictureProvider
{
    private const float ThumbPoints = 200;

    private readonly Material?[] _dummies = new Material?[2];

    public IMediaDataProvider MediaDataProvider { get; } = mediaDataProvider;

    public Material? DummyMaterial(bool isThumb)
    {
        ref var dummy = ref _dummies[isThumb ? 0 : 1];
        if (dummy == null && Resources.Load<Material>("Materials/SimpleColoredAlpha") is { } plain)
        {
            dummy = new(plain);
            dummy.Set("_MainTex", Resources.Load<Texture>(DummyResourcePath(isThumb)));
        }
        return dummy;
    }

    public void GetTexture(MediaFile mediaFile, string sourceUrl, Action<MediaFile, Texture?> completion) =>
        MediaDataProvider.LoadTexture(mediaFile, sourceUrl, new((file, texture) => completion(file, texture)));

    private static string DummyResourcePath(bool isThumb) =>
        ScalerHelper.DummyResourcePath(isThumb ? ThumbPoints * Utils.PixelScale(1) : Math.Max(Screen.Width, Screen.Height));
}
