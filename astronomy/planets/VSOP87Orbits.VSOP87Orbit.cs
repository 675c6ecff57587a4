namespace Ostrel.Astronomy.Planets.Theories;

public static partial class VSOP87Orbits
{
    /// <summary>A planet from series of its longitude and latitude in radians and its distance in au.</summary>
    public sealed class VSOP87Orbit(
        VSOPSeries[] vsL, VSOPSeries[] vsB, VSOPSeries[] vsR, double period, double boundingRadius) : CachingOrbit
    {
        public override Vector3D ComputePosition(double jd)
        {
            double t = (jd - JulianTime.J2000) / DaysPerMillennium;
            (double sinL, double cosL) = Math.SinCos(SumCoordinate(vsL, t));
            (double sinB, double cosB) = Math.SinCos(SumCoordinate(vsB, t));
            double r = SumCoordinate(vsR, t) * AstroConstants.KmPerAu;
            return new Vector3D(r * cosB * cosL, r * sinB, -r * cosB * sinL);
        }

        public override double GetPeriod() => period;

        public override double GetBoundingRadius() => boundingRadius;
    }
}
