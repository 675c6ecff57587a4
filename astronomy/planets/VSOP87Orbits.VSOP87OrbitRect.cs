namespace Ostrel.Astronomy.Planets.Theories;

public static partial class VSOP87Orbits
{
    /// <summary>A body from series of its rectangular coordinates in au.</summary>
    public sealed class VSOP87OrbitRect(
        VSOPSeries[] _vsX, VSOPSeries[] _vsY, VSOPSeries[] _vsZ, double _period, double _boundingRadius) : CachingOrbit
    {
        public override Vector3D ComputePosition(double jd)
        {
            double t = (jd - JulianTime.J2000) / DaysPerMillennium;
            return new Vector3D(SumCoordinate(_vsX, t), SumCoordinate(_vsZ, t), -SumCoordinate(_vsY, t)) * AstroConstants.KmPerAu;
        }

        public override double GetPeriod() => _period;

        public override double GetBoundingRadius() => _boundingRadius;

        public override bool IsPeriodic() => _period != 0;
    }
}
