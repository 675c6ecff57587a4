namespace Ostrel.Sky;

/// <summary>Where something stands at any date, as the line of its path needs it.</summary>
/// <remarks>
/// A point of the line is rotation(now) * position(its date) + focus(now): the whole line moves with its frame, the observer's horizon or a parent body.
/// </remarks>
public interface ITrajectoryObject
{
    /// <summary>The part of the orbit that holds then.</summary>
    SolarOrbit? TrajectoryOrbit(double jd);

    /// <summary>What moves it. Another one on the same orbit leads elsewhere, and all that was sampled is old.</summary>
    Ostrel.Astronomy.IBodyMath? TrajectoryWay(double jd) => TrajectoryOrbit(jd)?.BodyMath;

    /// <summary>The body round which the path is drawn.</summary>
    SolarObject? TrajectoryParent(double jd);

    /// <summary>Chooses that body; null for the natural one.</summary>
    void TrajectoryParent(SolarObject? parent);
    Vector3D TrajectoryPosition(double jd, bool scaled);
    Vector3D TrajectoryFocus(double jd, IViewer viewer, bool scaled);
    QuaternionD TrajectoryRotation(double jd);

    /// <summary>Days; 0 means that there is no line.</summary>
    double TrajectoryPeriod(double jd);
    double TrajectorySize(double jd, bool scaled);

    /// <summary>The object's own radius.</summary>
    double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled);
    double TrajectoryTimeShift { get; }

    /// <summary>Clip distances that keep the whole line in view.</summary>
    void TrajectoryLocalNearFar(Vector3D objectPos, double jd, IViewer viewer, out double near, out double farmnear);
}
