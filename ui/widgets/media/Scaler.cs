using System.Numerics;

namespace Ostrel.Interface.Media;

/// <summary>A control that fits pictures into itself.</summary>
public class Scaler : Control
{
    public ScaleMode ScaleMode { get; set; } = ScaleMode.ASPECT_FILL;

    /// <summary>0 to 1, for the modes that lead from one form to another.</summary>
    public float ModeProgress
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            NeedScale = true;
        }
    }

    protected bool NeedScale { get; set; }

    /// <param name="textureSize">In pixels.</param>
    protected virtual void Scale(SpriteBase sprite, Vector2 textureSize) =>
        ScalerHelper.Scale(ScaleMode, sprite, textureSize, PixelSize, ModeProgress, PixelScale);
}
