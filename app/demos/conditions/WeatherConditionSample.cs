/*
 * Carries one hour of weather; the provider sets Hour to index times step, so with a step of 3 the
 * third entry is hour 6.
 */
using Ostrel.NoctovaPro.ObservingCondition;

namespace Ostrel;

/// <summary>A made-up hour.</summary>
internal sealed class WeatherConditionSample : IWeatherCondition
{
    public int Hour { get; set; }
    public int Temperature { get; set; }
    public double Visibility { get; set; }
    public double Cloudiness { get; set; }
    public WeatherIcon WeatherIcon { get; set; }
}
