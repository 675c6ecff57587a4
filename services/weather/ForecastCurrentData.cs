/*
 * Holds the weather of one moment and carries it between the dictionary form of the server's
 * answer and typed values. FromDictionary and ToDictionary use the same keys and must change
 * together; both also scale cloud cover, so 40 in the dictionary is 0.4 here. In converts the
 * values that depend on units and returns a copy.
 */
using System.Globalization;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>The weather of one moment, UTC. What the server didn't say is null.</summary>
public sealed record ForecastCurrentData(DateTime DateTime)
{
    /// <summary>
    /// In the units of the forecast that holds this record; the record itself doesn't know them.
    /// </summary>
    public double? Temperature { get; init; }
    public double? TemperatureFeelsLike { get; init; }
    /// <summary>
    /// Taken only when the dictionary holds text; a value of another type counts as missing.
    /// </summary>
    public string? Icon { get; init; }
    public double? WindSpeed { get; init; }
    public string? WindDirection { get; init; }
    public double? WindDirectionDegree { get; init; }
    public double? Humidity { get; init; }
    public double? Visibility { get; init; }

    /// <summary>0 to 1.</summary>
    public double? CloudCover { get; init; }

    /// <summary>Null without a date.</summary>
    public static ForecastCurrentData? FromDictionary(IReadOnlyDictionary<string, object?>? map) => Date(map) is not { } date ? null : new(date)
    {
        Temperature = JsonHelper.GetDouble(map, "temp"),
        TemperatureFeelsLike = JsonHelper.GetDouble(map, "tempFeelsLike"),
        Icon = map!.GetValueOrDefault("weatherIconId") as string,
        WindSpeed = JsonHelper.GetDouble(map, "windSpeed"),
        WindDirection = map!.GetValueOrDefault("windDirection") as string,
        WindDirectionDegree = JsonHelper.GetDouble(map, "windDirectionDegree"),
        Humidity = JsonHelper.GetDouble(map, "humidity"),
        Visibility = JsonHelper.GetDouble(map, "visibility"),
        CloudCover = JsonHelper.GetDouble(map, "cloudCover") / 100,
    };

    /// <summary>
    /// The "u" format writes a Z without converting, so DateTime must already be UTC. It drops
    /// fractions of a second.
    /// </summary>
    public Dictionary<string, object?> ToDictionary() => new()
    {
        ["dateTime"] = DateTime.ToString("u", CultureInfo.InvariantCulture),
        ["temp"] = Temperature,
        ["tempFeelsLike"] = TemperatureFeelsLike,
        ["weatherIconId"] = Icon,
        ["windSpeed"] = WindSpeed,
        ["windDirection"] = WindDirection,
        ["windDirectionDegree"] = WindDirectionDegree,
        ["humidity"] = Humidity,
        ["visibility"] = Visibility,
        ["cloudCover"] = CloudCover * 100,
    };

    /// <summary>
    /// The caller has to name the units the values are in now; a wrong one converts silently to
    /// wrong numbers. Null stays null, and what isn't listed is copied as it is.
    /// </summary>
    public ForecastCurrentData In(ForecastUnits from, ForecastUnits to) => this with
    {
        Temperature = Temperature is { } degrees ? ForecastUtils.Temperature(degrees, from, to) : null,
        TemperatureFeelsLike = TemperatureFeelsLike is { } felt ? ForecastUtils.Temperature(felt, from, to) : null,
        WindSpeed = WindSpeed is { } speed ? ForecastUtils.Speed(speed, from, to) : null,
        Visibility = Visibility is { } sight ? ForecastUtils.Distance(sight, from, to) : null,
    };

    /// <summary>
    /// A text without a zone is taken as UTC and one with an offset is converted: 12:00 at +02:00
    /// becomes 10:00. A result other than null also proves that the map isn't null, which
    /// FromDictionary relies on.
    /// </summary>
    internal static DateTime? Date(IReadOnlyDictionary<string, object?>? map) => map?.GetValueOrDefault("dateTime") is string text
        && DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var date) ? date : null;
}
