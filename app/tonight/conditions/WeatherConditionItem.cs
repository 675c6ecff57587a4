/*
 * Shows one hour of weather: the hour itself with an icon and a temperature, or with a dash when
 * the weather is null. Show sets the visibility of each part anew, so an item can be filled again
 * with another hour. The icon's name is found in two stages: a table and tests on the enum
 * member's spelling give the one for the day, then a second table swaps it by night.
 */
using Ostrel.NoctovaPro.Formatters;
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>The weather of one hour, or a dash below the hour when nobody knows it.</summary>
public sealed class WeatherConditionItem : Control
{
    private const string Rain = "rain";

    // Snow in any form but fine drops that freeze is "snow"; what isn't listed rains.
    private static readonly Dictionary<WeatherIcon, string> _icons = new()
    {
        [WeatherIcon.ClearSunny] = "sun",
        [WeatherIcon.PartlyCloudy] = "partly-cloudy",
        [WeatherIcon.Cloudy] = "cloud",
        [WeatherIcon.Overcast] = "cloud",
        [WeatherIcon.Mist] = "fog",
        [WeatherIcon.Fog] = "fog",
        [WeatherIcon.FreezingFog] = "fog",
        [WeatherIcon.ThunderyOutbreaksInNearby] = "thunder",
        [WeatherIcon.PatchyLightRainInAreaWithThunder] = "thunder",
        [WeatherIcon.ModerateOrHeavyRainInAreaWithThunder] = "thunder",
        [WeatherIcon.PatchyLightSnowInAreaWithThunder] = "thunder",
        [WeatherIcon.ModerateOrHeavySnowInAreaWithThunder] = "thunder",
    };

    // What shows the Sun by day.
    private static readonly Dictionary<string, string> _byNight = new() { ["sun"] = "clear-night", ["partly-cloudy"] = "partly-cloudy-night" };

    // From the template.
    public SpriteText TimeText { get; set; } = null!;
    public SpriteText TemperatureText { get; set; } = null!;
    public Sprite Icon { get; set; } = null!;
    public Control Dash { get; set; } = null!;

    /// <summary>
    /// ClearSunny gives "sun" by day and "clear-night" by night. Overcast gives "cloud" at both
    /// times, since _byNight has no entry for it and the name is its own default.
    /// </summary>
    public static string IconName(WeatherIcon weather, bool isDay) => IconName(weather) is var name && isDay ? name : _byNight.GetValueOrDefault(name, name);

    private static string IconName(WeatherIcon weather)
    {
        // The table goes first: PatchyLightSnowInAreaWithThunder is "thunder" here, but its name
        // holds "Snow" and would end as "snow" below.
        if (_icons.TryGetValue(weather, out var name))
            return name;
        // From here the member's spelling decides, so renaming one can change its icon without any
        // error.
        var text = weather.ToString();
        return text.Contains("FreezingRain", StringComparison.Ordinal) || text.Contains("FreezingDrizzle", StringComparison.Ordinal) ? "frost"
            : text.Contains("Snow", StringComparison.Ordinal) || text.Contains("Sleet", StringComparison.Ordinal)
                || text.Contains("IcePellets", StringComparison.Ordinal) || weather == WeatherIcon.Blizzard ? "snow" : Rain;
    }

    /// <param name="isDay">The Sun is up.</param>
    public void Show(string hour, bool isDay, IWeatherCondition? weather)
    {
        TimeText.Text = hour;
        Dash.SceneObject.Active = weather == null;
        // None hides only the icon; the temperature still shows.
        Icon.SceneObject.Active = weather is { WeatherIcon: not WeatherIcon.None };
        TemperatureText.SceneObject.Active = weather != null;
        if (weather == null)
            return;
        Icon.ShowIcon(IconName(weather.WeatherIcon, isDay));
        // Without settings the comparison yields false, as it does when Fahrenheit is off.
        var degrees = UnitFormatter.Temperature(weather.Temperature, ServiceInitializer.Instance<IUnitSettings>()?.IsFahrenheit.Value == true);
        // Rounds down, also below zero: 7.9 becomes 7° and -0.5 becomes -1°.
        TemperatureText.Text = string.Create(FormatUtils.Numbers, $"{Math.Floor(degrees)}°");
    }
}
