using System.Numerics;

namespace Ostrel;

/// <summary>Frosted glass: shows what its parent control looks like without it, blurred. The picture is a still one and is renewed on demand.</summary>
public sealed class ControlBlur : Control
{
    private static ControlCapture? _capture;

    private Vector2 _prevSize;
    private Effects? _effects;

    static ControlBlur() => Engine.OnReset(() => _capture = null);

    /// <summary>From the template.</summary>
    public SpriteBase? Sprite { get; set; }

    /// <summary>Set it to have the picture made anew.</summary>
    public bool NeedUpdateBlur { get; set; } = true;
    public bool UpdateOnEveryEnable { get; set; }
    public bool UpdateOnSizeChange { get; set; }

    /// <summary>Pixels of the control for one of the picture.</summary>
    public float Downsample { get; set; } = 8;
    public int BlurIterations { get; set; } = 2;

    /// <summary>A share of the picture's smaller side.</summary>
    public float BlurSize { get; set; } = 0.01f;

    /// <summary>Lists in the parent are in the picture too.</summary>
    public bool CaptureNestedCameras { get; set; }

    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        NeedUpdateBlur |= UpdateOnEveryEnable;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (!UpdateOnSizeChange || !(PixelSize.X > 0 && PixelSize.Y > 0) || Vector2.DistanceSquared(PixelSize, _prevSize) < 1e-10)
            return;
        NeedUpdateBlur |= _prevSize != Vector2.Zero;
        _prevSize = PixelSize;
    }

    // Not within a layout, for the parent moves before another camera meanwhile.
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (NeedUpdateBlur && PixelSize.X > 0 && PixelSize.Y > 0 && Sprite != null)
            UpdateBlur(Sprite);
    }

    protected override void OnDestroy()
    {
        if (Sprite != null)
            FreeTex(Sprite);
        base.OnDestroy();
    }

    private void UpdateBlur(SpriteBase sprite)
    {
        NeedUpdateBlur = false;
        sprite.SceneObject.Active = false;
        if (Parent is { } shown && (_effects ??= ServiceInitializer.Instance<Effects>()) is { } effects && Picture(shown, effects) is { } picture)
        {
            FreeTex(sprite);
            sprite.SetTexture(picture, sync: false);
            (sprite.UvLeft, sprite.UvTop, sprite.UvWidth, sprite.UvHeight) = (0, 0, picture.Width, picture.Height);
            sprite.UvSize = new(picture.Width, picture.Height);
        }

        // What failed is tried again.
        NeedUpdateBlur = sprite.OptionalTexture == null;
        sprite.SceneObject.Active = !NeedUpdateBlur;
    }

    private Texture? Picture(Control shown, Effects effects)
    {
        if (!_capture.IsAlive())
            _capture = new SceneObject("BlurCapture").Add<ControlCapture>();
        var place = shown.SceneObject.Index;
        var captured = _capture.CaptureIsolated(shown, isTempResult: true, Downsample, CaptureNestedCameras);
        shown.SceneObject.Index = place;
        if (captured == null)
            return null;
        var blurred = effects.Blur(captured, isTempResult: true, downsample: 1, BlurIterations, BlurSize, respectAlpha: true);
        captured.Return();
        var picture = effects.ToTexture2D(blurred, PixelFormat.Rgb8);
        blurred?.Return();
        return picture;
    }

    private static void FreeTex(SpriteBase sprite)
    {
        var texture = sprite.OptionalTexture;
        sprite.SetTexture((Texture?)null, sync: false);
        texture?.Dispose();
    }
}
