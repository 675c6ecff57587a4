using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Keeps what the user looks at on its pixel while the sky turns or the zoom changes, with the horizon level.</summary>
/// <remarks>
/// That is the chosen object, or else the one that a narrow view follows, if it stood in the window when it was chosen or the view was turned last.
/// Any other takes nothing along, not even when time brings it in.
/// </remarks>
public static class ScreenPosKeeper
{
    private static SkyObject? _tracked;

    // Pixels from the middle; z is 0 where there is nothing to keep.
    private static Vector3D _screenPos;
    private static Vector3D? _zoomDirection;

    // What the pointer has shown counts for one change of the clock or the zoom: then it is seen where all has come.
    private static bool _isForOnce;

    static ScreenPosKeeper() => Engine.OnReset(Cancel);

    /// <summary>At the end of a frame: where the object stands, unless that is known. Nothing goes along with a satellite that isn't shown.</summary>
    public static void Remember(SkyViewer viewer, double jd, ITimeData time)
    {
        var tracked = SkyCoreBase.SelectedObject ?? viewer.TrackedObject;
        if (tracked?.IsPlaceKnown(time) == false)
            tracked = null;

        // Overhead no level view may show it at its place. It comes back there further on.
        if (tracked != _tracked)
            Keep(tracked, viewer.ObjectInScreen(tracked, jd, onlyCenterMatters: false)
                ? viewer.WorldToScreenCenteredPoint(tracked!.GetDirection(viewer, jd, SkyCoreBase.Navigator!)) : default);
    }

    /// <summary>From now on the object takes nothing along.</summary>
    public static void LetGo(SkyObject? obj) => Keep(obj, default);

    /// <summary>With the clock's next change the object comes to this place, in pixels from the middle.</summary>
    public static void Expect(SkyObject obj, Vector3D screenCenteredPos)
    {
        Keep(obj, screenCenteredPos);
        _isForOnce = true;
    }

    /// <summary>The zoom keeps what lies between two fingers, or under the pointer.</summary>
    public static void RememberZoomDirection(SkyViewer viewer, Vector2 screenCenteredPos)
    {
        _screenPos = new(screenCenteredPos.X, screenCenteredPos.Y, 1);
        _zoomDirection = MathEx.ScreenCenteredToWorldPoint(_screenPos, viewer.Rotation, viewer.Tan).Normalized;
        _isForOnce = true;
    }

    public static void Cancel() => Keep(null, default);

    /// <summary>Turns the view so that what was remembered stands where it stood; false when there is nothing to keep.</summary>
    public static bool Apply(SkyViewer viewer, double jd)
    {
        var kept = KeepingRotation(viewer, jd);
        if (_isForOnce)
            Cancel();
        if (kept is { } rotation)
            viewer.TurnTo(rotation);
        return kept != null;
    }

    /// <summary>The level view that shows a direction at a place of the screen; none near the pole of <paramref name="up"/>.</summary>
    public static QuaternionD? RotationByDirAndScreen(SkyViewer skyViewer, double jd, Vector3D worldDir, Vector3D screenCenteredPos, Vector3D up)
    {
        const double NearPole = 0.01;
        var d = worldDir.Normalized;
        var chord = (d - up).LengthSquared;
        var s = MathEx.ScreenCenteredToWorldPoint(screenCenteredPos, QuaternionD.Identity, skyViewer.Tan).Normalized;

        // Too far to the side for an object so near the pole: as far as it can go.
        var reach = Math.Sqrt(Math.Max(chord - (chord * chord / 4), 0));
        if (Math.Abs(s.X) > reach)
        {
            s.X = reach * Math.Sign(s.X);
            s.Z = Math.Sign(s.Z) * Math.Sqrt(Math.Max(1 - (s.X * s.X) - (s.Y * s.Y), 0));
        }
        var length = Math.Sqrt((s.Y * s.Y) + (s.Z * s.Z));
        if (length == 0)
            return QuaternionD.LookRotation(d, up);
        var level = d - (Vector3D.Dot(up, d) * up);
        if (level.Length < NearPole)
            return null;

        var axis = Vector3D.Cross(level, up).Normalized;
        var turn = Math.Acos(Math.Clamp(((length * length) + 1 - (chord - (s.X * s.X))) / (2 * length), -1, 1));
        var first = Candidate(Math.Atan2(s.Y, s.Z) + turn);
        var second = Candidate(Math.Atan2(s.Y, s.Z) - turn);
        if (first == null || second == null)
            return first ?? second;

        var look = SkyCoreBase.Navigator!.LookRotation(jd);
        var (firstExcess, secondExcess) = (SkyViewer.RotationLiftExcess(first.Value, look), SkyViewer.RotationLiftExcess(second.Value, look));
        if (Math.Max(firstExcess, secondExcess) > SkyViewer.LiftGap)
            return firstExcess < secondExcess ? first : second;

        // The nearer one; where both part, the one that doesn't lead to the pole, where it would have to turn back.
        var now = skyViewer.Rotation;
        return 0.5 * Math.Abs(MathEx.ToPI(QuaternionD.Angle(first.Value, now))) < Math.Abs(MathEx.ToPI(QuaternionD.Angle(second.Value, now))) ? first : second;

        QuaternionD? Candidate(double angle)
        {
            if (angle is > -Math.PI and < 0)
                return null;
            var view = QuaternionD.LookRotation(QuaternionD.AngleAxis(-angle, axis) * up, up);
            var seen = MathEx.ScreenCenteredToWorldPoint(screenCenteredPos, view, skyViewer.Tan).Normalized;
            return QuaternionD.AngleAxis(Vector3D.SignedAngle(seen - (Vector3D.Dot(up, seen) * up), level, up), up) * view;
        }
    }

    private static void Keep(SkyObject? obj, Vector3D screenCenteredPos) =>
        (_tracked, _screenPos, _zoomDirection, _isForOnce) = (obj, screenCenteredPos, null, false);

    private static QuaternionD? KeepingRotation(SkyViewer viewer, double jd)
    {
        if (_screenPos.Z <= 0 || SkyCoreBase.Navigator is not { } navigator)
            return null;

        // Chosen since the last frame.
        if (_zoomDirection == null && SkyCoreBase.SelectedObject is { } selected && selected != _tracked)
            return null;

        // A finger has pulled the view past the zenith.
        if (Math.Abs(MathEx.RotationLiftOverHorizont(viewer.Rotation, navigator.LookRotation(jd))) >= Math.PI / 2)
            return null;
        var direction = _zoomDirection ?? _tracked!.GetDirection(viewer.Position, jd, navigator);
        return RotationByDirAndScreen(viewer, jd, direction, _screenPos, navigator.Up(jd));
    }
}
