/*
 * Checks that the sample provider makes up its nights and weather by fixed rules, so that equal
 * dates and equal numbers of renewals give equal values. UpdateProvider moves the provider on by
 * one, and both tests follow what that changes.
 */
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class ConditionSampleTests : IDisposable
{
    private static readonly SkyParams _day = new(2460000.5, null, null);

    private readonly Stage _stage = new(draw: false);
    /// <summary>
    /// Made after the stage, as fields are initialised in the order they are written.
    /// </summary>
    private readonly ObservingConditionProviderSample _provider = new SceneObject("provider").Add<ObservingConditionProviderSample>();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Nights_follow_from_the_date()
    {
        // The index 44 gives the other values: illumination 0.44, visibility 44, and a night from
        // 4.4 days before the date to 4.4 after it.
        var night = _provider.StargazingCondition(_day)!;
        Assert.Equal((44, MoonPhase.None, 0.44, 44.0), (night.Index, night.MoonPhase, night.MoonIllumination, night.Visibility));
        Assert.Equal((2459996.1, 2460004.9), (Math.Round(night.NightBegin.Jd, 6), Math.Round(night.NightEnd.Jd, 6)));
        // 56 days on, 44 + 56 reaches 100 and starts again at 0.
        Assert.Equal(0, _provider.StargazingCondition(new(_day.Jd + 56, _day))!.MoonIllumination);
        _provider.UpdateProvider();
        night = _provider.StargazingCondition(_day)!;
        Assert.Equal((45, MoonPhase.Full), (night.Index, night.MoonPhase));
    }

    [Fact]
    public void Each_renewal_has_other_hours_of_weather()
    {
        // Before the first renewal there is no weather at all.
        Assert.Null(_provider.WeatherConditions(_day, 1));
        var hours = new List<int?>();
        for (var i = 0; i < 8; i++)
        {
            _provider.UpdateProvider();
            // Counts the hours that have weather; null means that the whole answer is missing,
            // which isn't the same as zero hours.
            hours.Add(_provider.WeatherConditions(_day, 1)?.Count(static hour => hour != null));
            if (i == 0)
                Assert.Equal([(0, 5, WeatherIcon.Mist), (3, 6, WeatherIcon.Patchy), (6, 7, WeatherIcon.PatchySnowNearby)],
                    _provider.WeatherConditions(_day, 3)!.OfType<IWeatherCondition>().Select(static hour => (hour.Hour, hour.Temperature, hour.WeatherIcon)));
        }

        // The fourth and the eighth renewal bring no weather.
        Assert.Equal([3, 6, 1, null, 7, 2, 5, null], hours);
    }
}
