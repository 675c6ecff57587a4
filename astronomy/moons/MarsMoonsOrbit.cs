namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The moons of Mars on turning ellipses about their Laplacian planes, in the plane of the planet's equator.</summary>
/// <remarks>Body models take plain ellipses instead. Here longitudes don't count from the node of the equator, as a body model's frame wants it.</remarks>
public static class MarsMoonsOrbit
{
    public sealed class PhobosOrbit() : PrecessingOrbit(
        0.319, 11256, 9380, 0.0151, 1128.8444155, 92.474, 150.247, 1.075, 164.931, 1.131, 2.262, 317.724, 52.924);

    public sealed class DeimosOrbit() : PrecessingOrbit(
        1.262441, 28154.399999999998, 23460, 0.0002, 285.1618919, 296.23, 290.496, 1.793, 339.6, 26.892, 54.536, 316.7, 53.564);

    public static Vector3D ellipsePosition(double a, double e, double M) => EllipticalPlace.At(a, e, M, 3);

    /// <summary>An ellipse whose pericentre and node go round in some years; angles in degrees.</summary>
    public abstract class PrecessingOrbit : CachingOrbit
    {
        private readonly double _period, _boundingRadius, _axis, _eccentricity, _motion, _anomaly, _pericentre, _inclination, _node, _pericentreRate, _nodeRate;
        private readonly QuaternionD _plane;

        private protected PrecessingOrbit(
            double period, double boundingRadius, double axis, double eccentricity, double degreesPerDay, double anomaly, double pericentre, double inclination,
            double node, double pericentreYears, double nodeYears, double poleRa, double poleDec)
        {
            (_period, _boundingRadius, _axis, _eccentricity, _motion, _anomaly) = (period, boundingRadius, axis, eccentricity, degreesPerDay, anomaly);
            (_pericentre, _inclination, _node, _pericentreRate, _nodeRate) = (pericentre, inclination, node, 360 / pericentreYears, 360 / nodeYears);
            _plane = Tilt(317.681, 52.886 - 90) * Tilt(poleRa, 90 - poleDec);
        }

        public override double getPeriod() => _period;

        public override double getBoundingRadius() => _boundingRadius;

        public override Vector3D computePosition(double jd)
        {
            // The epoch is 10.5 minutes before 1950 January 1.
            var t = jd - 2433282.5 + 0.007291666666666667;
            var years = t / 365.25;
            var node = _node + _nodeRate * years;
            var pericentre = _pericentre + (_pericentreRate - _nodeRate) * years;
            var anomaly = _anomaly + _motion * t - _pericentreRate * years;
            var orbit = Turn(node) * QuaternionD.XRotation(double.DegreesToRadians(_inclination)) * Turn(pericentre);
            return _plane * (orbit * ellipsePosition(_axis, _eccentricity, double.DegreesToRadians(anomaly)));
        }

        private static QuaternionD Turn(double degrees) => QuaternionD.YRotation(double.DegreesToRadians(degrees));

        /// <summary>Tilts about the direction at this longitude.</summary>
        private static QuaternionD Tilt(double longitude, double degrees) =>
            Turn(longitude) * QuaternionD.XRotation(double.DegreesToRadians(degrees)) * Turn(-longitude);
    }
}
