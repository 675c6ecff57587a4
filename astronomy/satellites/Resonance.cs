namespace Ostrel.Astronomy.Satellites;

/// <summary>Orbits of one day, and long ellipses of half a day, meet the same bulges of the Earth again and again: their longitude is integrated.</summary>
internal sealed class Resonance
{
    private const double StepMinutes = 720;
    private const double EarthRotation = 4.37526908801129966e-3;

    /// <summary>A pull with its period: amplitude × sin(longitude × l + perigee × g - phase).</summary>
    private readonly record struct Term(double Amplitude, int Longitude, int Perigee, double Phase);

    private readonly Term[] _terms;
    private readonly bool _halfDay;
    private readonly double _siderealTime, _meanMotion, _longitude, _drift, _perigee, _perigeeRate;

    // How far the integration came: the next date goes on from here.
    private double _reachedMinutes, _reachedMotion, _reachedLongitude;

    private Resonance(bool halfDay, Term[] terms, in MeanElements epoch, in MeanElements pull,
        double siderealTime, double anomalyRate, double perigeeRate, double nodeRate)
    {
        _halfDay = halfDay;
        _terms = terms;
        _siderealTime = siderealTime;
        _meanMotion = epoch.MeanMotion;
        _perigee = epoch.Perigee;
        _perigeeRate = perigeeRate;
        if (halfDay)
        {
            _longitude = epoch.Anomaly + 2 * (epoch.Node - siderealTime);
            _drift = anomalyRate + pull.Anomaly + 2 * (nodeRate + pull.Node - EarthRotation) - epoch.MeanMotion;
        }
        else
        {
            _longitude = epoch.Anomaly + epoch.Node + epoch.Perigee - siderealTime;
            _drift = anomalyRate + perigeeRate + nodeRate - EarthRotation + pull.Anomaly + pull.Perigee + pull.Node - epoch.MeanMotion;
        }
        _longitude %= 2 * Math.PI;
        Restart();
    }

    /// <summary>The resonance of an orbit, or null when it has none.</summary>
    public static Resonance? Create(in MeanElements epoch, in MeanElements pull,
        double siderealTime, double ke, double anomalyRate, double perigeeRate, double nodeRate)
    {
        var n = epoch.MeanMotion;
        var oneDay = n is > 0.0034906585 and < 0.0052359877;
        var halfDay = n is >= 8.26e-3 and <= 9.24e-3 && epoch.Eccentricity >= 0.5;
        if (!oneDay && !halfDay)
        {
            return null;
        }

        var inverseAxis = Math.Pow(n / ke, 2.0 / 3);
        var terms = halfDay ? HalfDayTerms(epoch, inverseAxis) : OneDayTerms(epoch, inverseAxis);
        return new(halfDay, terms, epoch, pull, siderealTime, anomalyRate, perigeeRate, nodeRate);
    }

    /// <summary>Replaces the mean motion and the anomaly by the integrated ones.</summary>
    public void Apply(double minutes, ref MeanElements mean)
    {
        // Steps always begin at the epoch, so the answer doesn't depend on what was asked before.
        if (minutes * _reachedMinutes <= 0 || Math.Abs(minutes) < Math.Abs(_reachedMinutes))
        {
            Restart();
        }

        var step = minutes > 0 ? StepMinutes : -StepMinutes;
        var (acceleration, speed, jerk) = Forces();
        while (Math.Abs(minutes - _reachedMinutes) >= StepMinutes)
        {
            _reachedLongitude += step * (speed + 0.5 * step * acceleration);
            _reachedMotion += step * (acceleration + 0.5 * step * jerk);
            _reachedMinutes += step;
            (acceleration, speed, jerk) = Forces();
        }
        var rest = minutes - _reachedMinutes;
        mean.MeanMotion = _reachedMotion + rest * (acceleration + 0.5 * rest * jerk);
        var longitude = _reachedLongitude + rest * (speed + 0.5 * rest * acceleration);
        var rotation = (_siderealTime + minutes * EarthRotation) % (2 * Math.PI);
        mean.Anomaly = _halfDay ? longitude - 2 * (mean.Node - rotation) : longitude - mean.Node - mean.Perigee + rotation;
    }

    private void Restart() => (_reachedMinutes, _reachedMotion, _reachedLongitude) = (0, _meanMotion, _longitude);

    private (double Acceleration, double Speed, double Jerk) Forces()
    {
        var perigee = _perigee + _perigeeRate * _reachedMinutes;
        double acceleration = 0, slope = 0;
        foreach (var term in _terms)
        {
            var (sin, cos) = Math.SinCos(term.Longitude * _reachedLongitude + term.Perigee * perigee - term.Phase);
            acceleration += term.Amplitude * sin;
            slope += term.Amplitude * term.Longitude * cos;
        }
        var speed = _reachedMotion + _drift;
        return (acceleration, speed, slope * speed);
    }

