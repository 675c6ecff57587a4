namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The large moon of Neptune by the Earth's equator of J2000, from the mean elements of JPL (R. A. Jacobson 2009).</summary>
public static class NeptuneMoonsOrbit
{
    /// <summary>Triton on a circle whose plane goes round within seven centuries: held still, the moon would stand 18 degrees off in 1900.</summary>
    public sealed class TritonOrbit : CachingOrbit
    {
        private const double Axis = 354759;

        /// <summary>Degrees a day by which the node moves on.</summary>
        private const double NodeRate = 0.52368 / 365.25;

        // The pole about which the plane turns, and the tilt of the plane against it.
        private static readonly QuaternionD _system = Turn(299.456 + 90) * Tilt(90 - 43.414);
        private static readonly QuaternionD _inclination = Tilt(156.865);

        public override double GetPeriod() => 5.8768541;

        public override double GetBoundingRadius() => BoundingRadiusSlack * Axis;

        public override Vector3D ComputePosition(double jd)
        {
            var days = jd - JulianTime.J2000;
            return _system * Turn(177.608 + NodeRate * days) * _inclination * Turn(58.399 + (61.2572638 + NodeRate) * days) * new Vector3D(Axis, 0, 0);
        }

        private static QuaternionD Turn(double degrees) => QuaternionD.YRotation(double.DegreesToRadians(degrees));

        private static QuaternionD Tilt(double degrees) => QuaternionD.XRotation(double.DegreesToRadians(degrees));
    }
}
