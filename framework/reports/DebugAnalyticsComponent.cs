using System.Text;

namespace Ostrel;

/// <summary>Writes all that is reported into the log: for whoever wants to see what a click tells.</summary>
public sealed class DebugAnalyticsComponent : IAnalyticsComponent
{
    public AnalyticsComponentType ComponentType => AnalyticsComponentType.Debug;

    public void LogEvent(string eventCategory, string? eventAction, IReadOnlyDictionary<string, string?> parameters)
    {
        var list = new StringBuilder("\n");
        foreach (var (key, value) in parameters)
            list.Append($"[{key} : {value}] ");
        Log.Info($"Analytics.event: category: {eventCategory} action: {eventAction} params: {list}");
    }

    public void LogError(Exception exception, bool isFatal) => LogError(exception.Message, isFatal);
    public void LogError(string message, bool isFatal) => Log.Info($"Analytics.error: {message} isFatal: {isFatal}");
    public void LogScreen(string name) => Log.Info("Analytics.screen: " + name);

    public void OnApplicationPause(bool pause)
    {
    }

    public void OnApplicationQuit()
    {
    }
}
