using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>One curve of a graph, as a path that lies flat: x is time, y a value. Both are in pixels.</summary>
/// <remarks>
/// Places count from the middle of the window for which the curve was made. For that build the window's width is held: a satellite's period changes a
/// little from day to day, and over the centuries to a date the least change would move the curve aside.
/// </remarks>
public abstract class GraphObjectBase : ITrajectoryObject
{
    private const double MaxSize = 1e8, Unbounded = 1e10;

    private double? _period;

    protected GraphObjectBase(SkyObject skyObject, INavigator navigator, Vector2 graphSize, double originJd)
    {
        (SkyObject, Navigator, GraphSize, OriginJd) = (skyObject, navigator, graphSize, originJd);
        Orbit = (skyObject as SolarObject)?.OrbitByJd(TimeUtils.GetNowJD());
    }

    public IObjects Objects { get; } = ServiceInitializer.Instance<IObjects>()!;
    public SkyObject SkyObject { get; }
    public INavigator Navigator { get; }
    public SolarOrbit? Orbit { get; }

    /// <summary>Of the area for curves.</summary>
    public Vector2 GraphSize { get; }

    /// <summary>Stands at x = 0.</summary>
    public double OriginJd { get; }
    public virtual double TrajectoryTimeShift => 0;

    /// <summary>From the middle of the area.</summary>
    public abstract double ValueY(double jd);

    public double ValueX(double jd) => GraphSize.X * ((jd - OriginJd) / TrajectoryPeriod(jd));
    public virtual SolarOrbit? TrajectoryOrbit(double jd) => Orbit;
    public virtual Vector3D TrajectoryPosition(double jd, bool scaled) => new(ValueX(jd), ValueY(jd), 0);
    public virtual Vector3D TrajectoryFocus(double jd, IViewer viewer, bool scaled) => default;
    public virtual QuaternionD TrajectoryRotation(double jd) => QuaternionD.Identity;

    /// <summary>The window's width.</summary>
    public double TrajectoryPeriod(double jd) => _period ??= WindowDays(OriginJd);
    public virtual double TrajectorySize(double jd, bool scaled) => Math.Min(Orbit?.Orbit.OrbitSize(jd) ?? 0, MaxSize);
    public virtual double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled) => (SkyObject as SolarObject)?.Radius ?? 0;
    public virtual SolarObject? TrajectoryParent(double jd) => Orbit?.Parent;
    public virtual void TrajectoryParent(SolarObject? parent) { }
    public virtual void TrajectoryLocalNearFar(Vector3D objectPos, double jd, IViewer viewer, out double near, out double farmnear) =>
        (near, farmnear) = (-Unbounded, Unbounded);

    protected abstract double WindowDays(double jd);
}
