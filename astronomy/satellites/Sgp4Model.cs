namespace Ostrel.Astronomy.Satellites;

/// <summary>The simplified general perturbations for which element sets are made: near the Earth SGP4, from a period of 225 minutes on SDP4.</summary>
/// <remarks>
/// After Hoots and Roehrich, Spacetrack Report No. 3 (1980), with the corrections of Vallado, Crawford, Hujsak and Kelso,
/// Revisiting Spacetrack Report No. 3 (AIAA 2006-6753), in the improved form. Lengths are in equatorial radii, times in minutes, angles in radians.
/// </remarks>
internal sealed class Sgp4Model
{
    private const double DeepSpacePeriod = 225;
    private const double SmallestEccentricity = 1e-6;

    private readonly EarthModel _earth;
    private readonly MeanElements _epoch;
    private readonly double _drag;
    private readonly bool _simpleDrag;
    private readonly DeepSpace? _deepSpace;

    // Secular rates of anomaly, perigee and node, and the node's change with the square of time.
    private readonly double _anomalyRate, _perigeeRate, _nodeRate, _nodeDrag;

    // Drag: decay of the axis (c1, d2 to d4), of the eccentricity (c4, c5), growth of the longitude (t2 to t5).
    private readonly double _c1, _c4, _c5, _d2, _d3, _d4, _t2, _t3, _t4, _t5;
    private readonly double _eta, _perigeeDrag, _anomalyDrag, _etaAtEpoch, _sineOfAnomaly;

    public Sgp4Model(ElementSet elements, EarthModel earth)
    {
        _earth = earth;
        _drag = elements.DragTerm;
        var e = elements.Eccentricity;
        var inclination = double.DegreesToRadians(elements.InclinationDegrees);
        var perigee = double.DegreesToRadians(elements.ArgumentOfPerigeeDegrees);
        var anomaly = double.DegreesToRadians(elements.MeanAnomalyDegrees);
        var (sinI, cosI) = Math.SinCos(inclination);
        var cos2 = cosI * cosI;
        var cos4 = cos2 * cos2;
        var e2 = e * e;
        var beta2 = 1 - e2;
        var beta = Math.Sqrt(beta2);
        var threeCos2 = 3 * cos2 - 1;

        // Published mean motions follow Kozai's definition; the theory wants Brouwer's.
        var published = elements.RevolutionsPerDay * 2 * Math.PI / 1440;
        var shift = 0.75 * earth.J2 * threeCos2 / (beta * beta2);
        var axis = Math.Pow(earth.Ke / published, 2.0 / 3);
        var delta = shift / (axis * axis);
        axis *= 1 - delta * (1.0 / 3 + delta * (1 + delta * 134 / 81));
        var n = published / (1 + shift / (axis * axis));
        axis = Math.Pow(earth.Ke / n, 2.0 / 3);
        MeanMotion = n;
        SemiMajorAxis = axis;
        _epoch = new()
        {
            MeanMotion = n,
            Eccentricity = e,
            Inclination = inclination,
            Node = double.DegreesToRadians(elements.AscendingNodeDegrees),
            Perigee = perigee,
            Anomaly = anomaly,
        };

        // The density profile begins at s and is fitted to 120 km; for low perigees it begins lower.
        var perigeeKm = (axis * (1 - e) - 1) * earth.RadiusKm;
        var startKm = perigeeKm < 98 ? 20 : perigeeKm < 156 ? perigeeKm - 78 : 78;
        var s = 1 + startKm / earth.RadiusKm;
        var density = Math.Pow((120 - startKm) / earth.RadiusKm, 4);
        _simpleDrag = perigeeKm < 220;

        var xi = 1 / (axis - s);
        var eta = axis * e * xi;
        var eta2 = eta * eta;
        var eEta = e * eta;
        var psi2 = Math.Abs(1 - eta2);
        var strength = density * Math.Pow(xi, 4);
        var scaled = strength / Math.Pow(psi2, 3.5);
        var c2 = scaled * n * (axis * (1 + 1.5 * eta2 + eEta * (4 + eta2)) + 0.375 * earth.J2 * xi / psi2 * threeCos2 * (8 + 3 * eta2 * (8 + eta2)));
        _eta = eta;
        _c1 = _drag * c2;
        var c4Flattening = -3 * threeCos2 * (1 - 2 * eEta + eta2 * (1.5 - 0.5 * eEta))
            + 0.75 * (1 - cos2) * (2 * eta2 - eEta * (1 + eta2)) * Math.Cos(2 * perigee);
        _c4 = 2 * n * scaled * axis * beta2 * (eta * (2 + 0.5 * eta2) + e * (0.5 + 2 * eta2) - earth.J2 * xi / (axis * psi2) * c4Flattening);
        _c5 = 2 * scaled * axis * beta2 * (1 + 2.75 * (eta2 + eEta) + eEta * eta2);

        var axisP2 = 1 / (axis * axis * beta2 * beta2);
        var j2 = 1.5 * earth.J2 * axisP2 * n;
        var j22 = 0.5 * j2 * earth.J2 * axisP2;
        var j4 = -0.46875 * earth.J4 * axisP2 * axisP2 * n;
        _anomalyRate = n + 0.5 * j2 * beta * threeCos2 + 0.0625 * j22 * beta * (13 - 78 * cos2 + 137 * cos4);
        _perigeeRate = -0.5 * j2 * (1 - 5 * cos2) + 0.0625 * j22 * (7 - 114 * cos2 + 395 * cos4) + j4 * (3 - 36 * cos2 + 49 * cos4);
        _nodeRate = cosI * (-j2 + 0.5 * j22 * (4 - 19 * cos2) + 2 * j4 * (3 - 7 * cos2));
        _nodeDrag = -3.5 * beta2 * j2 * cosI * _c1;
        _t2 = 1.5 * _c1;

        if (2 * Math.PI / n >= DeepSpacePeriod)
        {
            _deepSpace = new(_epoch, elements.EpochJdUtc, earth.Ke, _anomalyRate, _perigeeRate, _nodeRate);
            _simpleDrag = true;
        }
        if (_simpleDrag)
        {
            return;
        }

        // A nearly circular orbit has no perigee to turn.
        if (e > 1e-4)
        {
            _perigeeDrag = -2 * _drag * strength * xi * earth.J3 / earth.J2 * n * sinI / e * Math.Cos(perigee);
            _anomalyDrag = -2.0 / 3 * strength * _drag / eEta;
        }
        _etaAtEpoch = Cube(1 + eta * Math.Cos(anomaly));
        _sineOfAnomaly = Math.Sin(anomaly);
        var c1Squared = _c1 * _c1;
        _d2 = 4 * axis * xi * c1Squared;
        var d = _d2 * xi * _c1 / 3;
        _d3 = (17 * axis + s) * d;
        _d4 = 0.5 * d * axis * xi * (221 * axis + 31 * s) * _c1;
        _t3 = _d2 + 2 * c1Squared;
        _t4 = 0.25 * (3 * _d3 + _c1 * (12 * _d2 + 10 * c1Squared));
        _t5 = 0.2 * (3 * _d4 + 12 * _c1 * _d3 + 6 * _d2 * _d2 + 15 * c1Squared * (2 * _d2 + c1Squared));
    }

