using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>A copy of the Moon with the phase of its moment, turned as the Moon is seen there.</summary>
public class SkyCurveMoonSpriteSurface : SkyCurveSpriteSurface
{
    private const float FadeSeconds = 0.3f;

    // The picture has room for a Moon of 35 minutes of arc.
    private const double FullSize = 0.010181087;

    private static readonly PropertyId _mainTexId = "_MainTex", _angleId = "_Angle", _skyColorId = "_SkyColor";

    private Shared<MoonPicture>? _picture;
    private CalendarMoonPhoto? _photo;
    private ITimeData? _clock;
    private bool _needUpdateTexture;
    private float _fade;
    private (double Jd, float Scale) _room = (double.NaN, 1);

    /// <summary>Null while there is none.</summary>
    public MoonPicture? Picture => _picture?.Value;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        (_photo, _clock) = (ServiceInitializer.Instance<CalendarMoonPhoto>(), ServiceInitializer.Instance<ITimeData>());
        _photo?.LoadResources();
    }

    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        if (TimeData == null || MeshRenderer?.Material is not { } material || SkyCoreBase.Navigator is not { } navigator)
            return;
        var jd = TimeData.Jd;
        if ((_needUpdateTexture || !IsOwnPicture(jd)) && CreateTexture(jd) is { } picture)
        {
            _picture?.Dispose();
            (_picture, _needUpdateTexture) = (picture, false);
            material.Set(_mainTexId, picture.Value.Texture);
        }

        // A copy that was used again for another moment comes in anew.
        if (!IsOwnPicture(jd))
            _fade = 0;
        else if (SkyScreen.IsUsed)
            _fade = 1;
        else
            MathEx.GoTo(ref _fade, 1, Clock.Delta / FadeSeconds);
        if (Picture == null || Sample is not { } sample)
            return;
        if (_room.Jd != jd)
            _room = (jd, (float)(FullSize / SolarObject.AngularSize(jd, navigator)));
        material.Set(ScaleID, PixelSize * Stretch * _room.Scale / SkyScreen.Height);
        var now = _clock?.Jd ?? jd;
        material.Set(_angleId, (float)(LeanOnScreen(sample, now, navigator) + Turn(jd, navigator)));
        material.Set(_skyColorId, SkyBehind.Atmosphere is { BrightnessScale: > 0 } air
            ? air.ColorAsDrawn(navigator.LookRotation(now).Inverse() * (sample.Position - Viewer.Position)) : new Color(0, 0, 0));
    }

    /// <summary>Whether it shows the Moon of that moment.</summary>
    protected virtual bool IsOwnPicture(double jd) => Picture != null && Math.Abs(jd - Picture.Jd) < 1e-8;

    /// <summary>Null when it must wait.</summary>
    protected virtual Shared<MoonPicture>? CreateTexture(double jd) => MoonPicture.Take(SolarObject, jd, PixelSize, Viewer) is { } taken ? new(taken) : null;

    /// <summary>From the picture to how the Moon leans at another moment.</summary>
    protected virtual double Turn(double jd, INavigator navigator) => 0;

    protected override Color SpriteColor(double jd) => new(1, 1, 1, Picture == null ? 0 : base.SpriteColor(jd).A * _fade);

    protected override void ColorModeChanged()
    {
        base.ColorModeChanged();
        _needUpdateTexture = true;
    }

    protected override void OnDestroy()
    {
        _picture?.Dispose();
        _picture = null;
        _photo?.UnloadResources();
        base.OnDestroy();
    }

    /// <summary>The picture has the zenith of its moment above: how that direction stands on the screen there.</summary>
    private double LeanOnScreen(SkyCurvePosition sample, double now, INavigator navigator)
    {
        // On a curve over the horizon up is up, on one among the stars it is where up was then.
        var up = BaseBody.SceneObject.Parent?.Get<SkyCurveSolarSceneObject>() is { IsHorizontal: true } ? navigator.Up(now) : navigator.Up(sample.Jd);
        var sight = (sample.Position - Viewer.Position).Normalized;
        var (at, above) = (Viewer.WorldToScreenCenteredPoint(sight), Viewer.WorldToScreenCenteredPoint((sight + (up * 0.001)).Normalized));
        return at.Z <= 0 || above.Z <= 0 ? 0 : Math.Atan2(at.X - above.X, above.Y - at.Y);
    }
}
