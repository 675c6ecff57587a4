/*
 * Puts each new picture straight into its one sprite and then reports the replaced texture and the
 * new one. OnLayout fits the sprite again when the size or the scaling mode's progress has
 * changed, and reports new sizes to whoever listens, such as MediaPicture.
 */
using System.Numerics;

namespace Ostrel.Interface.Media;

/// <summary>Shows each picture at once in place of the one before.</summary>
public sealed class SimpleAnimator : Scaler, IAnimator
{
    private const float Nothing = 1e-10f;

    private Vector2 _currentTextureSize, _prevSize;
    private Texture? _previous;

    public event PictureViewChangedEventHandler? PictureHid;
    public event PictureViewChangedEventHandler? PictureReady;
    public event SizeChangedEventHandler? ViewSizeChanged;

    public SpriteBase? Sprite { get; set; }

    /// <summary>Nobody hears of new sizes.</summary>
    public bool BlockViewSizeChanged { get; set; }

    public Vector2 ViewSize => PixelSize;

    public void Animate(Material? material, Texture texture)
    {
        if (Sprite == null)
            return;
        (Sprite.UvWidth, Sprite.UvHeight) = (1, 1);
        Sprite.SetMaterial(material, sync: true);
        Sprite.SetTexture(texture, sync: true);
        Sprite.SceneObject.Active = true;
        _currentTextureSize = new(texture.Width, texture.Height);
        Scale(Sprite, _currentTextureSize);
        // The old texture is reported only after the sprite has the new one, because MediaPicture
        // unloads it on that event.
        var previous = _previous;
        _previous = texture;
        if (previous != null)
            PictureHid?.Invoke(previous);
        PictureReady?.Invoke(texture);
    }

    public void ResetView()
    {
        // Forgets the last texture without raising PictureHid, so unloading it is left to the
        // caller.
        Sprite?.SceneObject.Active = false;
        (_previous, _currentTextureSize) = (null, Vector2.Zero);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if ((PixelSize - _prevSize).LengthSquared() < Nothing && !NeedScale)
            return;
        NeedScale = false;
        if (Sprite != null)
            Scale(Sprite, _currentTextureSize);
        // While blocked, the previous size isn't updated: a change from 100 to 150 is reported at
        // the first layout after the block ends.
        if (BlockViewSizeChanged || PixelSize == _prevSize)
            return;
        _prevSize = PixelSize;
        ViewSizeChanged?.Invoke(PixelSize);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Sprite?.SceneObject.Active = false;
    }
}
