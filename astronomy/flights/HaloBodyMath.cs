namespace Ostrel.Astronomy;

/// <summary>A ring about a point on the line from the Sun through a planet, seen from that planet: how telescopes circle L1 and L2.</summary>
public sealed class HaloBodyMath : BaseBodyMath
{
    private readonly IBodyMath _parentBody;
    private readonly double _centerCoef, _radius, _period, _phase, _epochJD;

    /// <param name="parentBody">The planet.</param>
    /// <param name="epochJd">The date of <paramref name="phase"/>.</param>
    /// <param name="centerCoef">The distance of the ring from the Sun, in parts of the planet's; see <see cref="LagrangeBodyMath.PosCoef"/>.</param>
    /// <param name="radius">Of the ring, in radii of the Earth.</param>
    /// <param name="period">Days; negative for the other way round.</param>
    /// <param name="phase">Radians from the top of the ring.</param>
    public HaloBodyMath(IBodyMath parentBody, double epochJd, double centerCoef, double radius, double period, double phase)
    {
        _parentBody = parentBody;
        _epochJD = epochJd;
        _centerCoef = centerCoef;
        _radius = radius;
        _period = period;
        _phase = phase;
        FixedOrbitPeriod = Math.Abs(period);
        FixedOrbitSize = radius;
        FixedCurvature = 10000;
        MinValidDate = parentBody.MinValidDate;
        MaxValidDate = parentBody.MaxValidDate;
    }

    /// <summary>The radius at a date, in place of the fixed one.</summary>
    public Func<double, double>? GetRadius { get; set; }

    /// <summary>The distance from the Sun at a date, in parts of the planet's, in place of the fixed one.</summary>
    public Func<double, double>? GetCenter { get; set; }

    public override Vector3D GetPosition(double jd)
    {
        Vector3D planet = _parentBody.GetPosition(jd);
        (double sin, double cos) = Math.SinCos(MathEx.CircleRemainder(_phase + (jd - _epochJD) * 2 * Math.PI / _period));
        Vector3D onRing = QuaternionD.LookRotation(planet.Normalized, Vector3D.Up) * new Vector3D(-sin, cos, 0);
        return planet * ((GetCenter?.Invoke(jd) ?? _centerCoef) - 1) + onRing * (GetRadius?.Invoke(jd) ?? _radius);
    }
}
