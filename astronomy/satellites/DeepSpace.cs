namespace Ostrel.Astronomy.Satellites;

/// <summary>What matters only far out: the pull of the Sun and the Moon, and the resonance with the Earth's uneven shape.</summary>
internal sealed class DeepSpace
{
    private const double LyddaneInclination = 0.2;

    private readonly ThirdBody _sun, _moon;
    private readonly Resonance? _resonance;

    // Secular changes a minute.
    private readonly MeanElements _rates;

    public DeepSpace(in MeanElements epoch, double epochJdUtc, double ke, double anomalyRate, double perigeeRate, double nodeRate)
    {
        // The theory counts from noon of 31 December 1899.
        var days = epochJdUtc - 2415020;
        var (sinNode, cosNode) = Math.SinCos(epoch.Node);
        var sunPlane = new PerturberPlane(0.1945905, -0.98088458, 0.91744867, 0.39785416, cosNode, sinNode);
        _sun = new(epoch, sunPlane, 2.9864797e-6, 0.01675, 6.2565837 + 0.017201977 * days, 1.19459e-5);

        // The Moon's orbit is inclined to the ecliptic, whose pole its node circles in 18.6 years.
        var moonNode = (4.5236020 - 9.2422029e-4 * days) % (2 * Math.PI);
        var (sinMoonNode, cosMoonNode) = Math.SinCos(moonNode);
        var cosI = 0.91375164 - 0.03568096 * cosMoonNode;
        var sinI = Math.Sqrt(1 - cosI * cosI);
        var sinH = 0.089683511 * sinMoonNode / sinI;
        var cosH = Math.Sqrt(1 - sinH * sinH);
        var longitude = 5.8351514 + 0.0019443680 * days;
        var perigee = longitude - moonNode + Math.Atan2(0.39785416 * sinMoonNode / sinI, cosH * cosMoonNode + 0.91744867 * sinH * sinMoonNode);
        var moonPlane = new PerturberPlane(Math.Cos(perigee), Math.Sin(perigee), cosI, sinI, cosH * cosNode + sinH * sinNode, sinNode * cosH - cosNode * sinH);
        _moon = new(epoch, moonPlane, 4.7968065e-7, 0.05490, 4.7199672 + 0.22997150 * days - longitude, 1.5835218e-4);

        _rates = _sun.SecularRates(epoch);
        var moonRates = _moon.SecularRates(epoch);
        _rates.Eccentricity += moonRates.Eccentricity;
        _rates.Inclination += moonRates.Inclination;
        _rates.Anomaly += moonRates.Anomaly;
        _rates.Perigee += moonRates.Perigee;
        _rates.Node += moonRates.Node;
        _resonance = Resonance.Create(epoch, _rates, SiderealTime.Greenwich(epochJdUtc), ke, anomalyRate, perigeeRate, nodeRate);
    }

    public void ApplySecular(double minutes, ref MeanElements mean)
    {
        mean.Eccentricity += _rates.Eccentricity * minutes;
        mean.Inclination += _rates.Inclination * minutes;
        mean.Perigee += _rates.Perigee * minutes;
        mean.Node += _rates.Node * minutes;
        mean.Anomaly += _rates.Anomaly * minutes;
        _resonance?.Apply(minutes, ref mean);
    }

    public void ApplyPeriodic(double minutes, ref MeanElements mean)
    {
        // Changes of eccentricity, inclination, longitude in the orbit, perigee and node; the last two still as the theory sums them.
        var change = default(MeanElements);
        _sun.AddPeriodic(minutes, ref change);
        _moon.AddPeriodic(minutes, ref change);

        mean.Eccentricity += change.Eccentricity;
        mean.Inclination += change.Inclination;
        var (sinI, cosI) = Math.SinCos(mean.Inclination);
        if (mean.Inclination >= LyddaneInclination)
        {
            var node = change.Node / sinI;
            mean.Perigee += change.Perigee - cosI * node;
            mean.Node += node;
            mean.Anomaly += change.Anomaly;
            return;
        }

        // Near the equator the node is hardly defined: Lyddane's form turns the pole instead.
        var (sinNode, cosNode) = Math.SinCos(mean.Node);
        var poleX = sinI * sinNode + change.Node * cosNode + change.Inclination * cosI * sinNode;
        var poleY = sinI * cosNode - change.Node * sinNode + change.Inclination * cosI * cosNode;
        mean.Node %= 2 * Math.PI;
        var longitude = mean.Anomaly + mean.Perigee + cosI * mean.Node + change.Anomaly + change.Perigee - change.Inclination * mean.Node * sinI;
        var before = mean.Node;
        mean.Node = Math.Atan2(poleX, poleY);
        // The new node must lie in the same turn as the old one, since it enters the sum by a factor.
        if (Math.Abs(before - mean.Node) > Math.PI)
        {
            mean.Node += mean.Node < before ? 2 * Math.PI : -2 * Math.PI;
        }

        mean.Anomaly += change.Anomaly;
        mean.Perigee = longitude - mean.Anomaly - cosI * mean.Node;
    }
}
