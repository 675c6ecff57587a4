using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public sealed partial class SkyViewer
{
    private const double LargestRoll = 0.2617993877991494;

    /// <summary>Goes to a date; the view keeps its place over the horizon.</summary>
    public void SetTimeAndKeepDirection(double JD)
    {
        var relative = QuaternionD.Conjugate(Navigator.LookRotation(Jd)) * Rotation;
        SetClock(JD);
        var carried = Navigator.LookRotation(JD) * relative;
        Rotation = GyroScopeControlling ? carried : QuaternionD.SetVertical(carried, Navigator.Up(JD));
        ScreenPosKeeper.Cancel();
    }

    public void SetTimeAndDirection(double JD, Vector3D direction)
    {
        _orvidSwitcher?.On = false;
        SetClock(JD);
        LookAt(direction);
    }

    /// <summary>Goes to a date; the object of a path keeps its place on the screen. False when it can't.</summary>
    public bool SetTimeAndKeepScreenPos(double JD, ITrajectoryObject trajObj)
    {
        var screen = MathEx.WorldToScreenCenteredPoint(Drawn(trajObj, Jd, Jd) - Position, Rotation, Tan);
        if (screen.z <= 0)
            return false;
        var isRelative = trajObj is RelativeTrajectoryObject;
        if (!isRelative)
            SetClock(JD);
        var found = ScreenPosKeeper.RotationByDirAndScreen(this, JD, Drawn(trajObj, JD, JD) - Navigator.Position(JD), screen, Navigator.Up(JD));
        if (found is not { } rotation || Vector3D.Angle(rotation * Vector3D.up, Up) > LargestRoll)
            return false;
        if (isRelative)
            SetClock(JD);
        Rotation = rotation;
        ScreenPosKeeper.Cancel();
        return true;
    }

    /// <summary>Goes to a date; the object comes to where its path shows it for that date now.</summary>
    public void SetTimeAndKeepScreenPosAtJD(double JD, ITrajectoryObject? trajObj)
    {
        Vector3D? screen = trajObj is null or RelativeTrajectoryObject || GyroScopeControlling
            ? null : MathEx.WorldToScreenCenteredPoint(Drawn(trajObj, Jd, JD) - Position, Rotation, Tan);
        SetTimeAndKeepDirection(JD);
        if (screen is not { z: > 0 } place)
            return;
        if (ScreenPosKeeper.RotationByDirAndScreen(this, JD, Drawn(trajObj!, JD, JD) - Position, place, Navigator.Up(JD)) is { } rotation)
            Rotation = rotation;
    }

    // Where a path drawn at one date shows another one.
    private Vector3D Drawn(ITrajectoryObject path, double drawnAt, double jd) =>
        (path.TrajectoryRotation(drawnAt) * path.TrajectoryPosition(jd, false)) + path.TrajectoryFocus(drawnAt, this, false);

    private void SetClock(double jd)
    {
        _timeManager.NowMode = false;
        _timeManager.JdSpeed = 0;
        _timeManager.Jd = jd;
        _skyCore.TimeProvider.Jd = jd;
        _skyCore.UpdateObjectsPositions();
    }
}
