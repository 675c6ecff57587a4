using Ostrel.Sky;

namespace Ostrel.NoctovaPro.ObservingCondition;

/// <param name="param">The day and place that were asked for.</param>
/// <param name="success">Whether anything newer is known.</param>
public delegate void ObservingConditionUpdatedEventHandler(IObservingConditionProvider provider, SkyParams param, bool success);

/// <summary>How good a night is for looking at the sky, and what the weather does.</summary>
/// <remarks>
/// It answers at once with what it knows. When that is old it asks for more, and raises an event in a later frame.
/// A question names the local midnight that begins the day.
/// </remarks>
public interface IObservingConditionProvider
{
    event ObservingConditionUpdatedEventHandler? StargazingConditionUpdated;
    event ObservingConditionUpdatedEventHandler? WeatherConditionUpdateUpdated;
    bool IsLoadingStargazing { get; }
    bool IsLoadingWeather { get; }

    /// <summary>Null without a day or a place.</summary>
    IStargazingCondition? StargazingCondition(SkyParams param);

    /// <summary>One entry every <paramref name="step"/> hours, null for those that nobody knows; null without a forecast.</summary>
    IWeatherCondition?[]? WeatherConditions(SkyParams param, int step);
}
