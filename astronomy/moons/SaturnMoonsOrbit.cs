namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>
/// The moons of Saturn by the method of Meeus, Astronomical Algorithms, chapter 46, in kilometres from Saturn and in the frame of its equator.
/// </summary>
/// <remarks>All angles are in degrees: the theories print them so, and each figure can be compared with its source.</remarks>
public static partial class SaturnMoonsOrbit
{
    /// <summary>Node of Saturn's equator on the ecliptic of the theory, B1950.</summary>
    private const double SatAscendingNode = 168.8112;

    /// <summary>Inclination of Saturn's equator on that ecliptic.</summary>
    private const double SatTilt = 28.0817;

    private const double SaturnRadius = 60330.0;

    public static double SinD(double theta) => Math.Sin(theta / 180 * Math.PI);

    public static double CosD(double theta) => Math.Cos(theta / 180 * Math.PI);

    private static double AtanD(double y, double x) => Math.Atan2(y, x) * 180 / Math.PI;

    /// <summary>The place from a moon's longitude, its inclination and node on Saturn's equator, and its distance in radii of Saturn.</summary>
    public static Vector3D SaturnMoonPosition(double lam, double gam, double node, double r)
    {
        var (sinU, cosU) = (SinD(lam - node), CosD(lam - node));
        var (sinW, cosW) = (SinD(node - SatAscendingNode), CosD(node - SatAscendingNode));
        var distance = r * SaturnRadius;
        var x = distance * (cosU * cosW - sinU * sinW * CosD(gam));
        var y = distance * (sinU * cosW * CosD(gam) + cosU * sinW);
        return new(x, distance * sinU * SinD(gam), -y);
    }

    /// <summary>Turns the elements of an outer moon, given on the ecliptic, into what <see cref="SaturnMoonPosition"/> takes.</summary>
    public static void OuterSaturnMoonParams(
        double a, double e, double i, double nodeOnEcliptic, double meanAnomaly, double lam_, out double lam, out double gam, out double r, out double w)
    {
        var g = nodeOnEcliptic - SatAscendingNode;
        var a1 = SinD(i) * SinD(g);
        var a2 = CosD(SatTilt) * SinD(i) * CosD(g) - SinD(SatTilt) * CosD(i);
        var u = AtanD(a1, a2);
        var psi = AtanD(SinD(SatTilt) * SinD(g), CosD(SatTilt) * SinD(i) - SinD(SatTilt) * CosD(i) * CosD(g));
        var center = 180 / Math.PI * (
            e * (2 - e * e * (0.25 - 0.0520833333 * e * e)) * SinD(meanAnomaly)
            + e * e * (1.25 - 0.458333333 * e * e) * SinD(2 * meanAnomaly)
            + e * e * e * (1.083333333 - 0.671875 * e * e) * SinD(3 * meanAnomaly)
            + e * e * e * e * (1.072917 * SinD(4 * meanAnomaly) + 1.142708 * e * SinD(5 * meanAnomaly)));

        lam = lam_ + center + u - g - psi;
        gam = Math.Asin(Math.Sqrt(a1 * a1 + a2 * a2)) * 180 / Math.PI;
        r = a * (1 - e * e) / (1 + e * CosD(meanAnomaly + center));
        w = u + SatAscendingNode;
    }

    private static Vector3D OuterPosition(double a, double e, double i, double node, double pericentre, double longitude)
    {
        OuterSaturnMoonParams(a, e, i, node, longitude - pericentre, longitude, out var lam, out var gam, out var r, out var w);
        return SaturnMoonPosition(lam, gam, w, r);
    }

    /// <summary>The times since the epochs of the theories, and the slow angles that several moons share.</summary>
    internal readonly struct SaturnianElements(double t)
    {
        public readonly double T1 = t - 2411093.0;
        public readonly double T4 = t - 2411368.0;
        public readonly double T6 = t - 2415020.0;
        public readonly double T9 = (t - 2442000.5) / 365.25;
        public readonly double T10 = t - 2409786.0;

        public double T2 => T1 / 365.25;
        public double T3 => (t - 2433282.423) / 365.25 + 1950.0;
        public double T5 => T4 / 365.25;
        public double T7 => T6 / 36525;
        public double T8 => T6 / 365.25;
        public double T11 => T10 / 36525;

        public double W0 => 5.095 * (T3 - 1866.39);
        public double W1 => 74.4 + 32.39 * T2;
        public double W2 => 134.3 + 92.62 * T2;
        public double W3 => 42.0 - 0.5118 * T5;
        public double W4 => 276.59 + 0.5118 * T5;

        /// <summary>Longitude of Saturn.</summary>
        public double W5 => 267.2635 + 1222.1136 * T7;
        public double W6 => 175.4762 + 1221.5515 * T7;
        public double W7 => 2.4891 + 0.002435 * T7;
        public double W8 => 113.35 - 0.2597 * T7;
    }

    /// <summary>A moon with a fixed period and a fixed bound in kilometres.</summary>
    public abstract class SaturnianOrbit : CachingOrbit
    {
        private readonly double _period, _boundingRadius;

        private protected SaturnianOrbit(double period, double boundingRadius) => (_period, _boundingRadius) = (period, boundingRadius);

        public override double GetPeriod() => _period;

        public override double GetBoundingRadius() => _boundingRadius;

        public override Vector3D ComputePosition(double jd) => ComputePosition(new SaturnianElements(jd));

        private protected abstract Vector3D ComputePosition(in SaturnianElements s);
    }
}
