using System.Numerics;
using Ostrel.Interface.Media;
using Ostrel.Service.Media;
using Ostrel.Sky.Media;

namespace Ostrel.Sky;

// Pictures that take a while: large ones are read in the background, photographs come from the server.
public sealed partial class SkyObjectIconLoader
{
    private static readonly Vector2 _textureSize = new(256, 256);

    // Photographs, with the number of their holders.
    private readonly Dictionary<Texture, int> _photographs = [];
    private readonly HashSet<(SkyObjectType, int)> _awaited = [];

    private static IMediaDataProvider? MediaDataProvider => ServiceInitializer.Instance<IMediaDataProvider>();

    private Texture? InBackground(DeepSpaceObject deepSpace, string path)
    {
        if (SharedPictures.TakeAtHand(path) is { } picture)
            return picture;
        if (_awaited.Add((deepSpace.Type, deepSpace.Id)))
            SharedPictures.Request(path, loaded =>
            {
                _awaited.Remove((deepSpace.Type, deepSpace.Id));
                if (loaded != null)
                    IconLoaded?.Invoke(deepSpace, loaded);
                return false;
            });
        return null;
    }

    /// <summary>Until the photograph comes, and without a network, the object looks like all of its kind.</summary>
    private Texture? Photograph(DeepSpaceObject deepSpace)
    {
        if (ServiceInitializer.Instance<ISkyMediaProvider>() is { } media && _awaited.Add((deepSpace.Type, deepSpace.Id)))
        {
            media.RequestMedia(deepSpace, (_, type, items) =>
            {
                if (type == SkyObjectMediaType.Sky && items.Length > 0)
                    Download(deepSpace, items[0]);
            }, type => End(type), type => End(type));
        }
        return LoadTexture(DeepSky, KindOf(deepSpace));

        void End(SkyObjectMediaType type)
        {
            if (type == SkyObjectMediaType.Sky)
                _awaited.Remove((deepSpace.Type, deepSpace.Id));
        }
    }

    private static string KindOf(DeepSpaceObject deepSpace) => "default_" + deepSpace.DeepSpaceType;

    private void Download(DeepSpaceObject deepSpace, MediaItem<ImageContent> item)
    {
        if (MediaDataProvider is not { } provider || item.Content?.SourceUrl is not { } source
            || LoaderHelper.GetClosestMediaFile(item, _textureSize, false) is not { } file)
            return;
        provider.LoadTexture(file, source, new LoadingArgs((_, texture) =>
        {
            _awaited.Remove((deepSpace.Type, deepSpace.Id));
            if (texture == null)
                return;

            // For as long as it is offered it is held here.
            _photographs[texture] = _photographs.GetValueOrDefault(texture) + 1;
            IconLoaded?.Invoke(deepSpace, texture);
            UnloadTexture(texture);
        }));
    }
}