    /// <summary>Radians a minute, by Brouwer's definition.</summary>
    public double MeanMotion { get; }

    public double SemiMajorAxis { get; }

    public PropagationError Propagate(double minutes, out Vector3D positionKm, out Vector3D velocityKmPerSecond)
    {
        positionKm = velocityKmPerSecond = Vector3D.Zero;
        var t = minutes;
        var mean = _epoch;
        mean.Anomaly += _anomalyRate * t;
        mean.Perigee += _perigeeRate * t;
        mean.Node += (_nodeRate + _nodeDrag * t) * t;
        var decay = 1 - _c1 * t;
        var circling = _drag * _c4 * t;
        var advance = _t2 * t * t;
        if (!_simpleDrag)
        {
            var turn = _perigeeDrag * t + _anomalyDrag * (Cube(1 + _eta * Math.Cos(mean.Anomaly)) - _etaAtEpoch);
            mean.Anomaly += turn;
            mean.Perigee -= turn;
            decay -= t * t * (_d2 + t * (_d3 + t * _d4));
            circling += _drag * _c5 * (Math.Sin(mean.Anomaly) - _sineOfAnomaly);
            advance += t * t * t * (_t3 + t * (_t4 + t * _t5));
        }
        _deepSpace?.ApplySecular(t, ref mean);
        if (mean.MeanMotion <= 0)
        {
            return PropagationError.MeanMotionOutOfRange;
        }

        var axis = Math.Pow(_earth.Ke / mean.MeanMotion, 2.0 / 3) * decay * decay;
        mean.MeanMotion = _earth.Ke / Math.Pow(axis, 1.5);
        mean.Eccentricity -= circling;
        if (mean.Eccentricity is >= 1 or < -0.001 || !double.IsFinite(axis))
        {
            return PropagationError.EccentricityOutOfRange;
        }

        mean.Eccentricity = Math.Max(mean.Eccentricity, SmallestEccentricity);
        mean.Anomaly += _epoch.MeanMotion * advance;

        // The periodic terms treat the longitudes as one turn, so they are reduced together.
        var longitude = (mean.Anomaly + mean.Perigee + mean.Node) % (2 * Math.PI);
        mean.Node %= 2 * Math.PI;
        mean.Perigee %= 2 * Math.PI;
        mean.Anomaly = (longitude - mean.Perigee - mean.Node) % (2 * Math.PI);
        if (_deepSpace is not null)
        {
            _deepSpace.ApplyPeriodic(t, ref mean);
            if (mean.Inclination < 0)
            {
                mean.Inclination = -mean.Inclination;
                mean.Node += Math.PI;
                mean.Perigee -= Math.PI;
            }
            if (mean.Eccentricity is < 0 or > 1)
            {
                return PropagationError.EccentricityOutOfRange;
            }
        }
        return Place(mean, axis, out positionKm, out velocityKmPerSecond);
    }

