using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The disc of a copy on a curve, as large as the body is at that moment.</summary>
public class SkyCurveSpriteSurface : NxProSpriteSurface
{
    private (double Jd, float Scale, float Height, float Pixels) _size = (double.NaN, 0, 0, 0);
    private Color _spriteColor = new(1, 1, 1);

    protected SkyCurvePosition? Sample => (BaseBody.SceneObject.Parent?.Get<SkyCurveSolarSceneObject>())?.PositionData;

    /// <summary>Diameter on the screen.</summary>
    protected float PixelSize
    {
        get
        {
            if (Math.Abs(_size.Jd - TimeData.Jd) < 1e-8 && _size.Scale == Viewer.Scale && _size.Height == Viewer.Height)
                return _size.Pixels;
            _size = (TimeData.Jd, Viewer.Scale, Viewer.Height, Viewer.GlobeSize(SolarObject, TimeData.Jd));
            return _size.Pixels;
        }
    }

    /// <summary>By which it is drawn larger away from the middle of the picture, as the body is.</summary>
    protected float Stretch => Sample is { } sample ? CurveCalculatorHelper.Stretch(sample.Position) : 1;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        ColorModeChanged();
        VisualState.OnStyleChanged += ColorModeChanged;
    }

    public override void UpdateMaterial()
    {
        if (TimeData == null || MeshRenderer?.Material is not { } material)
            return;
        material.Set(ScaleID, PixelSize * Stretch / SkyScreen.Height);
        material.Set(ColorID, SpriteColor(TimeData.Jd));
    }

    protected virtual Color SpriteColor(double jd) => _spriteColor with { A = _spriteColor.A * Opacity * InfoState.AnimationAlpha(SolarObject, jd) };

    protected virtual void ColorModeChanged() =>
        _spriteColor = VisualState.GetColorByKey?.Invoke("objectColorCurve" + SolarObject.Name, "objectColorDefault") ?? new(1, 1, 1);

    protected override void OnDestroy()
    {
        VisualState.OnStyleChanged -= ColorModeChanged;
        base.OnDestroy();
    }
}
