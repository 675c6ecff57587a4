/*
 * Carries one day between its dictionary form and the units a caller wants. FromDictionary and
 * ToDictionary share the keys of the temperatures and the hours, so a key must change in both. The
 * record doesn't hold its units: whoever calls In has to know them.
 */
using System.Globalization;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>One day with its hours.</summary>
public sealed record ForecastDayData(DateTime DateTime)
{
    public double? TemperatureMin { get; init; }
    public double? TemperatureMax { get; init; }
    public double? TemperatureAvg { get; init; }
    /// <summary>
    /// Null when the map has no list under its key; a list without a readable hour gives an empty
    /// one.
    /// </summary>
    public IReadOnlyList<ForecastCurrentData>? Hourly { get; init; }

    /// <summary>Null without a date. Hours that can't be read are left out.</summary>
    public static ForecastDayData? FromDictionary(IReadOnlyDictionary<string, object?>? map) =>
        ForecastCurrentData.Date(map) is not { } date ? null : new(date)
        {
            TemperatureMin = JsonHelper.GetDouble(map, "minTemp"),
            TemperatureMax = JsonHelper.GetDouble(map, "maxTemp"),
            TemperatureAvg = JsonHelper.GetDouble(map, "avgTemp"),
            Hourly = (map!.GetValueOrDefault("hourlyForecast") as IEnumerable<object?>)?
                .Select(static it => ForecastCurrentData.FromDictionary(it as IReadOnlyDictionary<string, object?>)).OfType<ForecastCurrentData>().ToList(),
        };

    public Dictionary<string, object?> ToDictionary() => new()
    {
        ["dateTime"] = DateTime.ToString("u", CultureInfo.InvariantCulture),
        ["minTemp"] = TemperatureMin,
        ["maxTemp"] = TemperatureMax,
        ["avgTemp"] = TemperatureAvg,
        ["hourlyForecast"] = Hourly?.Select(static object? (hour) => hour.ToDictionary()).ToList(),
    };

    /// <summary>
    /// Gives a copy and leaves this day as it was; a missing temperature stays missing. From US to
    /// SI, 68 becomes (68 - 32) * 5 / 9 = 20, while from SI to CA it stays 68.
    /// </summary>
    public ForecastDayData In(ForecastUnits from, ForecastUnits to) => this with
    {
        TemperatureMin = TemperatureMin is { } min ? ForecastUtils.Temperature(min, from, to) : null,
        TemperatureMax = TemperatureMax is { } max ? ForecastUtils.Temperature(max, from, to) : null,
        TemperatureAvg = TemperatureAvg is { } average ? ForecastUtils.Temperature(average, from, to) : null,
        Hourly = Hourly?.Select(hour => hour.In(from, to)).ToList(),
    };
}
