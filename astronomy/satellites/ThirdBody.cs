namespace Ostrel.Astronomy.Satellites;

/// <summary>How a perturbing body's orbit lies: cosine and sine of its perigee, its inclination, and the satellite's node counted from its own.</summary>
internal readonly record struct PerturberPlane(double CosG, double SinG, double CosI, double SinI, double CosH, double SinH);

/// <summary>The pull of the Sun or the Moon on a satellite's mean orbit: a steady drift and waves in the body's own period.</summary>
internal sealed class ThirdBody
{
    // Below 3 degrees from the equator the drift of the node is left out: it has no meaning there.
    private const double SmallestInclination = 5.2359877e-2;

    private readonly double _bodyEccentricity, _bodyAnomaly, _bodyMotion;

    // Strength of the pull by element, and the geometry sums that each change takes.
    private readonly double _strength, _byInclination, _byAnomaly, _byPerigee, _eccentricityTerm;
    private readonly (double First, double Middle, double Last) _inclination, _node, _anomaly, _perigee;

    // Factors of the waves: cos 2f, sin 2f, sin f.
    private readonly (double F2, double F3, double F1) _waveE, _waveI, _waveL, _waveG, _waveH;

    /// <param name="satellite">Elements of the satellite at its epoch.</param>
    /// <param name="plane">Where the body's orbit lies.</param>
    /// <param name="pull">Mass and distance of the body in one factor.</param>
    /// <param name="bodyEccentricity">Eccentricity of the body's orbit.</param>
    /// <param name="bodyAnomaly">Its mean anomaly at the epoch.</param>
    /// <param name="bodyMotion">Its mean motion, radians a minute.</param>
    public ThirdBody(in MeanElements satellite, in PerturberPlane plane, double pull, double bodyEccentricity, double bodyAnomaly, double bodyMotion)
    {
        (_bodyEccentricity, _bodyAnomaly, _bodyMotion) = (bodyEccentricity, bodyAnomaly % (2 * Math.PI), bodyMotion);
        var (cosG, sinG, cosI, sinI, cosH, sinH) = plane;
        var (satSinI, satCosI) = Math.SinCos(satellite.Inclination);
        var (sinPerigee, cosPerigee) = Math.SinCos(satellite.Perigee);
        var e = satellite.Eccentricity;
        var e2 = e * e;
        var beta2 = 1 - e2;
        var beta = Math.Sqrt(beta2);

        // The body's directions in the satellite's orbit, first counted from the node, then from the perigee.
        var a1 = cosG * cosH + sinG * cosI * sinH;
        var a3 = -sinG * cosH + cosG * cosI * sinH;
        var a7 = -cosG * sinH + sinG * cosI * cosH;
        var a8 = sinG * sinI;
        var a9 = sinG * sinH + cosG * cosI * cosH;
        var a10 = cosG * sinI;
        var a2 = satCosI * a7 + satSinI * a8;
        var a4 = satCosI * a9 + satSinI * a10;
        var a5 = -satSinI * a7 + satCosI * a8;
        var a6 = -satSinI * a9 + satCosI * a10;
        var x1 = a1 * cosPerigee + a2 * sinPerigee;
        var x2 = a3 * cosPerigee + a4 * sinPerigee;
        var x3 = -a1 * sinPerigee + a2 * cosPerigee;
        var x4 = -a3 * sinPerigee + a4 * cosPerigee;
        var x5 = a5 * sinPerigee;
        var x6 = a6 * sinPerigee;
        var x7 = a5 * cosPerigee;
        var x8 = a6 * cosPerigee;

        _perigee = (12 * x1 * x1 - 3 * x3 * x3, 24 * x1 * x2 - 6 * x3 * x4, 12 * x2 * x2 - 3 * x4 * x4);
        _anomaly = (
            6 * (a1 * a1 + a2 * a2) + (1 + e2) * _perigee.First,
            12 * (a1 * a3 + a2 * a4) + (1 + e2) * _perigee.Middle,
            6 * (a3 * a3 + a4 * a4) + (1 + e2) * _perigee.Last);
        _inclination = (
            -6 * a1 * a5 + e2 * (-24 * x1 * x7 - 6 * x3 * x5),
            -6 * (a1 * a6 + a3 * a5) + e2 * (-24 * (x2 * x7 + x1 * x8) - 6 * (x3 * x6 + x4 * x5)),
            -6 * a3 * a6 + e2 * (-24 * x2 * x8 - 6 * x4 * x6));
        _node = (
            6 * a2 * a5 + e2 * (24 * x1 * x5 - 6 * x3 * x7),
            6 * (a4 * a5 + a2 * a6) + e2 * (24 * (x2 * x5 + x1 * x6) - 6 * (x4 * x7 + x3 * x8)),
            6 * a4 * a6 + e2 * (24 * x2 * x6 - 6 * x4 * x8));

        _byAnomaly = pull / satellite.MeanMotion;
        _byInclination = -0.5 * _byAnomaly / beta;
        _byPerigee = _byAnomaly * beta;
        _strength = -15 * e * _byPerigee;
        _eccentricityTerm = x1 * x3 + x2 * x4;

        _waveE = (2 * _strength * (x2 * x3 + x1 * x4), 2 * _strength * (x2 * x4 - x1 * x3), 0);
        _waveI = Wave(2 * _byInclination, _inclination, 0);
        _waveL = Wave(-2 * _byAnomaly, _anomaly, -2 * _byAnomaly * (-21 - 9 * e2) * bodyEccentricity);
        _waveG = Wave(2 * _byPerigee, _perigee, -18 * _byPerigee * bodyEccentricity);
        _waveH = Wave(-2 * _byInclination, _node, 0);
    }

