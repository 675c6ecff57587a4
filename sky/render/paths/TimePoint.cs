using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A mark on a path: a tick across the line and the time beside it.</summary>
public class TimePoint : Component
{
    /// <summary>Labels that came or went in a second.</summary>
    private const float FadeSpeed = 2;

    /// <summary>Distances of labels are shares of the shorter side of a screen of so many points. On larger ones they stay as near.</summary>
    private const float DesignSide = 360;

    /// <summary>Straighter lines don't decide on which side the tick stands, or it would flicker.</summary>
    private const double LeastBend = 0.001;

    private static readonly PropertyId _axisId = "_Axis", _offsetId = "_Offset", _colorId = "_Color", _alphaId = "_Alpha";

    private MeshRenderer _renderer = null!;
    private bool _negativeAxis;

    /// <summary>Set in the scene.</summary>
    public Caption? Caption { get; set; }
    public string DayColorTag { get; set; } = "lineSelectedColor";
    public string NightColorTag { get; set; } = "lineColorNight";

    /// <summary>Whether it is wanted in this frame.</summary>
    public bool Visibility { get; set; }

    /// <summary>Number of the step for which the label was written; -1 for a new one.</summary>
    public int Level { get; set; } = -1;
    public float VisibilityAlpha { get; private set; }
    public float LineAlpha { get; set; }
    public float PointAlpha { get; set; }
    public float CaptionAlpha { get; set; } = 1;
    public bool AnimatedAlpha { get; set; } = true;

    // The mark, and the path a little before and after it.
    public Vector3D WorldPos { get; set; }
    public Vector3D WorldPrev { get; set; }
    public Vector3D WorldNext { get; set; }
    public AstroDate Time { get; set; }

    /// <summary>Rooms of the screen that its label has to leave free: the middle of each, in pixels from that of the screen, and half its size.</summary>
    public List<(Vector2 Middle, Vector2 Half)> KeptFree { get; set; } = [];
    public double JD => Time.Jd;

    /// <summary>Pixels from the middle; z below 0 behind the camera.</summary>
    public Vector3D ScreenPos { get; protected set; }
    public Vector3D Axis { get; protected set; }
    protected ITimeData? TimeData { get; private set; }

    /// <summary>Half the label's width and height in pixels.</summary>
    public Vector2 HalfSize => (Caption?.PixelSize ?? Vector2.Zero) / 2;

    /// <summary>The middle of the label, in pixels from that of the screen.</summary>
    public Vector2 CaptionPosition => (Vector2)ScreenPos - ((Vector2)CaptionAxis(Axis) * (float)CaptionOffset(Axis) * DesignSide * Utils.PixelScale(1));

    /// <summary>Changes from the night's colour to the day's between two altitudes in degrees.</summary>
    public void SetColor(float altDay, float altNight)
    {
        var level = Math.Clamp(ColorLevel(altDay, altNight), 0, 1);
        var (night, day) = (Styles.Instance.ColorByKey(NightColorTag), Styles.Instance.ColorByKey(DayColorTag));
        var color = new Color(float.Lerp(night.R, day.R, level), float.Lerp(night.G, day.G, level),
            float.Lerp(night.B, day.B, level), float.Lerp(night.A, day.A, level));
        _renderer.Material?.Set(_colorId, color);

        // Read like the names.
        const float Nearly = 0.01f;
        Caption?.Material?.Set(_colorId, SkyObjectCaption.Toned(color, isBelow: AltitudeColorLevel(Nearly, -Nearly, WorldPos) < 0.5f));
    }

    /// <summary>Whether the label reaches into a room of the screen.</summary>
    public bool Covers(Vector2 middle, Vector2 half)
    {
        var (apart, reach) = (Vector2.Abs(CaptionPosition - middle), HalfSize + half);
        return ScreenPos.Z > 0 && apart.X < reach.X && apart.Y < reach.Y;
    }

    /// <summary>The next time it appears it fades in.</summary>
    public void Vanish() => VisibilityAlpha = 0;

