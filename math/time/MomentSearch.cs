using static Ostrel.AstroConstants;

namespace Ostrel;

/// <summary>Finds moments at which a smooth function of time is zero, greatest or least.</summary>
/// <remarks>Times are in days, unless the accuracy is told in other steps.</remarks>
public static class MomentSearch
{
    private const double TenthOfSecond = 0.1 / SecondsPerDay;

    /// <summary>Where an angle in degrees passes zero, near a moment that is good to a few days.</summary>
    /// <param name="perDay">How fast it grows on average.</param>
    public static double Zero(double near, double perDay, Func<double, double> degrees)
    {
        for (var i = 0; i < 50; i++)
        {
            var step = Math.IEEERemainder(degrees(near), 360) / perDay;
            near -= step;
            if (Math.Abs(step) < TenthOfSecond)
                break;
        }
        return near;
    }

    /// <summary>Where the function changes its sign; it must do so between the two.</summary>
    public static double Change(double from, double to, Func<double, double> value)
    {
        var (before, after) = Between(from, to, value, value(from) > 0, TenthOfSecond);
        return (before + after) / 2;
    }

    /// <summary>The last moment before a function changes from above 0 to below it, or the end when it never does.</summary>
    public static double Edge(double inside, double outside, Func<double, double> value, double accuracy) =>
        value(outside) > 0 ? outside : Between(inside, outside, value, true, accuracy).Before;

    /// <summary>The greatest value between the two, of a function that rises up to there and falls from there on.</summary>
    public static double Greatest(double from, double to, Func<double, double> value, double accuracy = TenthOfSecond)
    {
        while (to - from > accuracy)
        {
            var third = (to - from) / 3;
            if (value(from + third) < value(to - third))
                from += third;
            else
                to -= third;
        }
        return (from + to) / 2;
    }

    /// <summary>The same for one that falls first.</summary>
    public static double Least(double from, double to, Func<double, double> value) => Greatest(from, to, time => -value(time));

    /// <summary>All valleys from one moment on and before another, as long as each is wider than two steps.</summary>
    public static IEnumerable<double> Valleys(double from, double to, double step, Func<double, double> value)
    {
        var (before, here) = (value(from - step), value(from));

        // The ground of a valley in the last step lies between its neighbours beyond the end.
        for (var time = from; time < to + step; time += step)
        {
            var next = value(time + step);
            if (here <= before && here < next && Least(time - step, time + step, value) is var found && found >= from && found < to)
                yield return found;
            (before, here) = (here, next);
        }
    }

    /// <summary>Two moments, as near as was asked for, between which a function changes its sign. The second may be the earlier one.</summary>
    /// <param name="isPositive">Before the change.</param>
    private static (double Before, double After) Between(double before, double after, Func<double, double> value, bool isPositive, double accuracy)
    {
        while (Math.Abs(after - before) > accuracy)
        {
            var middle = (before + after) / 2;
            if (value(middle) > 0 == isPositive)
                before = middle;
            else
                after = middle;
        }
        return (before, after);
    }
}
