using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The time of a copy on a curve: a tick beside it and a text behind the tick.</summary>
public sealed class CurveTimePoint : TimePoint
{
    // Points.
    private const float Gap = 3, Tick = 8, Margin = 4, DesignSide = 360;

    private static readonly PropertyId _offsetId = "_Offset";

    private SolarObject? _solarObject, _sunObject;
    private MeshRenderer? _tick;
    private Vector2 _half;

    public void Init(SolarObject solarObject, AstroDate time, SolarObject? sunObject, string text, int level)
    {
        (_solarObject, _sunObject, Time, Level) = (solarObject, sunObject, time, level);
        SceneObject.Name = text;
        Caption?.SetText(text);
        MeasureCaption();
    }

    public void MeasureCaption() => _half = HalfSize;

    /// <summary>Before its texts are compared with others.</summary>
    public void Place(Vector3D at, Vector3D previous, Vector3D next)
    {
        (WorldPos, WorldPrev, WorldNext) = (at, previous, next);
        UpdateScreenPosition();
    }

    public bool Intersects(CurveTimePoint other)
    {
        var (apart, room) = (CaptionPosition - other.CaptionPosition, _half + other._half + new Vector2(Margin * Utils.PixelScale(1)));
        return Math.Abs(apart.X) < room.X && Math.Abs(apart.Y) < room.Y;
    }

    /// <summary>Whether it would lie on a name below something.</summary>
    /// <param name="place">Of that thing, in pixels from the middle of the screen.</param>
    public bool CoversNameOf(Vector2 place)
    {
        // Names are about so long and stand so far below, in points.
        var (room, apart) = (_half + (new Vector2(44, 12) * Utils.PixelScale(1)), CaptionPosition - place + new Vector2(0, 18 * Utils.PixelScale(1)));
        return Math.Abs(apart.X) < room.X && Math.Abs(apart.Y) < room.Y;
    }

    /// <param name="fromMiddle">Pixels from the middle of the screen.</param>
    public bool HitTest(Vector2 fromMiddle)
    {
        var apart = fromMiddle - CaptionPosition;
        return Math.Abs(apart.X) <= _half.X + Margin && Math.Abs(apart.Y) <= _half.Y + Margin;
    }

    /// <summary>Bright while body and Sun are up.</summary>
    protected override float ColorLevel(float altDay, float altNight) =>
        base.ColorLevel(altDay, altNight) * (_sunObject == null || TimeData == null || SkyCoreBase.Navigator is not { } navigator ? 1
            : AltitudeColorLevel(altDay, altNight, _sunObject.GetPosition(TimeData.Jd, navigator)));

    /// <summary>Across the curve.</summary>
    protected override Vector3D ScreenAxis(Vector3D currentScreenPos, Vector3D prevScreenPos, Vector3D nextScreenPos) =>
        new Vector3D(prevScreenPos.Y - nextScreenPos.Y, nextScreenPos.X - prevScreenPos.X, 0).Normalized;

    protected override double CaptionOffset(Vector3D axis) => CaptionDistance((Vector2)axis) / (DesignSide * Utils.PixelScale(1));

    protected override void OnCreate()
    {
        base.OnCreate();
        _tick = SceneObject.Get<MeshRenderer>();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        _tick?.Material?.Set(_offsetId, BodyRim);
    }

    private float BodyRim => _solarObject == null || SkyCoreBase.Viewer is not { } viewer ? 0
        : (viewer.GlobeSize(_solarObject, JD) * CurveCalculatorHelper.Stretch(WorldPos) / 2) + (Gap * Utils.PixelScale(1));

    /// <summary>From the curve to the middle of the text, which begins behind body and tick.</summary>
    private float CaptionDistance(Vector2 axis)
    {
        var tick = PointAlpha > 0 ? (Tick + Gap) * Utils.PixelScale(1) : 0;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians((float)SkyCoreBase.AngleForCaptions));
        var leaning = new Vector2((axis.X * cos) - (axis.Y * sin), (axis.X * sin) + (axis.Y * cos));
        return BodyRim + tick + (Math.Abs(leaning.X) * _half.X) + (Math.Abs(leaning.Y) * _half.Y);
    }
}
