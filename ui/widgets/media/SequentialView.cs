/*
 * Keeps two sprites that swap places with each new picture, so the last one stays behind the new
 * one. ShowInFront flips the flag that decides which sprite Front and Back mean, then fills the
 * new front. OnLayout watches the control's size and scale, fits both sprites again when needed
 * and switches off those with nothing to show. The texture sizes are kept per sprite for this
 * later fitting.
 */
using System.Numerics;

namespace Ostrel.Interface.Media;

/// <summary>Two sprites one behind the other: a new picture comes in front of the last one.</summary>
public class SequentialView : Scaler
{
    private const float ZOffset = 0.1f;
    private const float Nothing = 1e-10f;

    private bool _firstInFront = true;
    private Vector2 _textureSize1, _textureSize2, _prevSize;
    private float _prevScale;

    public SpriteBase? Sprite1 { get; set; }
    public SpriteBase? Sprite2 { get; set; }

    /// <summary>Gets the new size in pixels.</summary>
    public Action<Vector2>? SizeChanged { get; set; }

    public SpriteBase? Front => _firstInFront ? Sprite1 : Sprite2;
    public SpriteBase? Back => _firstInFront ? Sprite2 : Sprite1;

    public virtual void ShowInFront(Material? material, Texture texture)
    {
        // Flipped first, so Front now means the sprite that was behind: the first picture goes to
        // Sprite2, the second to Sprite1.
        _firstInFront = !_firstInFront;
        if (Front is not { } front || Back is not { } back)
            return;
        front.SceneObject.LocalPosition = front.SceneObject.LocalPosition with { Z = -ZOffset };
        back.SceneObject.LocalPosition = back.SceneObject.LocalPosition with { Z = ZOffset };
        (front.UvWidth, front.UvHeight) = (1, 1);
        front.SetMaterial(material, sync: true);
        front.SetTexture(texture, sync: true);
        var textureSize = new Vector2(texture.Width, texture.Height);
        // The flag is already flipped here, so it names the sprite that has just been filled.
        if (_firstInFront)
            _textureSize1 = textureSize;
        else
            _textureSize2 = textureSize;
        Scale(front, textureSize);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        // A change of scale alone also counts, and then SizeChanged passes on an unchanged size.
        if ((PixelSize - _prevSize).LengthSquared() >= Nothing || PixelScale != _prevScale)
        {
            (_prevSize, _prevScale) = (PixelSize, PixelScale);
            NeedScale = true;
            SizeChanged?.Invoke(PixelSize);
        }
        if (NeedScale)
        {
            NeedScale = false;
            ScaleAgain(Sprite1, _textureSize1);
            ScaleAgain(Sprite2, _textureSize2);
        }
        Switch(Sprite1);
        Switch(Sprite2);
    }

    private void ScaleAgain(SpriteBase? sprite, Vector2 textureSize)
    {
        if (sprite != null)
            Scale(sprite, textureSize);
    }

    /// <summary>
    /// Runs at every layout, so a sprite that has faded to alpha 0 goes off and comes back on once
    /// its alpha rises.
    /// </summary>
    private static void Switch(SpriteBase? sprite) => sprite?.SceneObject.Active = sprite.Alpha > 0 && sprite.OptionalTexture != null;
}
