using System.Numerics;
using Ostrel.Service.Media;

namespace Ostrel.Interface.Media;

public delegate void PictureLoadedDelegate(Material? material, Texture texture);
public delegate void LoadedFailedDelegate();

/// <summary>Gets the files of one picture for its widget. Sizes are in pixels.</summary>
public interface ILoader
{
    event PictureLoadedDelegate? PictureLoaded;
    event LoadedFailedDelegate? LoadingFailed;

    void Init(MediaItem<ImageContent> media, IMediaDataProvider mediaDataProvider);

    /// <summary>The file that fits; the smallest for no size.</summary>
    void Load(Vector2 size);
    void LoadDummy(Vector2 size);

    /// <summary>Gives back what came from here.</summary>
    void Unload(Texture? texture);

    /// <summary>Gives back all that came from here, and waits for nothing more.</summary>
    void UnloadAll();
    bool CanFastLoad(Vector2 size);
}
