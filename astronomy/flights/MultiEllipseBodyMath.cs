using System.Globalization;
using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Astronomy;

/// <summary>A craft that is pulled about: one ellipse after the other, each bent by the way so that it ends where the next begins.</summary>
public sealed class MultiEllipseBodyMath : BaseBodyMath
{
    private readonly EllipticalOrbit[] _orbits;
    private readonly double[] _epochs;
    private readonly QuaternionD[] _corrections;
    private readonly ReferenceFrame _orbitFrame;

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
        Rotation = rotation;
        BodyFrame = bodyFrame;
        _orbitFrame = orbitFrame;
        _epochs = [.. orbits.Select(orbit => orbit.Epoch)];
        MaxEccentricity = orbits.Max(orbit => orbit.Eccentricity);
        _corrections = [.. orbits.Zip(orbits.Skip(1), (orbit, next) => QuaternionD.FromToRotation(
            orbit.PositionAtTime(next.Epoch).Normalized, next.PositionAtTime(next.Epoch).Normalized))];
    }

    /// <summary>What is added to the place at a date.</summary>
    public Func<double, Vector3D>? GetCorrection { get; set; }

    public double MaxEccentricity { get; }

    public double FirstJD => _epochs[0];

    public double LastJD => _epochs[^1];

    public EllipticalOrbit FirstOrbit => _orbits[0];

    public EllipticalOrbit LastOrbit => _orbits[^1];

    public double Eccentricity(double jd) => OrbitAt(jd).Eccentricity;

    public override double OrbitPeriod(double jd) => OrbitAt(jd).Period;

    public override double OrbitSize(double jd) => OrbitAt(jd).GetBoundingRadius() * AstroConstants.EarthRadiusKMInverse;

    public override Vector3D GetPosition(double jd)
    {
        int i = FlightMath.IndexAt(_epochs, jd);
        Vector3D place = _orbits[i].PositionAtTime(jd);
        if (i + 1 < _orbits.Length && jd > _epochs[i])
        {
            double share = FlightMath.Ease((jd - _epochs[i]) / (_epochs[i + 1] - _epochs[i]));
            double distance = (1 - share) * place.Length + share * _orbits[i + 1].PositionAtTime(jd).Length;
            place = (QuaternionD.Slerp(QuaternionD.Identity, _corrections[i], share) * place).Normalized * distance;
        }

        place = QuaternionD.Conjugate(_orbitFrame.GetOrientation(jd)) * (place * AstroConstants.EarthRadiusKMInverse);
        place.X = -place.X;
        return GetCorrection == null ? place : place + GetCorrection(jd);
    }

    private EllipticalOrbit OrbitAt(double jd) => _orbits[FlightMath.IndexAt(_epochs, jd)];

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
