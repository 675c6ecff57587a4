using System.Numerics;

namespace Ostrel.Interface.Media;

/// <summary>Two sprites one behind the other: a new picture comes in front of the last one.</summary>
public class SequentialView : Scaler
{
    private const float zOffset = 0.1f;
    private const float Nothing = 1e-10f;

    private bool _firstInFront = true;
    private Vector2 _textureSize1, _textureSize2, _prevSize;
    private float _prevScale;

    public SpriteBase? sprite1 { get; set; }
    public SpriteBase? sprite2 { get; set; }

    /// <summary>Gets the new size in pixels.</summary>
    public Action<Vector2>? SizeChanged { get; set; }

    public SpriteBase? Front => _firstInFront ? sprite1 : sprite2;
    public SpriteBase? Back => _firstInFront ? sprite2 : sprite1;

    public virtual void ShowInFront(Material? material, Texture texture)
    {
        _firstInFront = !_firstInFront;
        if (Front is not { } front || Back is not { } back)
            return;
        front.SceneObject.LocalPosition = front.SceneObject.LocalPosition with { Z = -zOffset };
        back.SceneObject.LocalPosition = back.SceneObject.LocalPosition with { Z = zOffset };
        (front.uv_width, front.uv_height) = (1, 1);
        front.SetMaterial(material, sync: true);
        front.SetTexture(texture, sync: true);
        var textureSize = new Vector2(texture.Width, texture.Height);
        if (_firstInFront)
            _textureSize1 = textureSize;
        else
            _textureSize2 = textureSize;
        Scale(front, textureSize);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if ((size - _prevSize).LengthSquared() >= Nothing || PixelScale != _prevScale)
        {
            (_prevSize, _prevScale) = (size, PixelScale);
            NeedScale = true;
            SizeChanged?.Invoke(size);
        }
        if (NeedScale)
        {
            NeedScale = false;
            ScaleAgain(sprite1, _textureSize1);
            ScaleAgain(sprite2, _textureSize2);
        }
        Switch(sprite1);
        Switch(sprite2);
    }

    private void ScaleAgain(SpriteBase? sprite, Vector2 textureSize)
    {
        if (sprite != null)
            Scale(sprite, textureSize);
    }

    private static void Switch(SpriteBase? sprite) => sprite?.SceneObject.Active = sprite.alpha > 0 && sprite.OptionalTexture != null;
}
