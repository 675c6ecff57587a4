/*
 * Carries one hour's weather as an immutable value, compared by content.
 */
namespace Ostrel.NoctovaPro.ObservingCondition;

internal sealed record WeatherCondition(int Hour, int Temperature, double Visibility, double Cloudiness, WeatherIcon WeatherIcon) : IWeatherCondition;