    private static Term[] OneDayTerms(in MeanElements epoch, double inverseAxis)
    {
        var e2 = epoch.Eccentricity * epoch.Eccentricity;
        var (sinI, cosI) = Math.SinCos(epoch.Inclination);
        var up = 1 + cosI;
        var g200 = 1 + e2 * (-2.5 + 0.8125 * e2);
        var g300 = 1 + e2 * (-6 + 6.60937 * e2);
        var g310 = 1 + 2 * e2;
        var f220 = 0.75 * up * up;
        var f311 = 0.9375 * sinI * sinI * (1 + 3 * cosI) - 0.75 * up;
        var f330 = 1.875 * up * up * up;
        var pull = 3 * epoch.MeanMotion * epoch.MeanMotion * inverseAxis * inverseAxis;
        return
        [
            new(pull * inverseAxis * f311 * g310 * 2.1460748e-6, 1, 0, 0.13130908),
            new(2 * pull * f220 * g200 * 1.7891679e-6, 2, 0, 2 * 2.8843198),
            new(3 * pull * inverseAxis * f330 * g300 * 2.2123015e-7, 3, 0, 3 * 0.37448087),
        ];
    }

    private static Term[] HalfDayTerms(in MeanElements epoch, double inverseAxis)
    {
        var e = epoch.Eccentricity;
        // Hansen's functions of the eccentricity, each fitted by a cubic on either side of a limit.
        double Cubic(double c0, double c1, double c2, double c3) => c0 + e * (c1 + e * (c2 + e * c3));
        var low = e <= 0.65;
        var g201 = -0.306 - (e - 0.64) * 0.440;
        var g211 = low ? Cubic(3.616, -13.2470, 16.2900, 0) : Cubic(-72.099, 331.819, -508.738, 266.724);
        var g310 = low ? Cubic(-19.302, 117.3900, -228.4190, 156.5910) : Cubic(-346.844, 1582.851, -2415.925, 1246.113);
        var g322 = low ? Cubic(-18.9068, 109.7927, -214.6334, 146.5816) : Cubic(-342.585, 1554.908, -2366.899, 1215.972);
        var g410 = low ? Cubic(-41.122, 242.6940, -471.0940, 313.9530) : Cubic(-1052.797, 4758.686, -7193.992, 3651.957);
        var g422 = low ? Cubic(-146.407, 841.8800, -1629.014, 1083.4350) : Cubic(-3581.690, 16178.110, -24462.770, 12422.520);
        var g520 = low ? Cubic(-532.114, 3017.977, -5740.032, 3708.2760)
            : e > 0.715 ? Cubic(-5149.66, 29936.92, -54087.36, 31324.56) : Cubic(1464.74, -4664.75, 3763.64, 0);
        var below = e < 0.7;
        var g533 = below ? Cubic(-919.22770, 4988.6100, -9064.7700, 5542.21) : Cubic(-37995.780, 161616.52, -229838.20, 109377.94);
        var g521 = below ? Cubic(-822.71072, 4568.6173, -8491.4146, 5337.524) : Cubic(-51752.104, 218913.95, -309468.16, 146349.42);
        var g532 = below ? Cubic(-853.66600, 4690.2500, -8624.7700, 5341.4) : Cubic(-40023.880, 170470.89, -242699.48, 115605.82);

        var (sinI, cosI) = Math.SinCos(epoch.Inclination);
        var cos2 = cosI * cosI;
        var sin2 = sinI * sinI;
        var f220 = 0.75 * (1 + 2 * cosI + cos2);
        var f221 = 1.5 * sin2;
        var f321 = 1.875 * sinI * (1 - 2 * cosI - 3 * cos2);
        var f322 = -1.875 * sinI * (1 + 2 * cosI - 3 * cos2);
        var f441 = 35 * sin2 * f220;
        var f442 = 39.3750 * sin2 * sin2;
        var f522 = 9.84375 * sinI * (sin2 * (1 - 2 * cosI - 5 * cos2) + 0.33333333 * (-2 + 4 * cosI + 6 * cos2));
        var f523 = sinI * (4.92187512 * sin2 * (-2 - 4 * cosI + 10 * cos2) + 6.56250012 * (1 + 2 * cosI - 3 * cos2));
        var f542 = 29.53125 * sinI * (2 - 8 * cosI + cos2 * (-12 + 8 * cosI + 10 * cos2));
        var f543 = 29.53125 * sinI * (-2 - 8 * cosI + cos2 * (12 + 8 * cosI - 10 * cos2));

        // Each degree of the field weakens with one more power of the distance.
        var degree2 = 3 * epoch.MeanMotion * epoch.MeanMotion * inverseAxis * inverseAxis;
        var degree3 = degree2 * inverseAxis;
        var degree4 = degree3 * inverseAxis;
        var degree5 = degree4 * inverseAxis;
        const double G22 = 5.7686396, G32 = 0.95240898, G44 = 1.8014998, G52 = 1.0508330, G54 = 4.4108898;
        return
        [
            new(degree2 * 1.7891679e-6 * f220 * g201, 1, 2, G22),
            new(degree2 * 1.7891679e-6 * f221 * g211, 1, 0, G22),
            new(degree3 * 3.7393792e-7 * f321 * g310, 1, 1, G32),
            new(degree3 * 3.7393792e-7 * f322 * g322, 1, -1, G32),
            new(2 * degree4 * 7.3636953e-9 * f441 * g410, 2, 2, G44),
            new(2 * degree4 * 7.3636953e-9 * f442 * g422, 2, 0, G44),
            new(degree5 * 1.1428639e-7 * f522 * g520, 1, 1, G52),
            new(degree5 * 1.1428639e-7 * f523 * g532, 1, -1, G52),
            new(2 * degree5 * 2.1765803e-9 * f542 * g521, 2, 1, G54),
            new(2 * degree5 * 2.1765803e-9 * f543 * g533, 2, -1, G54),
        ];
    }
}
