namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Triton on a circle that turns about Neptune's pole.</summary>
/// <remarks>The body model takes a plain ellipse instead. Here longitudes don't count from the node of the equator, as a body model's frame wants it.</remarks>
public static class NeptuneMoonsOrbit
{
    public sealed class TritonOrbit : CachingOrbit
    {
        private const double Axis = 354800;

        public override double getPeriod() => 5.877;

        public override double getBoundingRadius() => BoundingRadiusSlack * Axis;

        public override Vector3D computePosition(double jd)
        {
            var t = jd - 2433282.5;
            var (sin, cos) = Math.SinCos(3.5065933600593677 + 1.0691686843358643 * t);
            var orbit = QuaternionD.XRotation(-2.7750036975009045) * Turn(-(151.401 + 0.57806 * t / 365.25));
            var N = double.DegreesToRadians(359.28 + 54.308 * JulianTime.CenturiesSinceJ2000(jd));
            var pole = QuaternionD.XRotation(double.DegreesToRadians(90 - 42.63 + 1.9 * Math.Cos(N) + 0.01 * Math.Cos(2 * N)))
                * Turn(298.72 + 2.58 * Math.Sin(N) - 0.04 * Math.Sin(2 * N) - 90);
            var place = pole * orbit * new Vector3D(Axis * cos, Axis * sin, 0);
            return new(place.x, place.z, -place.y);
        }

        private static QuaternionD Turn(double degrees) => QuaternionD.ZRotation(double.DegreesToRadians(degrees));
    }
}
