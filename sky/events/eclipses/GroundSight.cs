using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>What maps of events and the hours on their cards have in common: when somebody on the ground sees something.</summary>
/// <remarks>Times count in steps of four minutes, so that nothing that matters falls between two.</remarks>
public static class GroundSight
{
    public const double StepDays = 4 / 1440.0;

    /// <summary>A body is up when its rim is: the air lifts it by half a degree.</summary>
    private static readonly double _horizon = Math.Sin(double.DegreesToRadians(-0.833));

    /// <summary>Sine of a body's altitude, above 0 when it is up.</summary>
    /// <param name="toBody">From the observer, in any length.</param>
    /// <param name="up">Towards the zenith, of length 1.</param>
    public static double Height(Vector3D toBody, Vector3D up) => (Vector3D.Dot(toBody, up) / toBody.Length) - _horizon;

    /// <summary>The greatest value in a span of steps of a function with one summit, or some that are wider than a step.</summary>
    public static (double Value, double Step) Greatest(double from, double to, Func<double, double> value)
    {
        var (best, at) = (double.NegativeInfinity, from);
        for (var step = from; ; step = Math.Min(step + 1, to))
        {
            if (value(step) is var found && found > best)
                (best, at) = (found, step);
            if (step >= to)
                break;
        }
        at = Summit(Math.Max(at - 1, from), Math.Min(at + 1, to), value);
        return value(at) is var summit && summit > best ? (summit, at) : (best, at);
    }

    /// <summary>Where between two steps a function is greatest that rises up to there, and falls from there on.</summary>
    public static double Summit(double from, double to, Func<double, double> value) => MomentSearch.Greatest(from, to, value, 0.01);

    /// <summary>The parts of a span, in Julian dates, in which a function of time is above 0.</summary>
    public static List<DoubleRange> Hours(DoubleRange span, Func<double, double> value)
    {
        var (hours, from, before) = (new List<DoubleRange>(), (double?)null, span.Low);
        if (!(span.Length >= 0))
            return hours;
        if (value(span.Low) > 0)
            from = span.Low;
        while (before < span.High)
        {
            var at = Math.Min(before + StepDays, span.High);
            var isOn = value(at) > 0;
            if (isOn != (from != null))
            {
                // To a twentieth of a second: rows of several lists tell the same minute.
                var step = (at - before) / StepDays;
                var edge = before + (StepDays * (isOn ? Edge(step, 0, Step, 0.0002) : Edge(0, step, Step, 0.0002)));
                if (from is { } begin)
                    hours.Add(DoubleRange.CreateFromBounds(begin, edge));
                from = isOn ? edge : null;
            }
            before = at;
        }
        if (from is { } last)
            hours.Add(DoubleRange.CreateFromBounds(last, span.High));
        return hours;

        double Step(double step) => value(before + (step * StepDays));
    }

    /// <summary>Where between two steps a function changes from above 0 to below it.</summary>
    public static double Edge(double inside, double outside, Func<double, double> value, double accuracy = 0.002) =>
        MomentSearch.Edge(inside, outside, value, accuracy);
}
