/*
 * Records events as lines of text, so that a test can compare what was reported, and ignores
 * errors, screens and pauses.
 */
namespace Ostrel.Tests;

/// <summary>What is reported while it listens, as "Name.Action Key=Value".</summary>
internal sealed class Events : IAnalyticsComponent
{
    public List<string> All { get; } = [];
    public AnalyticsComponentType ComponentType => AnalyticsComponentType.Debug;

    /// <summary>
    /// A null action leaves out the dot, a null value leaves "Key=", and parameters keep the order
    /// in which the dictionary yields them.
    /// </summary>
    public void LogEvent(string eventCategory, string? eventAction, IReadOnlyDictionary<string, string?> parameters) =>
        All.Add(string.Join(' ',
            parameters.Select(one => $"{one.Key}={one.Value}").Prepend(eventAction == null ? eventCategory : $"{eventCategory}.{eventAction}")));

    public void LogError(Exception exception, bool isFatal) { }
    public void LogError(string message, bool isFatal) { }
    public void LogScreen(string name) { }
    public void OnApplicationPause(bool pause) { }
    public void OnApplicationQuit() { }
}
