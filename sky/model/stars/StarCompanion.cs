using System.Globalization;

namespace Ostrel.Sky;

/// <summary>A star that a telescope parts from a brighter one beside it, as the catalogues of double stars have measured it.</summary>
public sealed class StarCompanion
{
    private const double DaysOfYear = 365.25, Arcseconds = 3600;

    // A year, arcseconds, degrees: of a measurement, or of the periastron, half the long axis and the node of an orbit.
    private readonly double _year, _separation, _angle;

    // Years, 0 without an orbit; degrees.
    private readonly double _period, _eccentricity, _inclination, _periastron;

    private StarCompanion(string[] fields)
    {
        (StarId, OwnId) = (Id(0), Id(1));
        (StarMagnitude, Magnitude, Bv) = (fields[2].Length > 0 ? (float)Number(2) : null, (float)Number(3), (float)Number(4));
        (_year, _separation, _angle) = (Number(5), Number(6), Number(7));
        (_period, _eccentricity, _inclination, _periastron) = (Number(8), Number(9), Number(10), Number(11));

        int Id(int column) => Data.TychoNumber.Read(fields[column])?.Id ?? (int)Number(column);
        double Number(int column) => column < fields.Length && fields[column].Length > 0 ? double.Parse(fields[column], CultureInfo.InvariantCulture) : 0;
    }

    /// <summary>All that are known, those of a star one after the other.</summary>
    public static IEnumerable<StarCompanion> All => (Resources.Load<string>("tables/double-stars.tsv") ?? "").Split('\n')
        .Where(static line => line.Length > 0 && char.IsAsciiDigit(line[0])).Select(static line => new StarCompanion(line.TrimEnd('\r').Split('\t')));

    /// <summary>The first companion of a star, or what tells of the star itself as one; null when a telescope shows it alone.</summary>
    public static StarCompanion? Beside(int id)
    {
        var all = All.ToList();
        return all.Find(it => it.StarId == id) ?? all.Find(it => it.OwnId == id);
    }

    /// <summary>Of the brighter star.</summary>
    public int StarId { get; }

    /// <summary>Its number in the catalogue of stars, which then has its magnitude and colour too; 0 when that has both stars as one.</summary>
    public int OwnId { get; }

    /// <summary>Of the brighter star alone; null when the catalogue's is that.</summary>
    public float? StarMagnitude { get; }
    public float Magnitude { get; }
    public float Bv { get; }

    /// <summary>Where it stands beside its star: degrees to the east and to the north.</summary>
    public (double East, double North) PlaceAt(double jd)
    {
        var (distance, angle) = (_separation, double.DegreesToRadians(_angle));
        if (_period > 0)
        {
            var (along, across) = InOrbit(AstroConstants.J2000 + ((_year - 2000) * DaysOfYear) is var start ? (jd - start) / DaysOfYear / _period : 0);
            (distance, angle) = (_separation * double.Hypot(along, across), angle + Math.Atan2(across, along));
        }
        return (distance * Math.Sin(angle) / Arcseconds, distance * Math.Cos(angle) / Arcseconds);
    }

    /// <summary>In half long axes, along the line of nodes and across it as it is seen from here.</summary>
    /// <param name="turns">Since the periastron.</param>
    private (double Along, double Across) InOrbit(double turns)
    {
        var mean = Math.IEEERemainder(turns, 1) * Math.Tau;
        var anomaly = mean;
        for (var i = 0; i < 50; i++)
            anomaly -= (anomaly - (_eccentricity * Math.Sin(anomaly)) - mean) / (1 - (_eccentricity * Math.Cos(anomaly)));
        var (x, y) = (Math.Cos(anomaly) - _eccentricity, Math.Sqrt(1 - (_eccentricity * _eccentricity)) * Math.Sin(anomaly));
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(_periastron));
        return ((x * cos) - (y * sin), ((x * sin) + (y * cos)) * Math.Cos(double.DegreesToRadians(_inclination)));
    }
}
