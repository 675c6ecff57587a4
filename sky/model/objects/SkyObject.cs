using Ostrel.Astronomy;
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>Anything that the sky knows: a kind and a number, and where it stands for an observer.</summary>
/// <remarks>
/// Hours for right ascension, degrees for all other angles, Julian dates in UTC. Two objects are the same by kind and number, not by reference.
/// </remarks>
public abstract partial class SkyObject
{
    public virtual int Id { get; set; }

    /// <summary>The catalogue's.</summary>
    public string? Name { get; set; }

    /// <summary>The true place, from the Sun.</summary>
    public Vector3D RealPosition;

    /// <summary>The place in which the sky shows it, from the centre of the home body.</summary>
    public Vector3D Position;
    public Vector3D Direction;

    /// <summary>What its viewer remembers of it: thousands are asked for in every frame.</summary>
    public SkyObjectCaches? LastSeen;

    public abstract SkyObjectType Type { get; }
    public virtual bool IsElliptical => Type is SkyObjectType.Asteroid or SkyObjectType.Dwarf or SkyObjectType.Comet;

    /// <summary>The path that is drawn for it.</summary>
    [NoColumn]
    public virtual ITrajectoryObject? TrajectoryObject { get; set; }

    /// <summary>The same object, or none on both sides.</summary>
    public static bool AreObjectsEqual(SkyObject? o1, SkyObject? o2) => ReferenceEquals(o1, o2) || (o1?.IsEqualTo(o2) ?? false);
    public bool IsEqualTo(SkyObject? obj) => obj != null && obj.Id == Id && obj.Type == Type;

    /// <summary>How well its place is known at a moment. Whoever tells a time, a direction or what shows it asks here first.</summary>
    public virtual Known PlaceKnown(double jd) => Known.Well;

    public virtual Vector3D GetPosition(double jd, Vector3D zeroPoint) => Position;
    public virtual Vector3D GetPosition(double jd, INavigator? navigator) => Position;

    /// <summary>Seen from a point.</summary>
    public virtual Vector3D GetDirection(Vector3D from, double jd, INavigator navigator) => (GetPosition(jd, navigator) - from).Normalized;
    public virtual Vector3D GetDirection(IViewer viewer, double jd, INavigator navigator) => GetDirection(viewer.Position, jd, navigator);

    /// <param name="jd">When.</param>
    /// <param name="navigator">Who looks.</param>
    /// <param name="topocentric">From the observer instead of the centre of the home body.</param>
    public virtual float GetRa(double jd, INavigator navigator, bool topocentric) => SkyUtils.WorldToRaDec(Seen(jd, navigator, topocentric)).X;
    public virtual float GetDec(double jd, INavigator navigator, bool topocentric) => SkyUtils.WorldToRaDec(Seen(jd, navigator, topocentric)).Y;

    /// <summary>The field of view that a flight to it ends with.</summary>
    public virtual double TargetFov(Vector3D from, double jd, INavigator navigator) => 1;
    public virtual ITrajectoryObject? CreateUsualTrajectoryObject() => null;
    public virtual ITrajectoryObject? CreateRelativeTrajectoryObject(INavigator navigator) => new RelativeTrajectoryObject(this, navigator);

    /// <summary>0 to 360, from north over east.</summary>
    public virtual double GetAzimuth(double jd, INavigator navigator) =>
        MathEx.CircleRemainder(SkyUtils.Azimuth(Seen(jd, navigator, true), navigator.LookRotation(jd)), 360);
    public virtual double GetAltitude(double jd, INavigator navigator) => SkyUtils.Altitude(Seen(jd, navigator, true), navigator.Up(jd));

    /// <summary>The altitude that counts for rise and set.</summary>
    public virtual double GetCorrectedAltitude(double jd, INavigator navigator) => GetAltitude(jd, navigator) + GetRiseSetCorrection(jd, navigator);

    /// <summary>Where on the turning home body it stands overhead.</summary>
    public virtual double GetLongitude(double jd, INavigator navigator) => SkyUtils.Longitude(GetPosition(jd, navigator), navigator.PlanetLocalRotation(jd));
    public abstract float GetMagnitude(SkyObject sun, double jd, INavigator navigator);

    /// <summary>Degrees to add to the altitude for rise and set.</summary>
    public virtual double GetRiseSetCorrection(double jd, INavigator navigator) => GetRefractionCorrection(jd, navigator);

    /// <summary>By how much the air lifts it, degrees.</summary>
    public virtual double GetRefractionCorrection(double jd, INavigator navigator) => Refraction.ForwardCorrection(GetAltitude(jd, navigator), 1013, 15);

    /// <param name="usual">The way through space; else the way over the observer's sky.</param>
    /// <param name="navigator">Whose sky.</param>
    public void SetTrajectoryObject(bool usual, INavigator navigator)
    {
        if (usual)
            TrajectoryObject = CreateUsualTrajectoryObject();
        else if (TrajectoryObject is not RelativeTrajectoryObject)
            TrajectoryObject = CreateRelativeTrajectoryObject(navigator);
    }

    private Vector3D Seen(double jd, INavigator navigator, bool topocentric) =>
        topocentric ? GetPosition(jd, navigator) - navigator.Position(jd) : GetPosition(jd, navigator);
}
