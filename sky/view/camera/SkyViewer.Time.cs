using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public sealed partial class SkyViewer
{
    private const double LargestRoll = 0.2617993877991494;

    /// <inheritdoc/>
    public void Expect(SkyObject obj, Vector3D screenCenteredPos) => ScreenPosKeeper.Expect(obj, screenCenteredPos);

    /// <summary>Something else is about to be shown at another time: what is looked at now doesn't take the view there.</summary>
    public void LetGo() => ScreenPosKeeper.LetGo(SkyCoreBase.SelectedObject ?? TrackedObject);

    /// <summary>Goes to a date; the view keeps its place over the horizon.</summary>
    public void SetTimeAndKeepDirection(double jd)
    {
        SetClock(jd);
        Rotation = Carried();
    }

    public void SetTimeAndDirection(double jd, Vector3D direction, float scale)
    {
        _orvidSwitcher?.On = false;
        SetClock(jd);
        LookAt(direction, scale);
    }

    /// <summary>Goes to a date; the object of a path keeps its place on the screen. False when it can't.</summary>
    public bool SetTimeAndKeepScreenPos(double jd, ITrajectoryObject trajObj)
    {
        var screen = MathEx.WorldToScreenCenteredPoint(Drawn(trajObj, Jd, Jd) - Position, Rotation, Tan);
        if (screen.Z <= 0)
            return false;
        var isRelative = trajObj is RelativeTrajectoryObject;
        if (!isRelative)
            SetClock(jd);
        var found = ScreenPosKeeper.RotationByDirAndScreen(this, jd, Drawn(trajObj, jd, jd) - Navigator.Position(jd), screen, Navigator.Up(jd));
        if (found is not { } rotation || Vector3D.Angle(rotation * Vector3D.Up, Up) > LargestRoll)
            return false;
        if (isRelative)
            SetClock(jd);
        Rotation = rotation;
        return true;
    }

    // A direction comes to a place of the screen. The sensor view stays where the device points.
    private void Bring(Vector3D direction, Vector3D screenCenteredPos)
    {
        if (!GyroScopeControlling && ScreenPosKeeper.RotationByDirAndScreen(this, Jd, direction, screenCenteredPos, Navigator.Up(Jd)) is { } rotation)
            Rotation = rotation;
    }

    // Where a path drawn at one date shows another one.
    private Vector3D Drawn(ITrajectoryObject path, double drawnAt, double jd) =>
        (path.TrajectoryRotation(drawnAt) * path.TrajectoryPosition(jd, false)) + path.TrajectoryFocus(drawnAt, this, false);

    /// <summary>The view as it stands over the horizon of now.</summary>
    private QuaternionD Carried()
    {
        var carried = Navigator.LookRotation(Jd) * OverHorizon;
        return GyroScopeControlling ? carried : QuaternionD.SetVertical(carried, Navigator.Up(Jd));
    }

    private void SetClock(double jd)
    {
        _timeManager.NowMode = false;
        _timeManager.JdSpeed = 0;
        _skyCore.TimeProvider.Jd = jd;

        // It keeps to the dates that can be shown.
        _timeManager.Jd = _skyCore.TimeProvider.Jd;
        _skyCore.UpdateObjectsPositions();
    }
}
