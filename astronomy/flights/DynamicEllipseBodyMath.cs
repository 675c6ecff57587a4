using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Astronomy;

/// <summary>An ellipse whose elements change as functions of the date say.</summary>
/// <remarks>Angles are in degrees, the distance of the pericentre in kilometres.</remarks>
public sealed class DynamicEllipseBodyMath : BaseBodyMath
{
    private readonly EllipticalOrbit _work;
    private readonly ReferenceFrame _orbitFrame;

    // Without functions the elements are those of the beginning, whatever was asked last.
    private readonly double _ownPeriod;

    public DynamicEllipseBodyMath(EllipticalOrbit orbit, ReferenceFrame orbitFrame)
    {
        _work = new EllipticalOrbit(orbit);
        _orbitFrame = orbitFrame;
        _ownPeriod = orbit.Period;
    }

    public Func<double, double>? GetInclination { get; set; }

    public Func<double, double>? GetAscendingNode { get; set; }

    public Func<double, double>? GetArgPeriapsis { get; set; }

    /// <summary>The whole turn of the plane; it wins over the three angles.</summary>
    public Func<double, QuaternionD>? GetPlaneRotation { get; set; }

    public Func<double, double>? GetPericenter { get; set; }

    public Func<double, double>? GetEccentricity { get; set; }

    public Func<double, double>? GetMeanAnomalyInEpoch { get; set; }

    /// <summary>What is added to the place, in radii of the Earth.</summary>
    public Func<double, Vector3D>? GetCorrection { get; set; }

    /// <summary>Ascending dates at which a revolution begins; with two or more, each lasts until the next.</summary>
    public List<double> Epoches { get; set; } = [];

    /// <summary>Divides a span into revolutions, whose lengths follow from the changing size. Answers with the beginning of the last one.</summary>
    public double CalculateDynamicPeriods(double fromJd, double toJd)
    {
        Epoches = [fromJd];
        double axis = Axis(fromJd);
        while (toJd > fromJd)
        {
            double period = _ownPeriod * Math.Pow(Axis(fromJd) / axis, 1.5);

            // A period that is no number, or none, would never come to the end.
            if (!(period > 0) || toJd - fromJd < period * 0.5)
            {
                break;
            }

            fromJd += period;
            Epoches.Add(fromJd);
        }

        return fromJd;
    }

    public override double OrbitPeriod(double jd) => Epoches.Count < 2 ? _ownPeriod : PeriodFrom(FlightMath.IndexAt(Epoches, jd));

    public override double OrbitSize(double jd)
    {
        double eccentricity = EccentricityAt(jd);
        return PericenterAt(jd) * (1 + eccentricity) / (1 - eccentricity) * AstroConstants.EarthRadiusKMInverse;
    }

    public override Vector3D GetPosition(double jd)
    {
        Update(jd);
        Vector3D place = QuaternionD.Conjugate(_orbitFrame.GetOrientation(jd)) * (_work.PositionAtTime(jd) * AstroConstants.EarthRadiusKMInverse);
        place.X = -place.X;
        return GetCorrection == null ? place : place + GetCorrection(jd);
    }

    private void Update(double jd)
    {
        if (GetInclination != null || GetAscendingNode != null || GetArgPeriapsis != null)
        {
            _work.Inclination = GetInclination?.Invoke(jd) ?? _work.Inclination;
            _work.AscendingNode = GetAscendingNode?.Invoke(jd) ?? _work.AscendingNode;
            _work.ArgOfPeriapsis = GetArgPeriapsis?.Invoke(jd) ?? _work.ArgOfPeriapsis;
            _work.RefreshPlaneRotation();
        }

        _work.OrbitPlaneRotation = GetPlaneRotation?.Invoke(jd) ?? _work.OrbitPlaneRotation;
        _work.PericenterDistance = PericenterAt(jd);
        _work.Eccentricity = EccentricityAt(jd);
        _work.MeanAnomalyAtEpoch = GetMeanAnomalyInEpoch?.Invoke(jd) ?? _work.MeanAnomalyAtEpoch;
        if (Epoches.Count > 1)
        {
            int i = FlightMath.IndexAt(Epoches, jd);
            _work.Epoch = Epoches[i];
            _work.Period = PeriodFrom(i);
        }
    }

    private double PeriodFrom(int epoch)
    {
        epoch = Math.Min(epoch, Epoches.Count - 2);
        return Epoches[epoch + 1] - Epoches[epoch];
    }

    private double PericenterAt(double jd) => GetPericenter?.Invoke(jd) ?? _work.PericenterDistance;

    private double EccentricityAt(double jd) => GetEccentricity?.Invoke(jd) ?? _work.Eccentricity;

    private double Axis(double jd) => PericenterAt(jd) / (1 - EccentricityAt(jd));
}
