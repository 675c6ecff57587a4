using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// The name of one object of the sky, placed and faded by <see cref="CaptionsScript"/>. That of the chosen one is larger and has an icon beside it.
/// </summary>
[Order(-100)]
public sealed class SkyObjectCaption : SpriteText
{
    private const float IncreasingCoef = 0.2f;

    /// <summary>Seconds.</summary>
    private const float IconAppearanceTime = 0.15f;

    private static readonly Color Ink = new(0, 0.01f, 0.04f);

    private (float, float) _tone;

    /// <summary>Up for all names, and the degrees by which they lean.</summary>
    internal static Vector2 Axis { get; set; } = Vector2.UnitY;
    internal static double ZAngle { get; set; }

    /// <summary>How far all names have turned dark, so that they stand out before a bright sky, and how pale the light ones are at dusk; 0 to 1.</summary>
    public static (float Darkness, float Paleness) Tone { get; set; }

    public SkyObject CaptionedObject { get; set; } = null!;

    /// <summary>Pixels from the middle of the screen; z is the share of the way that lies along the view, negative behind.</summary>
    public Vector3 Center { get; set; }

    /// <summary>As far over its object as <see cref="Center"/> is below it; null for what keeps its place.</summary>
    public Vector3? OtherSide { get; set; }

    /// <summary>The name has changed sides. It keeps the other one free: what stood there would be taken for its own.</summary>
    public bool IsOver { get; private set; }

    /// <summary>The name stands beside its object.</summary>
    public bool IsAside { get; private set; }

    /// <summary>Of the object itself, if its name can change sides.</summary>
    public Vector3 Place { get; private set; }
    public float BaseAlpha { get; set; }

    /// <summary>Names fade towards the edge of the screen.</summary>
    public float ScreenPosAlphaMultiplier { get; set; }

    /// <summary>0 to 1, for the growth of the name too.</summary>
    public float IconAlpha { get; set; }
    public SkyObjectCaptionIcon Icon { get; set; } = null!;

    public Material? UsualMaterial { get; set; }

    /// <summary>Over the picture of a camera.</summary>
    public Material? MaterialForAR { get; set; }

    internal CaptionRank Rank { get; set; }
    internal bool IsHidden { get; set; }

    public float DistanceFromScreenCenter => new Vector2(Center.X, Center.Y).Length();

    /// <summary>Points, with the icon.</summary>
    public Vector2 TotalDesignSize =>
        new Vector2(DesignSize.X - (Icon.SceneObject.Active ? Icon.BorderMax.X : 0), DesignSize.Y) * SceneObject.LocalScale.X;

    /// <summary>What name and icon take on the screen, in pixels: their middle, from that of the screen, and half their length and height.</summary>
    public (Vector2 Middle, Vector2 Half) Room
    {
        get
        {
            var half = TotalDesignSize * PixelScale / 2;
            var beside = half.X - (DesignSize.X * SceneObject.LocalScale.X * PixelScale / 2);
            var below = IconAlpha * IncreasingCoef * DesignSize.Y * PixelScale;
            return (new Vector2(Center.X, Center.Y) - (Axis * below) + (new Vector2(Axis.Y, -Axis.X) * beside), half);
        }
    }

    private static Vector2 HalfScreen => new Vector2(SkyScreen.Width, SkyScreen.Height) / 2;
    protected override Vector2 Surroundings => 2 * HalfScreen;
    private bool IsSelected => SkyObject.AreObjectsEqual(CaptionedObject, SkyCoreBase.SelectedObject);

    /// <param name="center">Where names usually stand.</param>
    /// <param name="otherSide">Where this one may stand instead.</param>
    public void PutAt(Vector3 center, Vector3? otherSide) =>
        (Center, OtherSide, IsOver, IsAside, Place) = (center, otherSide, false, false, (center + (otherSide ?? center)) / 2);

    public void TurnOver()
    {
        if (OtherSide is { } above)
            (Center, OtherSide, IsOver) = (above, Center, true);
    }

    /// <param name="center">Beside the object.</param>
    public void MoveAside(Vector3 center) => (Center, IsOver, IsAside) = (center, false, true);

    public void CustomLayout()
    {
        this.FollowSkyScale();
        SceneObject.LocalScale = Vector3.One;
        SceneObject.LocalRotation = Quaternion.Identity;
        alpha = BaseAlpha * ScreenPosAlphaMultiplier;
        Icon.SceneObject.Active = alpha == 1 && IconAlpha > 0;
        Icon.alpha = IconAlpha;
        BorderMin = ((new Vector2(Center.X, Center.Y) + HalfScreen) / PixelScale) - (DesignSize / 2) - (Axis * (IconAlpha * DesignSize.Y * IncreasingCoef));
        Icon.UpdateAnimation();
        Layout(null);
        SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -float.DegreesToRadians((float)ZAngle));
        SceneObject.LocalScale = new(1 + (IncreasingCoef * IconAlpha));
    }

    /// <param name="pos">Pixels from the lower left corner.</param>
    public bool Hit(Vector2 pos)
    {
        var pivot = position + HalfScreen;
        var p = RotateAroundPivot(pos, pivot, ZAngle);
        var growth = DesignSize * (SceneObject.LocalScale.X - 1) / 2;
        var corner = (BorderMin - growth) * PixelScale;
        var far = corner + (TotalDesignSize * PixelScale);
        return (p.X >= corner.X && p.X <= far.X && p.Y >= corner.Y && p.Y <= far.Y) || Icon.Hit(p);
    }

    /// <summary>Whether it is seen within a distance of a place, leaning or not.</summary>
    /// <param name="pos">Pixels from the lower left corner.</param>
    public bool Intersect(Vector2 pos, Vector2 radius)
    {
        if (alpha <= 0)
            return false;
        var half = TotalDesignSize * PixelScale / 2;
        var way = Vector2.Abs(pos - ((BorderMin * PixelScale) + half));
        return way.X < radius.X + half.X && way.Y < radius.Y + half.Y;
    }

    public void RefreshColor()
    {
        _tone = Tone;
        var light = Styles.Instance.ColorByKey(IsSelected ? "objectSelectedText" : colorTag);
        color = Toned(light);
        Icon.RefreshColor(color);
    }

    /// <summary>What becomes of the colour of a name in the tone that all have now.</summary>
    internal static Color Toned(Color light)
    {
        var (darkness, paleness) = Tone;
        return new(Mix(light.R, Ink.R), Mix(light.G, Ink.G), Mix(light.B, Ink.B), float.Lerp(light.A, 1, Math.Max(darkness, paleness)));

        float Mix(float channel, float ink) => float.Lerp(float.Lerp(channel, 1, paleness), ink, darkness);
    }

    /// <summary>A dark rim, while the picture of a camera lies behind.</summary>
    public void SetOutlineAndColor(bool on)
    {
        TextMaterial = on ? MaterialForAR : UsualMaterial;
        RefreshColor();
    }

    internal static Vector2 RotateAroundPivot(Vector2 pos, Vector2 pivot, double degrees)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians((float)degrees));
        var way = pos - pivot;
        return pivot + new Vector2((way.X * cos) - (way.Y * sin), (way.X * sin) + (way.Y * cos));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Icon.IncreasingCoef = IncreasingCoef;
    }

    protected override void OnLateUpdate()
    {
        var shown = IconAlpha;
        MathEx.go_to(ref shown, IsSelected ? 1 : 0, Clock.Delta / IconAppearanceTime);
        IconAlpha = shown;
        if (_tone != Tone)
            RefreshColor();
        CustomLayout();
    }
}