    /// <summary>Changes a minute that never turn back.</summary>
    public MeanElements SecularRates(in MeanElements satellite)
    {
        var (sinI, cosI) = Math.SinCos(satellite.Inclination);
        var e2 = satellite.Eccentricity * satellite.Eccentricity;
        var node = -_bodyMotion * _byInclination * (_node.First + _node.Last);
        if (satellite.Inclination is < SmallestInclination or > Math.PI - SmallestInclination)
        {
            node = 0;
        }
        else
        {
            node /= sinI;
        }

        return new()
        {
            Eccentricity = _bodyMotion * _strength * _eccentricityTerm,
            Inclination = _bodyMotion * _byInclination * (_inclination.First + _inclination.Last),
            Anomaly = -_bodyMotion * _byAnomaly * (_anomaly.First + _anomaly.Last - 14 - 6 * e2),
            Perigee = _bodyMotion * _byPerigee * (_perigee.First + _perigee.Last - 6) - cosI * node,
            Node = node,
        };
    }

    /// <summary>Adds the waves; the node's is still multiplied by the sine of the inclination.</summary>
    public void AddPeriodic(double minutes, ref MeanElements change)
    {
        var anomaly = _bodyAnomaly + _bodyMotion * minutes;
        var (sin, cos) = Math.SinCos(anomaly + 2 * _bodyEccentricity * Math.Sin(anomaly));
        var f2 = 0.5 * sin * sin - 0.25;
        var f3 = -0.5 * sin * cos;
        change.Eccentricity += _waveE.F2 * f2 + _waveE.F3 * f3;
        change.Inclination += _waveI.F2 * f2 + _waveI.F3 * f3;
        change.Anomaly += _waveL.F2 * f2 + _waveL.F3 * f3 + _waveL.F1 * sin;
        change.Perigee += _waveG.F2 * f2 + _waveG.F3 * f3 + _waveG.F1 * sin;
        change.Node += _waveH.F2 * f2 + _waveH.F3 * f3;
    }

    private static (double, double, double) Wave(double factor, in (double First, double Middle, double Last) sums, double third) =>
        (factor * sums.Middle, factor * (sums.Last - sums.First), third);
}
