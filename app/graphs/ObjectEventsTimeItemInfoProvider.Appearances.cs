using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

// Passes from the peaks and valleys of the altitude: a few hundred looks for a day, where a search for each rise would need thousands.
public sealed partial class ObjectEventsTimeItemInfoProvider
{
    private const double Step = 0.02;

    /// <summary>Degrees, by which a star rises and sinks at least where it does so at all.</summary>
    private const double LeastWay = 0.001;

    /// <summary>A figure has one highest moment in a turn of the sky, though its bright stars pass the meridian one after the other.</summary>
    private const double MostOfTurn = 0.9;

    /// <summary>The next peak or valley after a date, on the way to another; null when there is none.</summary>
    public static (double Jd, bool IsMax)? CalcNextLocalMinMax(Func<double, double> altitude, double fromJd, double toJd)
    {
        var (way, length) = (Math.Sign(toJd - fromJd), Math.Abs(toJd - fromJd));
        int Trend(double offset) => Math.Sign(altitude(fromJd + (way * (offset + Second))) - altitude(fromJd + (way * offset)));
        var before = Trend(0);
        for (var offset = Step; offset < length + Step; offset += Step)
        {
            var here = Trend(offset);
            if (here == before)
                continue;
            var (low, high) = (offset - Step, offset);
            var middle = (low + high) / 2;
            for (; high - low > Second; middle = (low + high) / 2)
                (low, high) = Trend(middle) == here ? (low, middle) : (middle, high);
            return (fromJd + (way * Math.Min(middle, length)), here == -1 || before == 1);
        }
        return null;
    }

    /// <summary>0 is what lies outside the span.</summary>
    public List<Appearance> CalcAppearances(double fromJd, double toJd)
    {
        var found = new List<Appearance>();
        if (skyObject == null || navigator == null)
            return found;
        double Altitude(double jd) => skyObject.GetCorrectedAltitude(jd, navigator);

        // Seen from a pole the stars circle at one height: its last digits would make dozens of highest moments.
        var start = Altitude(fromJd);
        if (Math.Abs(Altitude(fromJd + 0.25) - start) < LeastWay && Math.Abs(Altitude(fromJd + 0.5) - start) < LeastWay)
            return found;
        (double Jd, bool IsMax)? previous = null;
        while (toJd > fromJd)
        {
            var extremum = CalcNextLocalMinMax(Altitude, fromJd, toJd);
            var to = extremum?.Jd ?? toJd;
            var end = Altitude(to);
            var crossing = (start <= 0 && end > 0) || (end < 0 && start >= 0)
                ? SkyObjectCalculator.NextCrossZeroTime(skyObject, navigator, fromJd, to, false)
                : 0;
            if (crossing > 0 && previous is { IsMax: true } peak && found is [.., var last] && last.Max == peak.Jd)
                found[^1] = new(last.Rise, crossing, last.Max);

            if (extremum is { IsMax: true } highest)
            {
                if (end > 0 && crossing == 0 && skyObject is Constellation && found is [.., { Max: > 0 } pass] && highest.Jd - pass.Max < MostOfTurn)
                {
                    extremum = (Altitude(pass.Max) > end ? pass.Max : highest.Jd, true);
                    found[^1] = new(pass.Rise, 0, extremum.Value.Jd);
                }
                else if (end > 0)
                    found.Add(new(crossing, 0, highest.Jd));
            }
            else if (crossing > 0 && previous is not { IsMax: true })
                found.Add(end >= start ? new(crossing, 0, 0) : new(0, crossing, 0));

            if (extremum == null)
                break;
            (previous, fromJd, start) = (extremum, to + Second, end);
        }
        return found;
    }
}
