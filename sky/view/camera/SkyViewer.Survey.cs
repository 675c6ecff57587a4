using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// For whoever chooses a side of the sky: as much of it as there is room for, and the way back.
public sealed partial class SkyViewer
{
    // Degrees: the horizon stands in the lower half, clear of what lies over the sky there.
    private const double SurveyAltitude = 15;

    // The view over the horizon, its zoom, and where on the screen it kept an object.
    private (QuaternionD Rotation, float Scale, SkyObject? Kept, Vector3D OnScreen)? _beforeSurvey;

    /// <summary>Looks to the same side over the horizon, as widely as can be.</summary>
    public void BeginSurvey()
    {
        var look = Navigator.LookRotation(Jd);
        var kept = SkyCoreBase.SelectedObject ?? _trackedObject;
        _beforeSurvey = (QuaternionD.Conjugate(look) * Rotation, Scale, kept,
            kept == null ? default : WorldToScreenCenteredPoint(kept.GetDirection(Position, Jd, Navigator)));
        var (sinA, cosA) = Math.SinCos(double.DegreesToRadians(SkyUtils.Azimuth(Forward, look)));
        var (sinH, cosH) = Math.SinCos(double.DegreesToRadians(SurveyAltitude));
        LookAnew(look * QuaternionD.LookRotation(new(sinA * cosH, sinH, cosA * cosH), Vector3D.Up), ScaleByFov(MaxFov));
    }

    /// <summary>The sky stands as before: what was looked at is where it was on the screen, however closely.</summary>
    public void EndSurvey()
    {
        if (_beforeSurvey is not var (rotation, scale, kept, onScreen))
            return;
        _beforeSurvey = null;
        LookAnew(Navigator.LookRotation(Jd) * rotation, scale);
        if (kept != null && onScreen.Z > 0)
            Bring(kept.GetDirection(Position, Jd, Navigator), onScreen);
    }

    /// <summary>Looks there at once, with the horizon level.</summary>
    public void LookAt(Vector3D direction, float scale) => LookAnew(QuaternionD.LookRotation(direction, Navigator.Up(Jd)), scale);

    // Whatever is on its way ends. A photo only borrows the view, which goes on afterwards.
    private void LookAnew(QuaternionD rotation, float scale)
    {
        if (!SkyScreen.IsUsed)
        {
            _flight.StopAnimation();
            _zoom.StopAnimation();
            (_stashTan, _deltaAngle, _mouseDelta) = (0, default, default);
        }

        HoldZoom(scale);
        Scale = scale;
        Rotation = rotation;
    }
}
