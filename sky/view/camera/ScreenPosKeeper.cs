using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Keeps what the user looks at on its pixel while the sky turns or the zoom changes, with the horizon level.</summary>
public static class ScreenPosKeeper
{
    private const double FreeFromDegrees = 1;
    private const double FreeOverDegrees = 15;

    private static SkyObject? _tracked;
    private static Vector3D _screenPos;
    private static Vector3D? _zoomDirection;

    static ScreenPosKeeper() => Engine.OnReset(Cancel);

    private static INavigator? Navigator => SkyCoreBase.Navigator;

    /// <summary>At the end of a frame: where the chosen or followed object stands. Nothing goes along with a satellite that isn't shown.</summary>
    public static void Remember(double jd, ITimeData time)
    {
        if (SkyCoreBase.Viewer is not { } viewer || Navigator is not { } navigator)
            return;
        _tracked = SkyCoreBase.SelectedObject ?? viewer.TrackedObject;
        if (_tracked?.IsPlaceKnown(time) == false)
            _tracked = null;
        _screenPos = _tracked == null
            ? default
            : MathEx.WorldToScreenCenteredPoint(_tracked.GetDirection(viewer.Position, jd, navigator), viewer.Rotation, viewer.Tan);
        _zoomDirection = null;
    }

    /// <summary>The zoom keeps what lies between two fingers, or under the pointer.</summary>
    public static void RememberZoomDirection(Vector2 screenCenteredPos)
    {
        if (SkyCoreBase.Viewer is not { } viewer)
            return;
        _screenPos = new(screenCenteredPos.X, screenCenteredPos.Y, 1);
        _zoomDirection = MathEx.ScreenCenteredToWorldPoint(_screenPos, viewer.Rotation, viewer.Tan).normalized;
    }

    public static void Cancel() => (_tracked, _screenPos, _zoomDirection) = (null, default, null);

    /// <summary>Turns the view so that what was remembered stands where it stood; false when there is nothing to keep.</summary>
    /// <param name="wasLevelIn">The observer's frame when it was remembered, if that was another: from a new place the old view may hang upside down.</param>
    public static bool Apply(SkyViewer skyViewer, double jd, QuaternionD? wasLevelIn = null)
    {
        if (KeepingRotation(skyViewer, jd, wasLevelIn) is not { } rotation)
            return false;
        skyViewer.Rotation = rotation;
        return true;
    }

    /// <summary>The level view that shows a direction at a place of the screen; none near the pole of <paramref name="up"/>.</summary>
    public static QuaternionD? RotationByDirAndScreen(SkyViewer skyViewer, double jd, Vector3D worldDir, Vector3D screenCenteredPos, Vector3D up)
    {
        const double NearPole = 0.01;
        var d = worldDir.normalized;
        var chord = (d - up).sqrMagnitude;
        var s = MathEx.ScreenCenteredToWorldPoint(screenCenteredPos, QuaternionD.identity, skyViewer.Tan).normalized;

        // Too far to the side for an object so near the pole: as far as it can go.
        var reach = Math.Sqrt(Math.Max(chord - (chord * chord / 4), 0));
        if (Math.Abs(s.x) > reach)
        {
            s.x = reach * Math.Sign(s.x);
            s.z = Math.Sign(s.z) * Math.Sqrt(Math.Max(1 - (s.x * s.x) - (s.y * s.y), 0));
        }
        var length = Math.Sqrt((s.y * s.y) + (s.z * s.z));
        if (length == 0)
            return QuaternionD.LookRotation(d, up);
        var level = d - (Vector3D.Dot(up, d) * up);
        if (level.magnitude < NearPole)
            return null;

        var axis = Vector3D.Cross(level, up).normalized;
        var turn = Math.Acos(Math.Clamp(((length * length) + 1 - (chord - (s.x * s.x))) / (2 * length), -1, 1));
        var first = Candidate(Math.Atan2(s.y, s.z) + turn);
        var second = Candidate(Math.Atan2(s.y, s.z) - turn);
        if (first == null || second == null)
            return first ?? second;

        var look = Navigator!.LookRotation(jd);
        var (firstExcess, secondExcess) = (SkyViewer.RotationLiftExcess(first.Value, look), SkyViewer.RotationLiftExcess(second.Value, look));
        if (Math.Max(firstExcess, secondExcess) > SkyViewer.LiftGap)
            return firstExcess < secondExcess ? first : second;
        var now = SkyCoreBase.Viewer!.Rotation;
        return Math.Abs(MathEx.toPI(QuaternionD.Angle(first.Value, now))) < Math.Abs(MathEx.toPI(QuaternionD.Angle(second.Value, now))) ? first : second;

        QuaternionD? Candidate(double angle)
        {
            if (angle is > -Math.PI and < 0)
                return null;
            var view = QuaternionD.LookRotation(QuaternionD.AngleAxis(-angle, axis) * up, up);
            var seen = MathEx.ScreenCenteredToWorldPoint(screenCenteredPos, view, skyViewer.Tan).normalized;
            var seenLevel = (seen - (Vector3D.Dot(up, seen) * up)).normalized;
            return QuaternionD.FromToRotation(seenLevel, level.normalized) * view;
        }
    }

    private static QuaternionD? KeepingRotation(SkyViewer skyViewer, double jd, QuaternionD? wasLevelIn)
    {
        if (_screenPos.z <= 0 || SkyCoreBase.Viewer is not { } viewer || Navigator is not { } navigator)
            return null;
        var selected = SkyCoreBase.SelectedObject;
        if (selected != null && _zoomDirection == null && selected != _tracked)
            return null;
        var up = navigator.Up(jd);
        var rotation = viewer.Rotation;
        if (Math.Abs(MathEx.RotationLiftOverHorizont(rotation, wasLevelIn ?? navigator.LookRotation(jd))) >= Math.PI / 2)
            return null;
        var direction = _zoomDirection ?? _tracked!.GetDirection(viewer.Position, jd, navigator);
        return RotationByDirAndScreen(skyViewer, jd, direction, _screenPos, up) is { } kept ? Fade(_screenPos, rotation, kept, up, viewer.FieldOfView) : null;
    }

    // What has left the screen is let go of little by little.
    private static QuaternionD Fade(Vector3D screenPos, QuaternionD free, QuaternionD kept, Vector3D up, double fieldOfView)
    {
        var outside = MathEx.DistanceFromScreenBorders(screenPos) * fieldOfView * 0.5;
        var freedom = Math.Clamp((outside - FreeFromDegrees) / FreeOverDegrees, 0, 1);
        var forward = ((free * Vector3D.forward * freedom) + (kept * Vector3D.forward * (1 - freedom))).normalized;
        return QuaternionD.LookRotation(forward, up);
    }
}
