/*
 * Works out nights and hourly weather from the Julian date and two counters, so the same counters
 * and the same moment give the same values again. StargazingCondition and WeatherConditions only
 * read the counters. UpdateProvider moves both of them before it raises the two events, so a
 * listener that asks from its handler gets the new values.
 */
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Nights and weather that follow from the date and from how often they were renewed: any value comes up without a forecast.</summary>
internal sealed class ObservingConditionProviderSample : Singleton<ObservingConditionProviderSample>, IObservingConditionProvider
{
    /// <summary>
    /// Sorted, so that a value leads to the same icon on each run.
    /// </summary>
    private static readonly WeatherIcon[] _icons = [.. Enum.GetValues<WeatherIcon>().Order()];

    private int _stargazingVariant, _weathersVariant;

    public event ObservingConditionUpdatedEventHandler? StargazingConditionUpdated;
    public event ObservingConditionUpdatedEventHandler? WeatherConditionUpdateUpdated;

    public bool IsLoadingStargazing => false;
    public bool IsLoadingWeather => false;

    public IStargazingCondition StargazingCondition(SkyParams param)
    {
        // Lies between 0 and 100. With the counter at 0 and Jd 2460000.5 it is 44: a share of
        // 0.44, and a night from 4.4 days before to 4.4 days after.
        var value = (_stargazingVariant + (int)param.Jd) % 101;
        // The remainder keeps the share below 1: a value of 100 gives 0 here, while Visibility
        // still gets 100.
        var share = value / 100.0 % 1;
        return new StargazingConditionSample
        {
            Index = value,
            NightBegin = new(param.Jd - (value / 10.0), param),
            NightEnd = new(param.Jd + (value / 10.0), param),
            MoonPhase = (MoonPhase)(value % 9),
            MoonIllumination = share,
            Visibility = value,
            Cloudiness = share,
            LightPollution = share,
        };
    }

    /// <summary>No hour follows one that is missing.</summary>
    public IWeatherCondition?[]? WeatherConditions(SkyParams param, int step)
    {
        // True before the first update, when the counter is 0, and again at 20 after four updates.
        if (_weathersVariant % 4 == 0)
            return null;
        // Rounded up, so a step of 5 gives five entries, the last for hour 20. The step has to be
        // above zero.
        var hours = new IWeatherCondition?[(int)MathF.Ceiling(24f / step)];
        // Stops at a multiple of 8 and leaves the rest null: a counter of 5 fills three entries,
        // for 5, 6 and 7.
        for (var (i, variant) = (0, _weathersVariant); i < hours.Length && variant % 8 != 0; i++, variant++)
        {
            var value = variant + ((int)param.Jd % 100);
            hours[i] = new WeatherConditionSample
            {
                Hour = i * step,
                Temperature = value,
                Visibility = value,
                Cloudiness = value / 100.0 % 1,
                WeatherIcon = _icons[value % _icons.Length],
            };
        }

        return hours;
    }

    /// <summary>Other nights, other weather.</summary>
    public void UpdateProvider()
    {
        _stargazingVariant++;
        _weathersVariant += 5;
        StargazingConditionUpdated?.Invoke(this, default, true);
        WeatherConditionUpdateUpdated?.Invoke(this, default, true);
    }

    /// <summary>
    /// Calls the public method, not itself, since an explicit member can't be reached by its plain
    /// name.
    /// </summary>
    IStargazingCondition? IObservingConditionProvider.StargazingCondition(SkyParams param) => StargazingCondition(param);
}
