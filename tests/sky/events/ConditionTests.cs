using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>How good nights are, without a forecast.</summary>
public sealed class ConditionTests : IDisposable
{
    private readonly Observatory _sky = new();

    public void Dispose() => _sky.Dispose();

    /// <summary>Measured overhead: Vienna University Observatory, Potsdam-Babelsberg and Lake Stechlin, magnitudes per square arc second.</summary>
    [Theory]
    [InlineData(48.232, 16.334, 19.25)]
    [InlineData(52.405, 13.104, 20.3)]
    [InlineData(53.14, 13.03, 21.6)]
    public void The_sky_is_as_dark_as_was_measured(double latitude, double longitude, double measured) =>
        Assert.Equal(measured, LightPollution.SkyBrightness(new(latitude, longitude, 0))!.Value, 0.51);

    [Theory]
    [InlineData(51.48, 0, 0.83)]
    [InlineData(51.5074, -0.1278, 0.93)]
    [InlineData(64.135, -21.895, 0.47)]
    [InlineData(-24.63, -70.40, 0)]
    public void Towns_hide_the_stars(double latitude, double longitude, double expected) =>
        Assert.Equal(expected, LightPollution.At(new(latitude, longitude, 0))!.Value, 0.011);

    [Theory]
    [InlineData("2026-12-23 12:00", 51.48, 0, "Europe/London", "77 15:54 8:04 Full 1.00")]
    [InlineData("2026-12-24 12:00", 51.48, 0, "Europe/London", "77 15:54 8:04 Full 0.98")]
    [InlineData("2026-11-30 18:00", 41.85, -87.65, "America/Chicago", "83 16:20 6:58 LastQuarter 0.47")]
    [InlineData("2026-12-27 12:00", 48.14, 11.58, "Europe/Berlin", "83 16:26 8:03 WaningGibbous 0.78")]
    [InlineData("2027-01-07 12:00", 51.48, 0, "Europe/London", "84 16:08 8:03 New 0.00")]
    [InlineData("2027-06-21 12:00", 51.48, 0, "Europe/London", "59 21:21 4:43 WaningGibbous 0.92")]
    [InlineData("2027-06-21 12:00", 64.15, -21.94, "Atlantic/Reykjavik", "0 0:03 2:55 WaningGibbous 0.91")]
    [InlineData("2027-06-21 12:00", 69.65, 18.96, "Europe/Oslo", "0 Day")]
    [InlineData("2026-12-23 12:00", 69.65, 18.96, "Europe/Oslo", "85 Night 1.00")]
    [InlineData("2026-11-26 12:00", 78.22, 15.63, "Arctic/Longyearbyen", "93 Night 0.91")]
    public void A_night_is_rated_for_a_clear_sky(string now, double latitude, double longitude, string zoneName, string expected)
    {
        WallClock.Utc = DateTime.Parse(now, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zoneName);
        var provider = new ObservingConditionProvider();
        var day = new SkyParams(TimeUtils.StartOfToday(zone), new(latitude, longitude, 50, zoneName, Location.Type.User), zone);
        var night = provider.StargazingCondition(day)!;
        FormattableString actual = night.Polar switch
        {
            Polar.Day => $"{night.Index} Day",
            Polar.Night => $"{night.Index} Night {night.MoonIllumination:0.00}",
            _ => $"{night.Index} {Clock(night.NightBegin)} {Clock(night.NightEnd)} {night.MoonPhase} {night.MoonIllumination:0.00}",
        };
        Observatory.AssertTimes(expected, actual.ToString(CultureInfo.InvariantCulture));
        Assert.Equal((null, null), (night.Cloudiness, night.Visibility));
        Assert.Same(night, provider.StargazingCondition(day));
        Assert.Null(provider.WeatherConditions(day, 1));

        static string Clock(SkyParams at) => new AstroDate(at.Jd, at.TimeZone!) is var d ? $"{d.Hour}:{d.Minute:00}" : "";
    }

    /// <summary>It was overcast and foggy until midnight. The forecast may have begun with yesterday, or begins with the present day.</summary>
    [Theory]
    [InlineData("2026-12-23 20:30", 28.6, 77.2, "Asia/Kolkata")]
    [InlineData("2026-12-24 02:00", 51.48, 0, "Europe/London")]
    public void After_midnight_the_weather_until_sunrise_counts(string now, double latitude, double longitude, string zoneName)
    {
        WallClock.Utc = DateTime.Parse(now, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zoneName);
        var midnight = TimeUtils.StartOfToday(zone);
        var yesterday = new SkyParams(TimeUtils.StartOfDay(midnight - 0.5, zone), new(latitude, longitude, 50, zoneName, Location.Type.User), zone);
        var today = AstroDate.Convert(new AstroDate(midnight, AstronomyTimeZoneInfo.Utc))!.Value;
        var days = Enumerable.Range(-1, 3).Select(day => today.AddDays(day)).Select(day => new ForecastDayData(day)
        {
            Hourly = [.. Enumerable.Range(0, 24).Select(hour => day.AddHours(hour)).Select(hour =>
                new ForecastCurrentData(hour) { CloudCover = day < today ? 1 : 0.25, Visibility = day < today ? 0 : 7 })],
        }).ToList();
        var calculator = TodayDataHelper.CreateTodayData(yesterday)!.Calculator;
        foreach (var first in (ReadOnlySpan<int>)[0, 1])
        {
            var forecast = new ForecastData(latitude, longitude, ForecastUnits.SI) { Daily = days[first..] };
            var night = StargazingIndexCalculator.Calc(yesterday.Jd, calculator, forecast, null, StargazingIndexParams.Default);
            Assert.Equal((0.25, 7), (night.Cloudiness, night.Visibility));
        }
    }

