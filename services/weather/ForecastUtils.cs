namespace Ostrel.Sky.SkyCalculator;

/// <summary>Takes a day or its hours out of a forecast, and changes units.</summary>
public static class ForecastUtils
{
    private const double KmPerMile = 1.60934;
    private const int HoursOfADay = 26;
    private static readonly TimeSpan _slack = TimeSpan.FromMinutes(1);

    /// <summary>As stored forecasts name them: "us", "si" and so on.</summary>
    public static string UnitsToName(ForecastUnits units) => units.ToString().ToLowerInvariant();

    /// <summary>Null for any other name.</summary>
    public static ForecastUnits? NameToUnits(string? name)
    {
        foreach (var units in Enum.GetValues<ForecastUnits>())
            if (UnitsToName(units) == name)
                return units;
        return null;
    }

    public static double Temperature(double value, ForecastUnits from, ForecastUnits to) => (from == ForecastUnits.US, to == ForecastUnits.US) switch
    {
        (true, false) => (value - 32) * 5 / 9,
        (false, true) => (value * 9 / 5) + 32,
        _ => value,
    };

    public static double Distance(double value, ForecastUnits from, ForecastUnits to) => (from == ForecastUnits.US, to == ForecastUnits.US) switch
    {
        (true, false) => value * KmPerMile,
        (false, true) => value / KmPerMile,
        _ => value,
    };

    public static double Speed(double value, ForecastUnits from, ForecastUnits to) =>
        MetresPerSecond(from) is { } one && MetresPerSecond(to) is { } other ? value * one / other : value;

    /// <summary>A copy of the nearest day, less than a day away; null without one.</summary>
    public static ForecastDayData? GetDailyForecast(ForecastData? forecastData, DateTime dayDate, ForecastUnits units)
    {
        var nearest = forecastData?.Daily?.MinBy(day => (day.DateTime - dayDate).Duration());
        return nearest != null && (nearest.DateTime - dayDate).Duration() < TimeSpan.FromDays(1) ? nearest.In(forecastData!.Units, units) : null;
    }

    /// <summary>Copies of the hours from a local midnight to the next; null without any.</summary>
    public static List<ForecastCurrentData>? GetHourlyForecast(ForecastData? forecastData, DateTime dayDate, ForecastUnits units)
    {
        var hours = (forecastData?.Daily ?? []).SelectMany(static day => day.Hourly ?? [])
            .Where(hour => hour.DateTime >= dayDate - _slack && hour.DateTime <= dayDate.AddDays(1) + _slack)
            .Take(HoursOfADay).Select(hour => hour.In(forecastData!.Units, units)).ToList();
        return hours.Count > 0 ? hours : null;
    }

    private static double? MetresPerSecond(ForecastUnits units) => units switch
    {
        ForecastUnits.US or ForecastUnits.UK => KmPerMile / 3.6,
        ForecastUnits.CA => 1 / 3.6,
        ForecastUnits.SI => 1,
        _ => null,
    };
}
