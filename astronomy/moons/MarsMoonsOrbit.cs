using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The moons of Mars on ellipses whose plane and pericentre go round, by the Earth's equator of J2000.</summary>
/// <remarks>
/// Longitudes and nodes are those from which the International Astronomical Union (2015) has the meridians of these moons, see
/// <see cref="MarsMoonsRotation"/>: so they go on facing Mars in all centuries.
/// </remarks>
public static class MarsMoonsOrbit
{
    /// <remarks>It comes down towards Mars and runs ever faster: at an even pace it would stand 50 degrees off in 1800.</remarks>
    public sealed class PhobosOrbit() : PrecessingOrbit(
        0.31891006, 9376, 0.0151, 1.0757, 317.67071657, 52.88627266,
        new(215.1877444, 1128.84475928 * JulianTime.DaysPerCentury, 12.72192797),
        new(189.6327156, 41215158.1842005, 12.711923222),
        new(169.27353357, -15917.10818695));

    /// <remarks>So nearly on a circle that its pericentre doesn't matter.</remarks>
    public sealed class DeimosOrbit() : PrecessingOrbit(
        1.2624407, 23458, 0, 1.8394, 316.65705808, 53.50992033,
        new(259.39932954, 285.16188899 * JulianTime.DaysPerCentury),
        new(0, 0),
        new(58.53106336, -660.22803474));

    public static Vector3D EllipsePosition(double a, double e, double meanAnomaly) => EllipticalPlace.At(a, e, meanAnomaly, 3);

    /// <summary>An ellipse that turns about a fixed pole.</summary>
    public abstract class PrecessingOrbit : CachingOrbit
    {
        private readonly double _period, _axis, _eccentricity;
        private readonly RotationArgument _longitude, _anomaly, _node;
        private readonly QuaternionD _plane, _inclination;

        private protected PrecessingOrbit(
            double period, double axis, double eccentricity, double inclination, double poleRa, double poleDec,
            RotationArgument longitude, RotationArgument anomaly, RotationArgument node)
        {
            _period = period;
            _axis = axis;
            _eccentricity = eccentricity;
            _longitude = longitude;
            _anomaly = anomaly;
            _node = node;
            (_plane, _inclination) = (Turn(double.DegreesToRadians(poleRa + 90)) * Tilt(90 - poleDec), Tilt(inclination));
        }

        public override double GetPeriod() => _period;

        public override double GetBoundingRadius() => BoundingRadiusSlack * _axis;

        public override Vector3D ComputePosition(double jd)
        {
            var centuries = JulianTime.CenturiesSinceJ2000(jd);
            var (longitude, anomaly, node) = (_longitude.At(centuries), _anomaly.At(centuries), _node.At(centuries));
            return _plane * Turn(node) * _inclination * Turn(longitude - anomaly - node) * EllipsePosition(_axis, _eccentricity, anomaly);
        }

        private static QuaternionD Turn(double radians) => QuaternionD.YRotation(radians);

        private static QuaternionD Tilt(double degrees) => QuaternionD.XRotation(double.DegreesToRadians(degrees));
    }
}
