namespace Ostrel.Astronomy;

/// <summary>A point that keeps its place to two bodies, of which the small one circles the big one.</summary>
/// <remarks>L4 and L5 lie in the small body itself until <see cref="GetDeviation"/> moves them.</remarks>
public sealed class LagrangeBodyMath : BaseBodyMath
{
    public const double EarthToSunMassRatio = 3.0032888285434113e-06;

    private readonly IBodyMath _smallBody;
    private readonly double _posCoef;

    /// <param name="bigBody">The body from which places count.</param>
    /// <param name="smallBody">The body that circles it.</param>
    /// <param name="massRatio">The mass of the small body in parts of the big one's.</param>
    /// <param name="radiusCorr">A factor for the distance.</param>
    /// <param name="number">1 to 5.</param>
    public LagrangeBodyMath(IBodyMath bigBody, IBodyMath smallBody, double massRatio, double radiusCorr, int number)
    {
        _smallBody = smallBody;
        _posCoef = PosCoef(massRatio, number) * radiusCorr;
    }

    /// <summary>What is added to the place at a date.</summary>
    public Func<double, Vector3D>? GetDeviation { get; set; }

    /// <summary>The distance of a point from the big body, in parts of the small one's; negative on the other side.</summary>
    public static double PosCoef(double massRatio, int number)
    {
        double m = massRatio / (massRatio + 1);
        return number switch
        {
            1 => 1 - Math.Cbrt(m / 3),
            2 => 1 + Math.Cbrt(m / 3),
            3 => -(1 + 5 * m / 12),
            _ => 1,
        };
    }

    public override double OrbitPeriod(double jd) => _smallBody.OrbitPeriod(jd);

    public override double OrbitSize(double jd) => _smallBody.OrbitSize(jd) * Math.Abs(_posCoef);

    public override Vector3D GetPosition(double jd)
    {
        Vector3D place = FlightMath.CacheOf(_smallBody).GetPositionFromCache(jd) * _posCoef;
        return GetDeviation == null ? place : place + GetDeviation(jd);
    }

    /// <summary>A deviation that never quite repeats itself: three waves of their own periods.</summary>
    /// <param name="jd">The date asked for.</param>
    /// <param name="fromJd">The date at which the waves begin.</param>
    /// <param name="period">Days of the wave along the orbit.</param>
    /// <param name="amplitude">Radii of the Earth.</param>
    /// <param name="phaseDeg">Degrees.</param>
    /// <param name="kY">How much faster the wave up and down is.</param>
    /// <param name="kZ">How much faster the wave towards the big body is.</param>
    /// <param name="cZ">How large that one is, in parts of the others.</param>
    public Vector3D LissajoisDeviation(
        double jd, double fromJd, double period, double amplitude, double phaseDeg, double kY, double kZ, double cZ)
    {
        Vector3D outward = _smallBody.GetPosition(jd).Normalized * (_posCoef < 1 ? -1 : 1);
        double angle = (jd - fromJd) * 2 * Math.PI / period;
        double phase = double.DegreesToRadians(phaseDeg);
        var wave = new Vector3D(-Math.Sin(angle + phase), Math.Cos(phase + angle * kY), Math.Cos(angle * kZ) * cZ);
        return QuaternionD.LookRotation(outward, Vector3D.Up) * wave * amplitude;
    }
}
