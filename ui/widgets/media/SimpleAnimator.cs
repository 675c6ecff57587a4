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

    public SpriteBase? sprite { get; set; }

    /// <summary>Nobody hears of new sizes.</summary>
    public bool BlockViewSizeChanged { get; set; }

    public Vector2 ViewSize => size;

    public void Animate(Material? material, Texture texture)
    {
        if (sprite == null)
            return;
        (sprite.uv_width, sprite.uv_height) = (1, 1);
        sprite.SetMaterial(material, sync: true);
        sprite.SetTexture(texture, sync: true);
        sprite.SceneObject.Active = true;
        _currentTextureSize = new(texture.Width, texture.Height);
        Scale(sprite, _currentTextureSize);
        var previous = _previous;
        _previous = texture;
        if (previous != null)
            PictureHid?.Invoke(previous);
        PictureReady?.Invoke(texture);
    }

    public void ResetView()
    {
        sprite?.SceneObject.Active = false;
        (_previous, _currentTextureSize) = (null, Vector2.Zero);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if ((size - _prevSize).LengthSquared() < Nothing && !NeedScale)
            return;
        NeedScale = false;
        if (sprite != null)
            Scale(sprite, _currentTextureSize);
        if (BlockViewSizeChanged || size == _prevSize)
            return;
        _prevSize = size;
        ViewSizeChanged?.Invoke(size);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        sprite?.SceneObject.Active = false;
    }
}
