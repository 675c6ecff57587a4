namespace Ostrel.NoctovaPro.ObservingCondition;

/// <summary>The weather of one hour.</summary>
public interface IWeatherCondition
{
    /// <summary>By the clock there.</summary>
    int Hour { get; }

    /// <summary>Degrees Celsius.</summary>
    int Temperature { get; }

    /// <summary>Kilometres.</summary>
    double Visibility { get; }

    /// <summary>0 to 1.</summary>
    double Cloudiness { get; }
    WeatherIcon WeatherIcon { get; }
}
