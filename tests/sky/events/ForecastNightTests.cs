/*
 * Checks what ObservingConditionProvider tells before a forecast has come, after it, and after a
 * failed download. The nested Source stands in for the download: it counts the questions and keeps
 * the completion until a test calls Answer. So each test asks the provider, calls Wait until the
 * question has reached the source, answers, and steps the stage so that the events are raised. The
 * events are collected as text in _told, in the order of their coming.
 */
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Nights and hours with a forecast, which comes later than the question.</summary>
public sealed class ForecastNightTests : IDisposable
{
    private static readonly AstronomyTimeZoneInfo _london = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London");

    private readonly Observatory _sky = new();
    private readonly Source _source = new();
    private readonly ObservingConditionProvider _provider;
    private readonly List<string> _told = [];

    public ForecastNightTests()
    {
        WallClock.Utc = new DateTime(2026, 12, 23, 12, 0, 0, DateTimeKind.Utc);
        ServiceInitializer.RegisterInstance<IForecastDataSource>(_source);
        _provider = new();
        // The day is written as its distance from Today, so "night 1 True" is tomorrow's night,
        // renewed with success.
        _provider.StargazingConditionUpdated += (_, day, success) => _told.Add($"night {(day.Jd - Today.Jd):0} {success}");
        _provider.WeatherConditionUpdateUpdated += (_, day, success) => _told.Add($"weather {(day.Jd - Today.Jd):0} {success}");
    }

    private static SkyParams Today => Day("2026-12-23");

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void The_forecast_renews_every_day_that_was_seen()
    {
        var tomorrow = Day("2026-12-24");
        Assert.Equal(77, _provider.StargazingCondition(Today)!.Index);
        _provider.StargazingCondition(tomorrow);
        // A night has an index without a forecast, 77 above, but the hours of the weather have
        // nothing to fall back on and are null.
        Assert.Null(_provider.WeatherConditions(Today, 1));
        // Two nights and the weather were asked for, yet the source gets one question.
        Wait(1);
        Assert.True(_provider.IsLoadingStargazing);
        _source.Answer(Forecast(clouds: 0.2));
        // The answer alone raises no event; they come with the steps of the stage, so listeners
        // hear of it there.
        Assert.Empty(_told);
        _sky.Stage.Step(2);
        Assert.Equal(["night 0 True", "night 1 True", "weather 0 True"], _told);

        var night = _provider.StargazingCondition(Today)!;
        // The index falls from 77 to 58 now that clouds are known. Cloudiness is a computed
        // double, hence the rounding to nine places.
        Assert.Equal((58, 0.2, 7.5), (night.Index, Math.Round(night.Cloudiness!.Value, 9), night.Visibility));
        Assert.Equal((0.5, false), (night.LightPollution, night.IsLightPollutionEstimated));
        Assert.Equal(0.2, _provider.StargazingCondition(tomorrow)!.Cloudiness!.Value, 1e-9);
        var hours = _provider.WeatherConditions(Today, 3)!;
        // The second argument is the step in hours: 3 leaves 8 of the day's 24.
        Assert.Equal([0, 3, 6, 9, 12, 15, 18, 21], hours.Select(static hour => hour!.Hour));
        // The forecast says -3.7 and the hour says -3: the fraction is cut off, where rounding
        // would give -4.
        Assert.Equal((-3, WeatherIcon.ClearSunny), (hours[0]!.Temperature, hours[0]!.WeatherIcon));

        // It can't be stored here, and yet nobody asks again within the hour.
        Assert.Equal(1, _source.Asked);
        // Just past the hour, so the next question leads to a second download.
        WallClock.Utc += TimeSpan.FromMinutes(61);
        _provider.StargazingCondition(Today);
        Wait(2);
        // Null is how the source reports a download that failed.
        _source.Answer(null);
        _sky.Stage.Step(2);
        Assert.Equal("night 0 False", _told[^1]);
        // A failure doesn't throw away the earlier forecast: the index is still 58 and not the 77
        // of a night without one.
        Assert.Equal(58, _provider.StargazingCondition(Today)!.Index);
    }

