using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public sealed partial class SkyViewer
{
    /// <summary>
    /// A tiny body close before the camera: seen from the observer single precision would make it tremble, so the scene is built round the body.
    /// </summary>
    public static bool BadCaseRendering(SkyObject? obj, double jd)
    {
        if (SkyCoreBase.Viewer is not { } viewer)
            return false;
        var limit = obj switch { SmallSolarObject => 0.001f, Satellite => 0.03f, _ => 0 };
        return viewer.UniversalFieldOfView < limit && viewer.PixelSize(obj!, jd) > 20 * Utils.NotRoundedPixelScale(1);
    }

    private bool IsOriginAtTracked => _trackedObject != null && BadCaseRendering(_trackedObject, Jd);
    private Vector3D SpaceOrigin => IsOriginAtTracked ? _trackedObject!.GetPosition(Jd, Navigator) : _position;

    public Vector3 AstroToScene(Vector3D astroPos, bool fixedCameraMode = true, bool ignoreViewerPosition = false)
    {
        var v = ignoreViewerPosition ? astroPos : astroPos - SpaceOrigin;
        return (Vector3)(fixedCameraMode ? _inverseRotation * v : v);
    }

    public Vector3 AstroToScene(Vector3D astroPos, double jd, bool fixedCameraMode = true, bool ignoreViewerPosition = false)
    {
        var v = ignoreViewerPosition ? astroPos : astroPos - Navigator.Position(jd);
        return (Vector3)(fixedCameraMode ? InverseRotationAt(jd) * v : v);
    }

    public Quaternion AstroToScene(QuaternionD astroRot, bool fixedCameraMode = true) => (Quaternion)(fixedCameraMode ? _inverseRotation * astroRot : astroRot);
    public Quaternion AstroToScene(QuaternionD astroRot, double jd, bool fixedCameraMode = true) =>
        (Quaternion)(fixedCameraMode ? InverseRotationAt(jd) * astroRot : astroRot);

    public Vector3D SceneToAstro(Vector3 scenePos, bool fixedCameraMode = true, bool ignoreViewerPosition = false)
    {
        Vector3D v = fixedCameraMode ? Rotation * (Vector3D)scenePos : scenePos;
        return ignoreViewerPosition ? v : v + SpaceOrigin;
    }

    public QuaternionD SceneToAstro(Quaternion sceneRot, bool fixedCameraMode = true) => fixedCameraMode ? Rotation * (QuaternionD)sceneRot : sceneRot;

    public Vector3D WorldToScreenCenteredPoint(Vector3D world)
    {
        var v = _inverseRotation * world;
        if (v.Z <= 0)
            return new(0, 0, -1);
        var scale = SkyScreen.Height / 2.0 / (Tan * v.Z);
        return new(v.X * scale, v.Y * scale, 1);
    }

    public bool InScreen(Vector3D screenCenteredPos) =>
        screenCenteredPos.Z > 0 && Math.Abs(screenCenteredPos.X) < SkyScreen.Width / 2.0 && Math.Abs(screenCenteredPos.Y) < SkyScreen.Height / 2.0;

    public bool ObjectInScreen(SkyObject? obj, double jd, bool onlyCenterMatters)
    {
        if (obj == null)
            return false;
        var s = MathEx.WorldToScreenCenteredPoint(obj.GetDirection(this, jd, Navigator), Rotation, Tan);
        if (s.Z <= 0)
            return false;
        var margin = onlyCenterMatters || obj is Constellation ? 0 : PixelSize(obj, jd) / 2;
        return Math.Abs(s.X) < margin + (SkyScreen.Width / 2.0) && Math.Abs(s.Y) < margin + (SkyScreen.Height / 2.0);
    }

    /// <summary>Degrees by which names lean, so that they stay level with the horizon while the device turns the view.</summary>
    public double ZAngleForCaptions
    {
        get
        {
            if (CustomZAngleForCaptions is { } custom)
                return custom;
            if (!GyroScopeControlling && !_infoState.IsAnimating)
                return 0;
            var q = QuaternionD.Conjugate(Navigator.LookRotation(Jd)) * Rotation;
            var forward = q * Vector3D.Forward;
            var level = forward - (forward.Y * (q * Vector3D.Up));
            var (low, high) = (MathEx.WorldToScreenCenteredPoint(level, q, Tan), MathEx.WorldToScreenCenteredPoint(level + new Vector3D(0, 0.0001, 0), q, Tan));
            if (low.Z <= 0 || high.Z <= 0)
                return q.EulerAnglesD.Z;
            var angle = double.RadiansToDegrees(Math.Atan2(high.X - low.X, high.Y - low.Y));
            return ScreenCapturing && Math.Abs(angle) < 5 ? 0 : angle;
        }
    }

    // The view carried along with the observer's frame to another date.
    private QuaternionD InverseRotationAt(double jd)
    {
        var carried = Navigator.LookRotation(jd) * (QuaternionD.Conjugate(Navigator.LookRotation(Jd)) * Rotation);
        if (!GyroScopeControlling && CustomRotation == null)
            carried = QuaternionD.SetVertical(carried, Navigator.Up(jd));
        return QuaternionD.Conjugate(carried.Normalized);
    }
}