    /// <summary>Adds the long and short periods of the flattened Earth's pull and leaves the elements for a place.</summary>
    private PropagationError Place(in MeanElements mean, double axis, out Vector3D positionKm, out Vector3D velocityKmPerSecond)
    {
        positionKm = velocityKmPerSecond = Vector3D.Zero;
        var (sinI, cosI) = Math.SinCos(mean.Inclination);
        var cos2 = cosI * cosI;
        var e = mean.Eccentricity;

        var scale = 1 / (axis * (1 - e * e));
        var pear = -0.5 * _earth.J3 / _earth.J2 * sinI;
        // The term for the longitude has a pole at an inclination of 180 degrees.
        var tilt = Math.Abs(cosI + 1) > 1.5e-12 ? 1 + cosI : 1.5e-12;
        var (sinPerigee, cosPerigee) = Math.SinCos(mean.Perigee);
        var ex = e * cosPerigee;
        var ey = e * sinPerigee + scale * pear;
        var u = (mean.Anomaly + mean.Perigee + scale * 0.5 * pear * (3 + 5 * cosI) / tilt * ex) % (2 * Math.PI);

        var (sinE, cosE) = SolveKepler(u, ex, ey);
        var eCosE = ex * cosE + ey * sinE;
        var eSinE = ex * sinE - ey * cosE;
        var e2 = ex * ex + ey * ey;
        var p = axis * (1 - e2);
        if (!(p >= 0))
        {
            return PropagationError.EccentricityOutOfRange;
        }

        var r = axis * (1 - eCosE);
        var radial = Math.Sqrt(axis) * eSinE / r;
        var along = Math.Sqrt(p) / r;
        var beta = Math.Sqrt(1 - e2);
        var share = eSinE / (1 + beta);
        var sinU = axis / r * (sinE - ey - ex * share);
        var cosU = axis / r * (cosE - ex + ey * share);
        var sin2U = 2 * sinU * cosU;
        var cos2U = 1 - 2 * sinU * sinU;

        var j2 = 0.5 * _earth.J2 / p;
        var j22 = j2 / p;
        var distance = r * (1 - 1.5 * j22 * beta * (3 * cos2 - 1)) + 0.5 * j2 * (1 - cos2) * cos2U;
        if (distance < 1)
        {
            return PropagationError.SatelliteInsideEarth;
        }

        var latitudeArgument = Math.Atan2(sinU, cosU) - 0.25 * j22 * (7 * cos2 - 1) * sin2U;
        var node = mean.Node + 1.5 * j22 * cosI * sin2U;
        var inclination = mean.Inclination + 1.5 * j22 * cosI * sinI * cos2U;
        radial -= mean.MeanMotion * j2 * (1 - cos2) * sin2U / _earth.Ke;
        along += mean.MeanMotion * j2 * ((1 - cos2) * cos2U + 1.5 * (3 * cos2 - 1)) / _earth.Ke;

        var (sinL, cosL) = Math.SinCos(latitudeArgument);
        var (sinNode, cosNode) = Math.SinCos(node);
        (sinI, cosI) = Math.SinCos(inclination);
        var outward = new Vector3D(cosNode * cosL - sinNode * cosI * sinL, sinNode * cosL + cosNode * cosI * sinL, sinI * sinL);
        var ahead = new Vector3D(-cosNode * sinL - sinNode * cosI * cosL, -sinNode * sinL + cosNode * cosI * cosL, sinI * cosL);
        positionKm = outward * (distance * _earth.RadiusKm);
        velocityKmPerSecond = (outward * radial + ahead * along) * (_earth.RadiusKm * _earth.Ke / 60);
        return PropagationError.None;
    }

    /// <summary>Kepler's equation in the components of the eccentricity; the step is limited because very long orbits overshoot.</summary>
    private static (double Sin, double Cos) SolveKepler(double u, double ex, double ey)
    {
        var anomaly = u;
        var (sin, cos) = Math.SinCos(anomaly);
        for (var pass = 0; pass < 10; pass++)
        {
            (sin, cos) = Math.SinCos(anomaly);
            var step = (u - ey * cos + ex * sin - anomaly) / (1 - ex * cos - ey * sin);
            step = Math.Clamp(step, -0.95, 0.95);
            anomaly += step;
            if (Math.Abs(step) < 1e-12)
            {
                break;
            }
        }
        return (sin, cos);
    }

    private static double Cube(double x) => x * x * x;
}
