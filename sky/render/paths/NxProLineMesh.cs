/*
 * Adds to the base line what its material needs over the observer's sky. Each late update picks
 * day and night colours by selection, blends in the flash while the camera names this path as its
 * interactive one, lets the base write the day colours, then writes the observer's up direction
 * and position. Day colours travel through LineColor and DotColor, which the base reads; the night
 * ones are written here.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>
/// A path over the observer's sky: the chosen object's one stands out, what lies under the horizon is dim, and a path that is held flashes once.
/// It leaves a nebula free.
/// </summary>
public sealed class NxProLineMesh : LineMesh
{
    private const double HoldSeconds = 0.5;

    private static readonly PropertyId _lineColorNightId = "_LineColorNight",
        _dotColorNightId = "_DotColorNight", _upId = "_NavigatorUp", _positionId = "_NavigatorPos", _gapId = "_Gap";

    private ITimeData? _timeData;
    private Color _lineColorNight = new(1, 0, 0);
    private Color _dotColorNight = new(1, 0, 0);

    /// <summary>How much of the highlight a path has that has been held for so long: it rises within a twentieth of a second and falls slowly.</summary>
    public static float Highlight(double heldSeconds)
    {
        // Counts twentieths of a second after the hold, and time / (time + 1) squeezes them into
        // half a sine wave. Held for 0.55 s, time is 1 and the sine of a quarter turn gives the
        // peak of 1; at 1.5 s time is 20 and about 0.15 is left.
        var time = 20 * (heldSeconds - HoldSeconds);
        return time > 0 ? (float)Math.Clamp(Math.Sin(Math.PI * time / (time + 1)), 0, 1) : 0;
    }

    public override void RefreshParameters(double jd, int from, int firstVisible, int lastVisible, Vector3D current, Vector3D shift)
    {
        // The base goes first, because its CheckMesh makes the renderer that OwnMaterial needs.
        base.RefreshParameters(jd, from, firstVisible, lastVisible, current, shift);
        UpdateNightColors();
    }

    protected override void OnStart() => _timeData = ServiceInitializer.Instance<ITimeManager>();

    protected override void OnLateUpdate()
    {
        // Must come before the base call, which sends LineColor and DotColor to the material;
        // afterwards they would show a frame late.
        UpdateNightColors();
        base.OnLateUpdate();
        if (_timeData == null || Viewer == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        var up = Vector3.Transform(Vector3.UnitY, Viewer.AstroToScene(navigator.LookRotation(_timeData.Jd), true));
        OwnMaterial.Set(_upId, new Vector4(up, 0));
        OwnMaterial.Set(_positionId, new Vector4(Viewer.AstroToScene(navigator.Position(_timeData.Jd), true, false), 0));
        // Half the nebula's size in pixels, so a radius around its middle; 0 for other objects.
        OwnMaterial.Set(_gapId, TrajectoryObject is RelativeTrajectoryObject { SkyObject: DeepSpaceObject nebula }
            ? Viewer.PixelSize(nebula, _timeData.Jd) / 2 : 0);
    }

    private void UpdateNightColors()
    {
        var styles = Styles.Instance;
        var isSelected = TrajectoryObject != null && SkyCoreBase.SelectedObject?.TrajectoryObject == TrajectoryObject;
        LineColor = styles.ColorByKey(isSelected ? "lineSelectedColor" : "lineUnselectedColor");
        DotColor = styles.ColorByKey(isSelected ? "dotSelectedColor" : "dotUnselectedColor");
        (_lineColorNight, _dotColorNight) = (styles.ColorByKey("lineColorNight"), styles.ColorByKey("dotColorNight"));
        if (isSelected && SkyCoreBase.Viewer is ISkyCamera camera && camera.InteractiveTrajectoryObject == TrajectoryObject)
        {
            // Adding HoldSeconds cancels the subtraction in Highlight, so the flash starts once
            // the camera's time exceeds 0 and peaks at 0.05 s.
            var share = Highlight(camera.InteractiveTrajectoryTime + HoldSeconds);
            LineColor = Mix(LineColor, styles.ColorByKey("lineHighlightedColor"), share);
            DotColor = Mix(DotColor, styles.ColorByKey("dotHighlightedColor"), share);
            _lineColorNight = Mix(_lineColorNight, styles.ColorByKey("lineHighlightedColorNight"), share);
            _dotColorNight = Mix(_dotColorNight, styles.ColorByKey("dotHighlightedColorNight"), share);
        }
        OwnMaterial.Set(_lineColorNightId, ApplyAlpha(_lineColorNight, Alpha));
        OwnMaterial.Set(_dotColorNightId, ApplyAlpha(_dotColorNight, Alpha));
    }

    private static Color Mix(Color a, Color b, float share) =>
        new(float.Lerp(a.R, b.R, share), float.Lerp(a.G, b.G, share), float.Lerp(a.B, b.B, share), float.Lerp(a.A, b.A, share));
}
