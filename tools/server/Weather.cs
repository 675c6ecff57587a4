using System.Text.Json.Nodes;

namespace Ostrel.Server;

/// <summary>A forecast of five days in which every hour is the same, for any place that is asked for.</summary>
public static class Weather
{
    public const string Question = "GetWeatherForecastAndLightPollution";

    /// <param name="server">Answers with it.</param>
    /// <param name="firstDay">UTC.</param>
    /// <param name="clouds">Per cent.</param>
    /// <param name="sight">Kilometres.</param>
    /// <param name="lights">Light pollution, 0 to 1.</param>
    /// <param name="temperature">Degrees Celsius.</param>
    public static void Foretell(this TestServer server, DateTime firstDay,
        double clouds = 20, double sight = 7.5, double lights = 0.5, double temperature = -3.7)
    {
        server.Data(Question, variables => new()
        {
            ["weatherForecast"] = new JsonObject
            {
                ["latitude"] = variables!["latitude"]!.DeepClone(),
                ["longitude"] = variables["longitude"]!.DeepClone(),
                ["timezone"] = "UTC",
                ["offset"] = 0,
                ["currentConditions"] = Hour(firstDay),
                ["dailyForecast"] = new JsonArray([.. Enumerable.Range(0, 5).Select(day => Day(firstDay.AddDays(day)))]),
            },
            ["lightPollution"] = lights,
        });

        JsonObject Day(DateTime day) => new()
        {
            ["dateTime"] = day.ToString("s") + "Z",
            ["hourlyForecast"] = new JsonArray([.. Enumerable.Range(0, 24).Select(hour => Hour(day.AddHours(hour)))]),
        };

        JsonObject Hour(DateTime hour) => new()
        {
            ["dateTime"] = hour.ToString("s") + "Z",
            ["temp"] = temperature,
            ["weatherIconId"] = "113n",
            ["windSpeed"] = 36,
            ["visibility"] = sight,
            ["cloudCover"] = clouds,
        };
    }
}
