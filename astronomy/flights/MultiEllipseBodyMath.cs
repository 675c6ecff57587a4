using System.Globalization;
using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Astronomy;

/// <summary>A craft that is pulled about: one ellipse after the other, each bent by the way so that it ends where the next begins.</summary>
public sealed class MultiEllipseBodyMath : BaseBodyMath
{
    private readonly EllipticalOrbit[] _orbits;
    private readonly double[] epochs;
    private readonly QuaternionD[] _corrections;
    private readonly ReferenceFrame orbitFrame;

    /// <summary>Takes lines of osculating elements in fixed columns, by ascending epoch, in the ecliptic of J2000.</summary>
    /// <exception cref="FormatException">A line is too short, or a column holds no number.</exception>
    public MultiEllipseBodyMath(IEnumerable<string> lines)
        : this([.. lines.Select(Read)], null, BodyMath.EclipticFrame, BodyMath.EclipticFrame)
    {
    }

    /// <summary>Takes ellipses by ascending epoch, in the equator of a parent.</summary>
    public MultiEllipseBodyMath(IReadOnlyList<EllipticalOrbit> orbits, RotationModel? rotation, ReferenceFrame? bodyFrame, IBodyMath parent)
        : this([.. orbits], rotation, bodyFrame, new BodyMeanEquatorFrame(parent))
    {
    }

    private MultiEllipseBodyMath(EllipticalOrbit[] orbits, RotationModel? rotation, ReferenceFrame? bodyFrame, ReferenceFrame orbitFrame)
    {
        ArgumentOutOfRangeException.ThrowIfZero(orbits.Length, nameof(orbits));
        _orbits = orbits;
        _rotation = rotation;
        _bodyFrame = bodyFrame;
        this.orbitFrame = orbitFrame;
        epochs = [.. orbits.Select(orbit => orbit.epoch)];
        MaxEccentricity = orbits.Max(orbit => orbit.eccentricity);
        _corrections = [.. orbits.Zip(orbits.Skip(1), (orbit, next) => QuaternionD.FromToRotation(
            orbit.positionAtTime(next.epoch).normalized, next.positionAtTime(next.epoch).normalized))];
    }

    /// <summary>What is added to the place at a date.</summary>
    public Func<double, Vector3D>? GetCorrection { get; set; }

    public double MaxEccentricity { get; }

    public double FirstJD => epochs[0];

    public double LastJD => epochs[^1];

    public EllipticalOrbit FirstOrbit => _orbits[0];

    public EllipticalOrbit LastOrbit => _orbits[^1];

    public double Eccentricity(double jd) => OrbitAt(jd).eccentricity;

    public override double OrbitPeriod(double jd) => OrbitAt(jd).period;

    public override double OrbitSize(double jd) => OrbitAt(jd).getBoundingRadius() * AstroConstants.EarthRadiusKMInverse;

    public override Vector3D GetPosition(double jd)
    {
        int i = FlightMath.IndexAt(epochs, jd);
        Vector3D place = _orbits[i].positionAtTime(jd);
        if (i + 1 < _orbits.Length && jd > epochs[i])
        {
            double share = FlightMath.Ease((jd - epochs[i]) / (epochs[i + 1] - epochs[i]));
            double distance = (1 - share) * place.magnitude + share * _orbits[i + 1].positionAtTime(jd).magnitude;
            place = (QuaternionD.Slerp(QuaternionD.identity, _corrections[i], share) * place).normalized * distance;
        }

        place = QuaternionD.Conjugate(orbitFrame.getOrientation(jd)) * (place * AstroConstants.EarthRadiusKMInverse);
        place.x = -place.x;
        return GetCorrection == null ? place : place + GetCorrection(jd);
    }

    private EllipticalOrbit OrbitAt(double jd) => _orbits[FlightMath.IndexAt(epochs, jd)];

    private static EllipticalOrbit Read(string line)
    {
        double eccentricity = Column(51, 22);
        return new EllipticalOrbit(
            AstroConstants.Pericenter(Column(267, 22), eccentricity),
            eccentricity,
            inclination: Column(99, 22),
            ascendingNode: Column(123, 22),
            argOfPeriapsis: Column(147, 22),
            meanAnomalyAtEpoch: Column(219, 22),
            period: Column(315, 22),
            epoch: Column(0, 17));

        double Column(int start, int width) =>
            line.Length > start
            && double.TryParse(line.AsSpan(start, Math.Min(width, line.Length - start)), NumberStyles.Float, CultureInfo.InvariantCulture, out double value)
                ? value
                : throw new FormatException($"No number in column {start} of the elements \"{line}\"");
    }
}
