/*
 * Lets callers report events, errors, screens and the program's pausing or quitting without
 * knowing the receiver, which names its kind through ComponentType.
 */
namespace Ostrel;

/// <summary>Where events, views and errors are sent.</summary>
public interface IAnalyticsComponent
{
    AnalyticsComponentType ComponentType { get; }
    void LogEvent(string eventCategory, string? eventAction, IReadOnlyDictionary<string, string?> parameters);
    void LogError(Exception exception, bool isFatal);
    void LogError(string message, bool isFatal);
    void LogScreen(string name);
    void OnApplicationPause(bool pause);
    void OnApplicationQuit();
}
