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

    private static readonly Color _ink = new(0, 0.01f, 0.04f);

    private (float, float) _tone;

    // The way of the letters' middle until the name is large, in pixels.
    private Vector2 _growth;

    /// <summary>Up for all names, and the degrees by which they lean.</summary>
    internal static Vector2 Axis { get; set; } = Vector2.UnitY;
    internal static double ZAngle { get; set; }

    /// <summary>How far all names have turned dark, so that they stand out before a bright sky, and how pale the light ones are at dusk; 0 to 1.</summary>
    public static (float Darkness, float Paleness) Tone { get; set; }

    /// <summary>The same of those that stand before the ground.</summary>
    public static (float Darkness, float Paleness) GroundTone { get; set; }

    /// <summary>Both, for who has to follow their changes.</summary>
    internal static ((float, float) Sky, (float, float) Ground) Tones => (Tone, GroundTone);

    public SkyObject CaptionedObject { get; set; } = null!;

    /// <summary>
    /// Of the name at its usual size, in pixels from the middle of the screen; z is the share of the way to the object that lies along the view, negative
    /// behind.
    /// </summary>
    public Vector3 Center { get; private set; }

    /// <summary>What the name is written beside, and on which side it stands as long as it can.</summary>
    internal CaptionAnchor Beside { get; set; }
    internal CaptionSide Side { get; set; } = CaptionSide.None;

    /// <summary>Where it stands in this frame, which may be drawn for a photo.</summary>
    internal CaptionSide Standing { get; private set; }

    /// <summary>The share of the way to the object that lies along the view, negative behind.</summary>
    internal float Depth { get; set; }

    public float BaseAlpha { get; set; }

    /// <summary>Names fade towards the edge of the screen.</summary>
    public float ScreenPosAlphaMultiplier { get; set; }

    /// <summary>0 to 1, for the growth of the name too.</summary>
    public float IconAlpha { get; set; }
    public SkyObjectCaptionIcon Icon { get; set; } = null!;

    public Material? UsualMaterial { get; set; }

    /// <summary>Over the picture of a camera.</summary>
    public Material? MaterialForAR { get; set; }

    /// <summary>It stands below the horizon.</summary>
    internal bool IsBelow { get; set; }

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
            return (TextMiddle + (new Vector2(Axis.Y, -Axis.X) * beside), half);
        }
    }

    private Vector2 TextMiddle => new Vector2(Center.X, Center.Y) + (_growth * IconAlpha);
    private static Vector2 HalfScreen => new Vector2(SkyScreen.Width, SkyScreen.Height) / 2;
    protected override Vector2 Surroundings => 2 * HalfScreen;
    private (float, float) OwnTone => IsBelow ? GroundTone : Tone;
    private bool IsSelected => SkyObject.AreObjectsEqual(CaptionedObject, SkyCoreBase.SelectedObject);

    /// <summary>Half its length and height, in pixels.</summary>
    /// <param name="isChosen">Then it has grown, and its icon beside it.</param>
    internal Vector2 HalfOf(bool isChosen) =>
        (isChosen ? new Vector2(DesignSize.X - Icon.BorderMax.X, DesignSize.Y) * (1 + IncreasingCoef) : DesignSize) * PixelScale / 2;

    /// <summary>Puts it on a side of its object. When it is chosen it grows away from there.</summary>
    /// <param name="up">Over its letters.</param>
    /// <param name="across">Against the way in which one reads.</param>
    internal void Stand(CaptionSide side, Vector2 up, Vector2 across)
    {
        if (side == CaptionSide.None)
            side = Beside.Usual;
        Standing = side;
        var (half, whole) = (HalfOf(false), HalfOf(true));
        var middle = Beside.Middle(side, half);
        Center = new(OnScreen(middle), Depth);

        // The icon stands at the end of the letters.
        _growth = OnScreen(Beside.Middle(side, whole) - middle - new Vector2(whole.X - ((1 + IncreasingCoef) * half.X), 0));

        Vector2 OnScreen(Vector2 place) => (up * place.Y) - (across * place.X);
    }

    public void CustomLayout()
    {
        this.FollowSkyScale();
        SceneObject.LocalScale = Vector3.One;
        SceneObject.LocalRotation = Quaternion.Identity;
        Alpha = BaseAlpha * ScreenPosAlphaMultiplier;
        Icon.SceneObject.Active = Alpha == 1 && IconAlpha > 0;
        Icon.Alpha = IconAlpha;
        BorderMin = ((TextMiddle + HalfScreen) / PixelScale) - (DesignSize / 2);
        Icon.UpdateAnimation();
        Layout(null);
        SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -float.DegreesToRadians((float)ZAngle));
        SceneObject.LocalScale = new(1 + (IncreasingCoef * IconAlpha));
    }

    /// <param name="pos">Pixels from the lower left corner.</param>
    public bool Hit(Vector2 pos)
    {
        var pivot = PixelPosition + HalfScreen;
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
        if (Alpha <= 0)
            return false;
        var half = TotalDesignSize * PixelScale / 2;
        var way = Vector2.Abs(pos - ((BorderMin * PixelScale) + half));
        return way.X < radius.X + half.X && way.Y < radius.Y + half.Y;
    }

    public void RefreshColor()
    {
        _tone = OwnTone;
        var light = Styles.Instance.ColorByKey(IsSelected ? "objectSelectedText" : ColorTag);
        Color = Toned(light, IsBelow);
        Icon.RefreshColor(Color);
    }

    /// <summary>What becomes of the colour of a name in the tone that all on its side of the horizon have now.</summary>
    internal static Color Toned(Color light, bool isBelow)
    {
        var (darkness, paleness) = isBelow ? GroundTone : Tone;
        return new(Mix(light.R, _ink.R), Mix(light.G, _ink.G), Mix(light.B, _ink.B), float.Lerp(light.A, 1, Math.Max(darkness, paleness)));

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
        MathEx.GoTo(ref shown, IsSelected ? 1 : 0, Clock.Delta / IconAppearanceTime);
        IconAlpha = shown;
        if (_tone != OwnTone)
            RefreshColor();
        CustomLayout();
    }
}
