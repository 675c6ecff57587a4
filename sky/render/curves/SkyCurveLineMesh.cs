using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The thin line of a curve, in another colour below the horizon.</summary>
public sealed class SkyCurveLineMesh : LineMesh
{
    // Before the copies of the body.
    private const int Queue = 2998;

    private static readonly PropertyId _lineColorId = "_LineColor", _lineColorNightId = "_LineColorNight", _upId = "_NavigatorUp", _positionId = "_NavigatorPos";

    private Color _day, _night;

    public ITimeData? CurrentTime { get; set; }

    public override void RefreshParameters(double jd, int from, int firstVisible, int lastVisible, Vector3D current, Vector3D shift)
    {
        base.RefreshParameters(jd, from, firstVisible, lastVisible, current, shift);
        if (CurrentTime is not { Jd: var now } || Viewer == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        OwnMaterial.Set(_upId, new Vector4(Vector3.Transform(Vector3.UnitY, Viewer.AstroToScene(navigator.LookRotation(now), true)), 0));
        OwnMaterial.Set(_positionId, new Vector4(Viewer.AstroToScene(navigator.Position(now), true, false), 0));
    }

    protected override void UpdateColors()
    {
        base.UpdateColors();
        OwnMaterial.Set(_lineColorId, ApplyAlpha(_day, Alpha));
        OwnMaterial.Set(_lineColorNightId, ApplyAlpha(_night, Alpha));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OwnMaterial.Queue = Queue;
        ReadColors();
        Styles.Instance.OnModeChanged += ReadColors;
    }

    protected override void OnDestroy()
    {
        Styles.Instance.OnModeChanged -= ReadColors;
        base.OnDestroy();
    }

    private void ReadColors() => (_day, _night) = (Styles.Instance.ColorByKey("skyCurveDayColor"), Styles.Instance.ColorByKey("skyCurveNightColor"));
}