    protected virtual float ColorLevel(float altDay, float altNight) => AltitudeColorLevel(altDay, altNight, WorldPos);

    protected float AltitudeColorLevel(float altDay, float altNight, Vector3D pos)
    {
        if (TimeData == null || SkyCoreBase.Navigator is not { } navigator)
            return 1;
        var way = (pos - navigator.Position(TimeData.Jd)).Normalized;
        var altitude = Math.Asin(Math.Clamp(Vector3D.Dot(way, navigator.Up(TimeData.Jd)), -1, 1)) * 180 / Math.PI;
        return (float)Math.Clamp((altitude - altNight) / (altDay - altNight), 0, 1);
    }

    /// <summary>Direction of the tick on the screen.</summary>
    protected virtual Vector3D ScreenAxis(Vector3D currentScreenPos, Vector3D prevScreenPos, Vector3D nextScreenPos) =>
        new Vector3D(prevScreenPos.Y - currentScreenPos.Y, currentScreenPos.X - prevScreenPos.X, 0).Normalized;

    protected virtual Vector3D CaptionAxis(Vector3D axis) => axis;

    /// <summary>How far the label stands from the line: long ones beside it need more room than those above.</summary>
    protected virtual double CaptionOffset(Vector3D axis)
    {
        var lean = Math.Abs(Math.Cos(Math.Atan2(axis.Y, axis.X) + double.DegreesToRadians(SkyCoreBase.AngleForCaptions)));
        return (Math.Max(0, lean - 0.6) * 0.015 * (Caption?.GetText().Length ?? 0)) + 0.07;
    }

    protected override void OnCreate()
    {
        TimeData = ServiceInitializer.Instance<ITimeManager>();
        _renderer = SceneObject.Get<MeshRenderer>()!;
    }

    // After the marks have been placed.
    protected override void OnLateUpdate()
    {
        var alpha = VisibilityAlpha;
        MathEx.GoTo(ref alpha, UpdateScreenPosition(), AnimatedAlpha ? FadeSpeed * Clock.Delta : 1);
        VisibilityAlpha = alpha;
        _renderer.Material?.Set(_alphaId, LineAlpha * alpha * PointAlpha);
        Caption?.SetAlpha(CaptionAlpha * alpha);
    }

    /// <summary>Finds its place on the screen; 0 when it can't be seen.</summary>
    protected float UpdateScreenPosition()
    {
        if (SkyCoreBase.Viewer is not { } viewer)
            return 0;
        SceneObject.Position = viewer.AstroToScene(WorldPos, true, false);
        ScreenPos = viewer.WorldToScreenCenteredPoint(WorldPos - viewer.Position);
        var (before, after) = (viewer.WorldToScreenCenteredPoint(WorldPrev - viewer.Position), viewer.WorldToScreenCenteredPoint(WorldNext - viewer.Position));
        if (ScreenPos.Z <= 0 || before.Z <= 0 || after.Z <= 0)
            return 0;

        // The tick stands on the outer side of the bend.
        var (to, back) = ((after - ScreenPos).Normalized, (before - ScreenPos).Normalized);
        var bend = (to.X * back.Y) - (to.Y * back.X);
        if (_negativeAxis ? bend > LeastBend : bend < -LeastBend)
            _negativeAxis = !_negativeAxis;
        Axis = ScreenAxis(ScreenPos, before, after) * (_negativeAxis ? -1 : 1);
        _renderer.Material?.Set(_axisId, new Vector4((Vector3)Axis, 0));
        Caption?.Material?.Set(_axisId, new Vector4((Vector3)CaptionAxis(Axis), 0));
        Caption?.Material?.Set(_offsetId, (float)CaptionOffset(Axis) * DesignSide * Utils.PixelScale(1) / Math.Min(SkyScreen.Width, SkyScreen.Height));
        foreach (var (middle, half) in KeptFree)
            if (Covers(middle, half))
                return 0;
        return Visibility ? 1 : 0;
    }
}
