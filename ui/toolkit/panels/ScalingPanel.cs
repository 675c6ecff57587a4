using System.Numerics;

namespace Ostrel;

/// <summary>Lays out what it holds at its initial size, and stretches the result to the size that it gets.</summary>
public class ScalingPanel : Control
{
    private const float Nothing = 1e-10f;

    public override Vector2 Size(bool inPoints)
    {
        var scale = SceneObject.LocalScale;
        var shown = InitialSize * new Vector2(scale.X, scale.Y);
        return inPoints ? shown : shown * PixelScale;
    }

    public override void OnLayout()
    {
        if (InitialSize.LengthSquared() < Nothing)
            return;
        var wanted = PixelSize / PixelScale;

        // An axis without a size takes the other's factor.
        var x = wanted.X > 0 ? wanted.X / InitialSize.X : wanted.Y / InitialSize.Y;
        var y = wanted.Y > 0 ? wanted.Y / InitialSize.Y : x;
        SceneObject.LocalScale = new(x, y, 1);
        PixelSize = InitialSize * PixelScale;
    }
}
