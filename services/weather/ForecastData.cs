/*
 * Turns the server's answer into a forecast for one place, and back into the same nested form. The
 * FromDictionary overload for stored data only looks up the units and passes the same map to the
 * other one, so ToDictionary must keep the layout of an answer. Units says what the numbers in
 * Currently and Daily mean, so In changes all three together.
 */
namespace Ostrel.Sky.SkyCalculator;

/// <summary>The forecast of one place, and the light pollution there.</summary>
public sealed record ForecastData(double Latitude, double Longitude, ForecastUnits Units)
{
    public string? Timezone { get; init; }
    public double? Offset { get; init; }

    /// <summary>0 to 1.</summary>
    public double? LightPollution { get; init; }
    /// <summary>
    /// Also null when the current conditions came without a readable date.
    /// </summary>
    public ForecastCurrentData? Currently { get; init; }
    /// <summary>
    /// Days that couldn't be read are left out, so an index here may differ from that in the
    /// answer. Null means there was no list, not an empty one.
    /// </summary>
    public IReadOnlyList<ForecastDayData>? Daily { get; init; }

    /// <summary>Of an answer of the server. Null without a place.</summary>
    public static ForecastData? FromDictionary(IReadOnlyDictionary<string, object?>? answer, ForecastUnits units)
    {
        // Kept in a variable of its own because the light pollution stands beside the weather
        // forecast, not inside it.
        var data = Map(answer, "data");
        var forecast = Map(data, "weatherForecast");
        // Only a missing coordinate is refused; 0 is a place like any other. The uses of forecast!
        // below rely on this check.
        if (JsonHelper.GetDouble(forecast, "latitude") is not { } latitude || JsonHelper.GetDouble(forecast, "longitude") is not { } longitude)
            return null;
        // The units are only noted here and nothing is converted, so they must be those the
        // numbers came in.
        return new(latitude, longitude, units)
        {
            Timezone = forecast!.GetValueOrDefault("timezone") as string,
            Offset = JsonHelper.GetDouble(forecast, "offset"),
            LightPollution = JsonHelper.GetDouble(data, "lightPollution"),
            Currently = ForecastCurrentData.FromDictionary(Map(forecast, "currentConditions")),
            Daily = (forecast!.GetValueOrDefault("dailyForecast") as IEnumerable<object?>)?
                .Select(static it => ForecastDayData.FromDictionary(it as IReadOnlyDictionary<string, object?>)).OfType<ForecastDayData>().ToList(),
        };
    }

    /// <summary>What <see cref="ToDictionary"/> wrote. Null without a place or known units.</summary>
    public static ForecastData? FromDictionary(IReadOnlyDictionary<string, object?>? stored) =>
        ForecastUtils.NameToUnits(stored?.GetValueOrDefault("units") as string) is { } units ? FromDictionary(stored, units) : null;

    /// <summary>The form of an answer, with its units beside it.</summary>
    public Dictionary<string, object?> ToDictionary() => new()
    {
        ["units"] = ForecastUtils.UnitsToName(Units),
        ["data"] = new Dictionary<string, object?>
        {
            ["weatherForecast"] = new Dictionary<string, object?>
            {
                ["latitude"] = Latitude,
                ["longitude"] = Longitude,
                ["timezone"] = Timezone,
                ["offset"] = Offset,
                ["currentConditions"] = Currently?.ToDictionary(),
                ["dailyForecast"] = Daily?.Select(static object? (day) => day.ToDictionary()).ToList(),
            },
            ["lightPollution"] = LightPollution,
        },
    };

    /// <summary>
    /// On the right-hand sides Units is still the old value, since they read from this and not from
    /// the copy. Equal units return the same instance.
    /// </summary>
    public ForecastData In(ForecastUnits units) => units == Units ? this : this with
    {
        Units = units,
        Currently = Currently?.In(Units, units),
        Daily = Daily?.Select(day => day.In(Units, units)).ToList(),
    };

    /// <summary>
    /// A missing key, a null map and a value of another type all give null, so calls can be chained
    /// without checks between them.
    /// </summary>
    private static IReadOnlyDictionary<string, object?>? Map(IReadOnlyDictionary<string, object?>? map, string key) =>
        map?.GetValueOrDefault(key) as IReadOnlyDictionary<string, object?>;
}
