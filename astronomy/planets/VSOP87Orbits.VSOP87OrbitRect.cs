namespace Ostrel.Astronomy.Planets.Theories;

public static partial class VSOP87Orbits
{
    /// <summary>A body from series of its rectangular coordinates in au.</summary>
    public sealed class VSOP87OrbitRect(
        VSOPSeries[] vsX, VSOPSeries[] vsY, VSOPSeries[] vsZ, double period, double boundingRadius) : CachingOrbit
    {
        public override Vector3D ComputePosition(double jd)
        {
            double t = (jd - JulianTime.J2000) / DaysPerMillennium;
            return new Vector3D(SumCoordinate(vsX, t), SumCoordinate(vsZ, t), -SumCoordinate(vsY, t)) * AstroConstants.KmPerAu;
        }

        public override double GetPeriod() => period;

        public override double GetBoundingRadius() => boundingRadius;

        public override bool IsPeriodic() => period != 0;
    }
}
