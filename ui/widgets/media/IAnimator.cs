using System.Numerics;

namespace Ostrel.Interface.Media;

public delegate void PictureViewChangedEventHandler(Texture texture);
public delegate void SizeChangedEventHandler(Vector2 size);

/// <summary>Shows the textures of a picture, each in place of the one before.</summary>
public interface IAnimator
{
    /// <summary>A texture isn't seen any more.</summary>
    event PictureViewChangedEventHandler? PictureHid;

    /// <summary>A texture is fully seen.</summary>
    event PictureViewChangedEventHandler? PictureReady;
    event SizeChangedEventHandler? ViewSizeChanged;

    /// <summary>In pixels.</summary>
    Vector2 ViewSize { get; }
    void ResetView();
    void Animate(Material? material, Texture texture);
}
