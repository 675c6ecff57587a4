using System.Numerics;

namespace Ostrel;

/// <summary>For controls that work along one axis, which may be either.</summary>
internal static class AxisExtensions
{
    public static float Along(this Vector2 vector, bool horizontal) => horizontal ? vector.X : vector.Y;

    public static Vector2 WithAlong(this Vector2 vector, bool horizontal, float value) => horizontal ? vector with { X = value } : vector with { Y = value };

    /// <summary>Lets a look be placed by its distance from the near edge.</summary>
    public static void AnchorNear(this Control look, bool horizontal) => look.Anchor[horizontal ? 0 : 1] = AnchorRule.MIN_SIDE;

    /// <summary>Puts the middle of a look at a distance from the near edge, in points.</summary>
    public static void CentreAt(this Control look, bool horizontal, float distance) =>
        look.BorderMin = look.BorderMin.WithAlong(horizontal, distance - (look.DesignSize.Along(horizontal) / 2));

    /// <summary>Hits also half a thumb past both ends, since the thumb stands there.</summary>
    public static bool HitsWithThumb(this Control control, Vector2 pos, bool horizontal, Control? thumb)
    {
        var size = control.Size(false);
        if (thumb != null)
            size = size.WithAlong(horizontal, size.Along(horizontal) + (thumb.DesignSize.Along(horizontal) * control.PixelScale));
        return Control.InRect(control.PixelPosition, size, control.FromScreen(pos) + (new Vector2(Screen.Width, Screen.Height) / 2));
    }
}
