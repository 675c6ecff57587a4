using System.Globalization;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Pluto about the Sun: a series fitted to two centuries, and an ellipse for all other times.</summary>
public sealed class PlutoSeriesOrbit(Orbit ellipse) : CachingOrbit
{
    /// <summary>1885 and 2099, between which the series holds.</summary>
    private const double Begin = 2409542.5, End = 2488069.5;

    /// <summary>Beyond these dates the ellipse takes over within ten years.</summary>
    private const double FadeDays = 3652.5;

    private static readonly double[][] _terms =
        [.. TheoryTable.Rows("pluto.txt").Select(row => row.Split(' ').Select(number => double.Parse(number, CultureInfo.InvariantCulture)).ToArray())];

    public override Vector3D ComputePosition(double jd)
    {
        var share = Math.Max(Begin - jd, jd - End) / FadeDays;
        if (share >= 1)
            return ellipse.PositionAtTime(jd);
        var series = Series(jd);
        return share <= 0 ? series : series + ((ellipse.PositionAtTime(jd) - series) * (share * share * (3 - (2 * share))));
    }

    public override double GetPeriod() => ellipse.GetPeriod();
    public override double GetBoundingRadius() => ellipse.GetBoundingRadius();

    private static Vector3D Series(double jd)
    {
        var t = (jd - JulianTime.J2000) / JulianTime.DaysPerCentury;
        var (jupiter, saturn, pluto) = (34.35 + (3034.9057 * t), 50.08 + (1222.1138 * t), 238.96 + (144.96 * t));
        var (longitude, latitude, distance) = (238.958116 + (144.96 * t), -3.908239, 40.7241346);
        foreach (var term in _terms)
        {
            var (sin, cos) = Math.SinCos(double.DegreesToRadians((term[0] * jupiter) + (term[1] * saturn) + (term[2] * pluto)));
            longitude += (term[3] * sin) + (term[4] * cos);
            latitude += (term[5] * sin) + (term[6] * cos);
            distance += (term[7] * sin) + (term[8] * cos);
        }
        var (sinB, cosB) = Math.SinCos(double.DegreesToRadians(latitude));
        var (sinL, cosL) = Math.SinCos(double.DegreesToRadians(longitude));
        return new Vector3D(cosB * cosL, sinB, -cosB * sinL) * (distance * AstroConstants.KmPerAu);
    }
}
