/*
 * Adds drifting, tinted clouds to the material that SolidSurface handles. UpdateMaterial lets the
 * base write its values first, then slides the cloud picture by the scene clock, while
 * UpdateColors derives the clouds' own colour from the one passed in. The queue is set in
 * LoadingComplete, after the base, because it needs the loaded material.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Clouds that drift once round their planet in 286 seconds.</summary>
public class CloudsSurface : SolidSurface
{
    /// <summary>
    /// 0.0035 turns a second: after 200 s that makes 0.7 turns, which Offset wraps to -0.3.
    /// </summary>
    private const double TurnsPerSecond = 0.07 / 20;

    private static readonly PropertyId _cloudsTexId = "_CloudsTex";
    private static readonly PropertyId _cloudsColorId = "_CloudsColor";

    private Vector2 _cloudsOffset;
    private Color _cloudsColor;

    /// <summary>Set in the template: after the ground.</summary>
    public int Queue { get; set; }

    public Vector2 CloudsOffset
    {
        get => _cloudsOffset;
        set => _cloudsOffset = value;
    }

    /// <summary>Written, it takes the colour of the body.</summary>
    public Color CloudsColor
    {
        get => _cloudsColor;
        set => _cloudsColor = new Color(0.196f * value.R, 0.156f * value.G, 0.117f * value.B, value.A);
    }

    /// <summary>In turns, -0.5 to 0.5.</summary>
    public static float Offset(double seconds) => (float)Math.IEEERemainder(seconds * TurnsPerSecond, 1);

    public override void LoadingComplete(int lod)
    {
        base.LoadingComplete(lod);
        if (this.IsAlive() && LoadedMaterial is { } material)
            material.Queue = Queue;
    }

    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        _cloudsOffset = new Vector2(Offset(Clock.SinceScene), 0);
        LoadedMaterial?.SetOffset(_cloudsTexId, _cloudsOffset);
    }

    public override void UpdateColors(Color color)
    {
        base.UpdateColors(color);
        // The setter tints the untinted argument afresh, so repeated calls don't darken the clouds
        // further.
        CloudsColor = color;
        LoadedMaterial?.Set(_cloudsColorId, _cloudsColor);
    }
}
