using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

// Behind an open screen nobody sees the sky, but a picture of it may be taken, and at the end it must stand as if it had gone on.
public sealed partial class SkyViewer
{
    private const int FramesOfRest = 8;
    private const double StillDays = Second, StillAngleCos = 1 - 1e-9;

    private (int Frame, double Jd, Vector3D Forward, float Fov, SkyObject? Selected) _arranged;

    /// <summary>Something opaque stands before all of the sky.</summary>
    public bool IsCovered { get; set; }

    /// <inheritdoc/>
    public bool IsResting { get; private set; }

    private void Rest()
    {
        var (last, selected) = (_arranged, SkyCoreBase.SelectedObject);
        IsResting = IsCovered && !ScreenCapturing && !SkyScreen.IsUsed && !_settings.TemporarilyDisableEffects.Value
            && Clock.Frame - last.Frame < FramesOfRest && Math.Abs(Jd - last.Jd) < StillDays && selected == last.Selected
            && _universalFov == last.Fov && Vector3D.Dot(Forward, last.Forward) > StillAngleCos;
        if (!IsResting)
            _arranged = (Clock.Frame, Jd, Forward, _universalFov, selected);
    }
}
