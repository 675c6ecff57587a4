/*
 * Checks ForecastDataSource against a TestServer whose answers a test sets through Foretell,
 * Answers or Data. The constructor sets WallClock to noon of a fixed day and registers the
 * server's address before it makes the source. Tests then move the clock to age a stored forecast.
 * The helper Ask sends a question and waits for the callback, after which a test can look at what
 * the source still holds for the same place.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The weather forecast from a server on this machine.</summary>
public sealed class ForecastTests : IDisposable
{
    private static readonly DateTime _today = new(2026, 12, 23, 0, 0, 0, DateTimeKind.Utc);

    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();
    private readonly ForecastDataSource _source;

    public ForecastTests()
    {
        Dispatcher.Instance!.Ensure();
        WallClock.Utc = _today.AddHours(12);
        ServiceInitializer.RegisterInstance<IBaseServiceStates>(new States(_server.Address));
        _source = new();
    }

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    /// <summary>
    /// The digest covers the exact UTF-8 text of the query, so a change of one space in it gives
    /// another digest and fails here.
    /// </summary>
    [Fact]
    public void The_server_knows_the_question_by_its_digest() =>
        Assert.Equal("f29906040d1f805654c5fe58f088ec28fe5ce87d75a35d768a4689c81d4d786d",
            Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(ForecastDataSource.Query))));

    [Fact]
    public void One_question_serves_all_who_ask_and_its_answer_is_fresh_for_an_hour()
    {
        _server.Foretell(_today);
        var answers = new List<ForecastData?>();
        _source.DownloadForecast(null, 51.481, 0, answers.Add);
        // Both calls come before the stage takes a step, so the second finds the first still under
        // way and gets the same object.
        _source.DownloadForecast(null, 51.481, 0, answers.Add);
        _stage.Until(() => answers.Count == 2);
        Assert.Same(answers[0], answers[1]);
        var hour = answers[0]!.Currently!;
        Assert.Equal((0.2, 10.0, 7.5, 0.5), (hour.CloudCover, hour.WindSpeed, hour.Visibility, answers[0]!.LightPollution));
        Assert.Single(_server.Requests, static request => request.Body.Contains("hourlyForecast", StringComparison.Ordinal));
        Assert.Equal(25, ForecastUtils.GetHourlyForecast(_source.LoadCachedForecast(null, 51.48, 0), _today, ForecastUnits.SI)!.Count);

        // What differs beyond the second decimal shares the file.
        Assert.True(_source.IsActualForecastDataInCache(null, 51.484, 0));
        // 59 minutes are fresh, 59 + 1.1 = 60.1 are not. Going back five hours then puts the clock
        // 239.9 minutes before the time of the answer, and such an age does not count as fresh
        // either.
        WallClock.Utc += TimeSpan.FromMinutes(59);
        Assert.True(_source.IsActualForecastDataInCache(null, 51.484, 0));
        WallClock.Utc += TimeSpan.FromMinutes(1.1);
        Assert.False(_source.IsActualForecastDataInCache(null, 51.484, 0));
        WallClock.Utc -= TimeSpan.FromHours(5);
        Assert.False(_source.IsActualForecastDataInCache(null, 51.484, 0), "from the future");
    }

    [Fact]
    public void A_forecast_that_cannot_be_stored_serves_all_the_same()
    {
        _server.Foretell(_today);
        // A file in the place of the folder: the tests may run as root, whom no permission stops.
        var folder = Path.GetDirectoryName(ForecastDataSource.CachePath(null, 51.48, 0))!;
        Directory.CreateDirectory(Path.GetDirectoryName(folder)!);
        File.WriteAllText(folder, "");
        Assert.Equal(0.5, Ask()!.LightPollution);
        // Nothing could be written, so the source must hold the answer itself; the limit of an
        // hour applies to it as well.
        Assert.Equal((0.5, true), (_source.LoadCachedForecast(null, 51.48, 0)?.LightPollution, _source.IsActualForecastDataInCache(null, 51.48, 0)));
        WallClock.Utc += TimeSpan.FromHours(1.1);
        Assert.False(_source.IsActualForecastDataInCache(null, 51.48, 0));
    }

    /// <summary>A bad answer costs one line, and what was known stays.</summary>
    [Theory]
    [InlineData("""{"data":{"weatherForecast":{"latitude":null},"lightPollution":1}}""")]
    [InlineData("""{"data":{"weatherForecast":{"latitude":51.48,"longitude":0}}}""")]
    [InlineData("""{"data":{"weatherForecast":{"lat""")]
    public void A_bad_answer_takes_nothing_away(string bad)
    {
        _server.Foretell(_today);
        Assert.NotNull(Ask());
        _server.Answers[Weather.Question] = _ => bad;
        using var log = new LogLines();
        // The clock has not moved, so the stored forecast is still fresh, yet DownloadForecast
        // asks the server and passes on null for the bad answer.
        Assert.Null(Ask());
        Assert.NotEmpty(log.Errors);
        Assert.Equal(0.5, _source.LoadCachedForecast(null, 51.48, 0)!.LightPollution);
        _server.Foretell(_today, lights: 0.7);
        Assert.Equal(0.7, Ask()!.LightPollution);
    }

    [Fact]
    public void Numbers_may_come_as_texts_and_hours_without_a_date_are_left_out()
    {
        // The 7 is no day, the first hour has no date and the second an unreadable one, so one day
        // with one hour is left. 01:00 at +01:00 is midnight UTC, which is _today, and "much"
        // gives no cloud cover rather than an error.
        _server.Data(Weather.Question, static _ => new()
        {
            ["lightPollution"] = "0.25",
            ["weatherForecast"] = JsonNode.Parse("""
                { "latitude": "51.48", "longitude": "0", "dailyForecast": [ 7, { "dateTime": "2026-12-23T00:00:00Z", "hourlyForecast":
                  [ { "temp": 3 }, { "dateTime": "soon" }, { "dateTime": "2026-12-23T01:00:00+01:00", "temp": "4.5", "cloudCover": "much" } ] } ] }
                """),
        });
        var forecast = Ask()!;
        var hour = Assert.Single(Assert.Single(forecast.Daily!).Hourly!);
        Assert.Equal((0.25, _today, 4.5, null), (forecast.LightPollution, hour.DateTime, hour.Temperature, hour.CloudCover));
    }

    [Fact]
    public void What_is_written_of_a_forecast_is_read_again()
    {
        _server.Foretell(_today);
        var text = Json.Serialize(Ask()!.In(ForecastUnits.US).ToDictionary());
        var again = ForecastData.FromDictionary(Json.Deserialize(text) as IReadOnlyDictionary<string, object?>)!;
        // Comparing the second text with the first catches a field that is written but not read.
        Assert.Equal((ForecastUnits.US, text), (again.Units, Json.Serialize(again.ToDictionary())));
        Assert.Contains("\"dateTime\":\"2026-12-23 00:00:00Z\"", text, StringComparison.Ordinal);
        // A unit that is not known makes the whole forecast null instead of falling back to some
        // default.
        Assert.Null(ForecastData.FromDictionary(Json.Deserialize(text.Replace("\"us\"", "\"them\"")) as IReadOnlyDictionary<string, object?>));
    }

    private ForecastData? Ask()
    {
        // Null is an answer too, as for a bad reply, so a flag of its own tells that the callback
        // has run.
        var (isThere, answer) = (false, (ForecastData?)null);
        _source.DownloadForecast(null, 51.48, 0, forecast => (isThere, answer) = (true, forecast));
        _stage.Until(() => isThere);
        return answer;
    }

    private sealed class States(string address) : BaseServiceStates
    {
        public override string ServerUrl(RequestType type) => address;
    }
}