    /// <summary>On 28 March 2027 London's clocks go from 1:00 to 2:00, on 31 October back from 2:00 to 1:00.</summary>
    [Theory]
    [InlineData("2027-03-28", "0 2 3 4", 23)]
    [InlineData("2027-10-31", "0 1 1 2", 25)]
    public void Hours_are_named_by_the_clocks_there(string day, string first, int count)
    {
        // In March the clocks skip 1:00, which leaves 23 hours named 0 2 3 4 and so on; in October
        // 1:00 comes twice and makes 25.
        var at = Day(day);
        _provider.WeatherConditions(at, 1);
        Wait(1);
        // The forecast is laid out by UTC dates. London's 31 October starts at 23:00 UTC on the
        // 30th, so its first date is the 30th; 28 March starts at 0:00 UTC and keeps its own.
        _source.Answer(Forecast(0, AstroDate.Convert(new AstroDate(at.Jd, AstronomyTimeZoneInfo.Utc))!.Value.Date));
        _sky.Stage.Step(2);
        var hours = _provider.WeatherConditions(at, 1)!;
        Assert.Equal(count, hours.Length);
        Assert.Equal(first, string.Join(' ', hours.Take(4).Select(static hour => hour!.Hour)));
    }

    /// <summary>The formula is asked for first.</summary>
    private void Wait(int questions) => Assert.True(_sky.Stage.StepUntil(() => _source.Asked == questions));

    /// <summary>
    /// Noon UTC lies within the same date in London in winter and summer, so the start of the day
    /// found from it is the right one.
    /// </summary>
    private static SkyParams Day(string date) => new(TimeUtils.StartOfDay(Observatory.Jd(date + " 12:00"), _london), Observatory.Greenwich, _london);

    /// <summary>
    /// Makes four days of 24 hours each, from the day before the first to two days after it, so
    /// that nights past midnight and days shifted against UTC are covered. Every hour is alike,
    /// which makes the averages easy to foresee.
    /// </summary>
    private static ForecastData Forecast(double clouds, DateTime? first = null)
    {
        var start = first ?? new DateTime(2026, 12, 23, 0, 0, 0, DateTimeKind.Utc);
        return new(51.48, 0, ForecastUnits.SI)
        {
            LightPollution = 0.5,
            Daily = [.. Enumerable.Range(-1, 4).Select(day => new ForecastDayData(start.AddDays(day))
            {
                Hourly = [.. Enumerable.Range(0, 24).Select(hour => new ForecastCurrentData(start.AddDays(day).AddHours(hour))
                {
                    CloudCover = clouds,
                    Visibility = 7.5,
                    Temperature = -3.7,
                    Icon = "113n",
                })],
            })],
        };
    }

    private sealed class Source : IForecastDataSource
    {
        private Action<ForecastData?>? _completion;

        public int Asked { get; private set; }
        public ForecastUnits Units { get; set; }
        public bool HasServer => true;
        /// <summary>
        /// With nothing in the cache, here and in the next method, the provider has to turn to
        /// DownloadForecast.
        /// </summary>
        public ForecastData? LoadCachedForecast(DateTime? dateTimeUtc, double latitude, double longitude) => null;
        public bool IsActualForecastDataInCache(DateTime? dateTimeUtc, double latitude, double longitude) => false;

        /// <summary>
        /// Keeps just the latest completion; a question that comes before Answer takes the place of
        /// the one before it.
        /// </summary>
        public void DownloadForecast(DateTime? dateTimeUtc, double latitude, double longitude, Action<ForecastData?>? completion) =>
            (Asked, _completion) = (Asked + 1, completion);

        /// <summary>
        /// Needs a question first: without a completion this throws.
        /// </summary>
        public void Answer(ForecastData? forecast) => _completion!(forecast);
    }
}