    [Theory]
    [InlineData(1, 1, 0, 0, 0, 81)]
    [InlineData(1, 1, 0, 0, 1, 74)]
    [InlineData(0.8, 0.875, 0.6, 0.5, 0.4, 56)]
    [InlineData(0, 1, 0, 0, 0, 0)]
    public void The_formula_weighs_its_terms(double clouds, double sight, double planets, double lights, double moon, int expected) =>
        Assert.Equal(expected, StargazingIndexCalculator.WithMagicValue(new()
        {
            CloudinessFormulaValue = clouds,
            VisibilityFormulaValue = sight,
            PlanetsFormulaValue = planets,
            LightPollution = lights,
            MoonFormulaValue = moon,
        }, StargazingIndexParams.Default).MagicValue);

    [Theory]
    [InlineData(40, "Poor")]
    [InlineData(60, "Fair")]
    [InlineData(80, "Good")]
    [InlineData(81, "Great")]
    public void A_rated_night_has_a_word_and_a_stored_form(int figure, string word)
    {
        var night = new StargazingIndex { LocalNightJd = 2461397.5, Location = Observatory.Greenwich, Visibility = 7.5, MagicValue = figure };
        Assert.Equal((word, night), (night.GetMagicLevel(), StargazingIndex.FromDictionary(night.ToDictionary())));
        Assert.Null((night with { Location = null }).ToDictionary());
    }

    [Fact]
    public void The_formulas_file_is_read_as_it_is_written()
    {
        File.WriteAllText(Path.Combine(Paths.TemporaryCachePath, "StargazingIndexParams.json"),
            Json.Serialize((StargazingIndexParams.Default with { MoonBest = 0.6, Equation = "0.5" }).ToDictionary()));
        var read = StargazingIndexParams.Load();
        Assert.Equal((0.6, 0.5, 0.525), (read.MoonBest, read.Rate(1, 1, 0, 0, 0), Math.Round(read.VisibilityTerm(3), 9)));
    }

    [Theory]
    [InlineData(3, 0.525)]
    [InlineData(12, 1)]
    [InlineData(0.05, 0)]
    public void Sight_has_its_term(double kilometres, double expected) =>
        Assert.Equal(expected, StargazingIndexParams.Default.VisibilityTerm(kilometres), 1e-9);

    [Theory]
    [InlineData("1E-05 * 2 - -(3 + 1) / 8", 0.50002)]
    [InlineData("1 / 0", null)]
    [InlineData("2 + planets", null)]
    [InlineData("(1", null)]
    [InlineData("1 2", null)]
    [InlineData("", null)]
    public void Only_arithmetic_is_worked_out(string text, double? expected) =>
        Assert.Equal(expected, Arithmetic.Evaluate(text) is { } value ? Math.Round(value, 9) : null);

    /// <summary>A file from the server that can't be used counts as none, with one line that says why.</summary>
    [Theory]
    [InlineData("""{ "params": { "equation": "0.5" } }""", 0.5, 0)]
    [InlineData("""{ "params": { } }""", 0.814, 1)]
    [InlineData("""{ "params": { "equation": "1/0" } }""", 0.814, 1)]
    [InlineData("""{ "params": { "equation": "%%c%% + System" } }""", 0.814, 1)]
    [InlineData("""{ "params": { "equation": "BRACKETS" } }""", 0.814, 1)]
    [InlineData("""{ "params": { "equation": "0.5", "visibilityMetersLimits": [3, 2, 1], "visibilityMetersValues": [1] } }""", 0.814, 1)]
    [InlineData("cut sho", 0.814, 1)]
    public void A_broken_formula_gives_way_to_the_built_in_one(string file, double expected, int lines)
    {
        using var log = new LogLines();
        File.WriteAllText(Path.Combine(Paths.TemporaryCachePath, "StargazingIndexParams.json"),
            file.Replace("BRACKETS", new string('(', 10_000) + "1" + new string(')', 10_000), StringComparison.Ordinal));
        _ = StargazingIndexParams.Load();
        Assert.Equal(expected, StargazingIndexParams.Load().Rate(1, 1, 0, 0, 0)!.Value, 0.001);
        Assert.Equal(lines, log.All.Count(static line => line.StartsWith("Warning", StringComparison.Ordinal)));
    }
}
