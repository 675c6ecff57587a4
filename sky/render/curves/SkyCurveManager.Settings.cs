using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

// What the user changes while a curve is shown. Over the picture of a camera it stands alone, and the user's own settings stay as they are.
public sealed partial class SkyCurveManager
{
    private IRealityPlaneState? _realityPlane;
    private ILocationProvider? _place;

    private void Subscribe()
    {
        (_skyCurveSettings, _skySettings) = (ServiceInitializer.Instance<ISkyCurveSettings>(), ServiceInitializer.Instance<ISkySettings>());
        _skyCurveSettings ??= _skySettings as ISkyCurveSettings;
        (_realityPlane, _place) = (ServiceInitializer.Instance<IRealityPlaneState>(), ServiceInitializer.Instance<ISkyCore>()?.LocationProvider);
        _skyCurveSettings?.CurvePointMark.ValueChanged += PrepareTimePoints;
        _skyCurveSettings?.CurvePointFrequency.ValueChanged += Redraw;
        _skyCurveSettings?.CurveShowLine.ValueChanged += PrepareLine;
        _skySettings?.OrreryMode.ValueChanged += Redraw;
        _realityPlane?.RealityChanged += OnRealityChanged;
        _place?.CurrentLocationChanged += OnPlaceChanged;
    }

    private void Unsubscribe()
    {
        _skyCurveSettings?.CurvePointMark.ValueChanged -= PrepareTimePoints;
        _skyCurveSettings?.CurvePointFrequency.ValueChanged -= Redraw;
        _skyCurveSettings?.CurveShowLine.ValueChanged -= PrepareLine;
        _skySettings?.OrreryMode.ValueChanged -= Redraw;
        _realityPlane?.RealityChanged -= OnRealityChanged;
        _place?.CurrentLocationChanged -= OnPlaceChanged;
    }

    // Another place has another horizon.
    private void OnPlaceChanged(Location place) => Redraw();

    private void OnRealityChanged(bool isOpened)
    {
        if (isOpened && Curve != null)
            HideSkySettings();
        else
            ShowSkySettings();
    }

    private void HideSkySettings()
    {
        if (_realityPlane is not { Opened: true })
            return;
        _skySettings?.Horizon.Borrow(false);
        _skySettings?.CardinalPoints.Borrow(false);
        _skySettings?.TrajectoryVisible.Borrow(TrajectoryVisibility.Off);
    }

    private void ShowSkySettings()
    {
        _skySettings?.Horizon.GiveBack();
        _skySettings?.CardinalPoints.GiveBack();
        _skySettings?.TrajectoryVisible.GiveBack();
    }
}
