using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The disc of a copy on a curve, as large as the body is at that moment.</summary>
public class SkyCurveSpriteSurface : NxProSpriteSurface
{
    private (double Jd, float Scale, float Height, float Pixels) _size = (double.NaN, 0, 0, 0);
    private Color _spriteColor = new(1, 1, 1);

    protected SkyCurvePosition? Sample => (baseBody.SceneObject.Parent?.Get<SkyCurveSolarSceneObject>())?.PositionData;

    /// <summary>Diameter on the screen.</summary>
    protected float PixelSize
    {
        get
        {
            if (Math.Abs(_size.Jd - timeData.Jd) < 1e-8 && _size.Scale == Viewer.Scale && _size.Height == Viewer.Height)
                return _size.Pixels;
            _size = (timeData.Jd, Viewer.Scale, Viewer.Height, Viewer.GlobeSize(solarObject, timeData.Jd));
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
        if (timeData == null || meshRenderer?.Material is not { } material)
            return;
        material.Set(ScaleID, PixelSize * Stretch / SkyScreen.Height);
        material.Set(ColorID, SpriteColor(timeData.Jd));
    }

    protected virtual Color SpriteColor(double jd) => _spriteColor with { A = _spriteColor.A * opacity * InfoState.AnimationAlpha(solarObject, jd) };

    protected virtual void ColorModeChanged() =>
        _spriteColor = VisualState.GetColorByKey?.Invoke("objectColorCurve" + solarObject.name, "objectColorDefault") ?? new(1, 1, 1);

    protected override void OnDestroy()
    {
        VisualState.OnStyleChanged -= ColorModeChanged;
        base.OnDestroy();
    }
}
