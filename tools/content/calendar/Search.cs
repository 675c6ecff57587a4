namespace Ostrel.Content;

/// <summary>Finds moments at which a smooth function of time is zero or least.</summary>
internal static class Search
{
    private const double ToleranceDays = 0.1 / 86400;

    /// <summary>Where an angle in degrees passes zero, near a moment that is good to a few days.</summary>
    /// <param name="perDay">How fast it grows on average.</param>
    public static double Zero(double near, double perDay, Func<double, double> degrees)
    {
        for (var i = 0; i < 50; i++)
        {
            var step = Math.IEEERemainder(degrees(near), 360) / perDay;
            near -= step;
            if (Math.Abs(step) < ToleranceDays)
                break;
        }
        return near;
    }

    /// <summary>Where the function changes its sign; it must do so between the two.</summary>
    public static double Change(double from, double to, Func<double, double> value)
    {
        var isPositive = value(from) > 0;
        while (to - from > ToleranceDays)
        {
            var middle = (from + to) / 2;
            if (value(middle) > 0 == isPositive)
                from = middle;
            else
                to = middle;
        }
        return (from + to) / 2;
    }

    /// <summary>The least value between the two, of a function that falls up to there and rises from there on.</summary>
    public static double Least(double from, double to, Func<double, double> value)
    {
        while (to - from > ToleranceDays)
        {
            var third = (to - from) / 3;
            if (value(from + third) < value(to - third))
                to -= third;
            else
                from += third;
        }
        return (from + to) / 2;
    }

    /// <summary>All valleys that are wider than two steps.</summary>
    public static IEnumerable<double> Valleys(double from, double to, double step, Func<double, double> value)
    {
        var (before, here) = (value(from - step), value(from));
        for (var time = from; time < to; time += step)
        {
            var next = value(time + step);
            if (here <= before && here < next)
                yield return Least(time - step, time + step, value);
            (before, here) = (here, next);
        }
    }
}
