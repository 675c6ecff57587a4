/*
 * Sends events and errors alike through Send, which makes the name safe, adds the current screen
 * and lets Limit prepare the parameters for AnalyticsSdk. LogScreen stores the name that later
 * calls carry, so it has to come before the events of that screen. An exception is reported by its
 * message alone, as an event named Error.
 */
namespace Ostrel;

/// <summary>Brings events into the form that the reports take: safe names, short values, few parameters.</summary>
public sealed class SdkAnalyticsComponent : IAnalyticsComponent
{
    private const int ParametersPerEvent = 25;
    private const int MaxLengthOfEventName = 40;
    private const int MaxLengthOfParameterName = 40;
    private const int MaxLengthOfParameterValue = 100;
    private const string NullValue = "Null";
    private const string ScreenNameKey = "screen_name";

    private string _currentScreen = "";

    public SdkAnalyticsComponent() => AnalyticsSdk.SetCollectionEnabled(true);

    public AnalyticsComponentType ComponentType => AnalyticsComponentType.Sdk;

    /// <summary>
    /// Action goes behind the caller's parameters, and Send puts the screen behind that. Limit
    /// keeps the first 25: with 24 from the caller, Action is the last one sent and the screen is
    /// left out.
    /// </summary>
    public void LogEvent(string eventCategory, string? eventAction, IReadOnlyDictionary<string, string?> parameters) =>
        Send(eventCategory, [.. parameters, new("Action", eventAction)]);

    public void LogError(Exception exception, bool isFatal) => LogError(exception.Message, isFatal);
    public void LogError(string message, bool isFatal) => Send("Error", [new("Message", message), new("IsFatal", isFatal ? "True" : "False")]);

    /// <summary>Sends nothing by itself: the name travels with what follows.</summary>
    public void LogScreen(string name) => _currentScreen = name;

    public void OnApplicationPause(bool pause) { }
    public void OnApplicationQuit() { }

    /// <summary>
    /// Spaces go before the length is measured, so they don't count towards it: "Level-1.2 Start"
    /// becomes "Level_1_2Start".
    /// </summary>
    private static string Safe(string text, int maxLength)
    {
        var safe = text.Replace(" ", "").Replace('-', '_').Replace('.', '_');
        return safe.Length > maxLength ? safe[..maxLength] : safe;
    }

    private static List<KeyValuePair<string, string>> Limit(string eventName, List<KeyValuePair<string, string?>> parameters)
    {
        var list = new List<KeyValuePair<string, string>>(ParametersPerEvent);
        foreach (var (key, value) in parameters)
        {
            if (list.Count == ParametersPerEvent)
            {
                Log.Error($"The event {eventName} has too many parameters: {key} isn't sent");
                continue;
            }
            // A null is sent as text. Values of up to 100 characters stay as they are, spaces
            // included.
            var sent = value ?? NullValue;

            // Addresses and what servers answer may be of any length: that is nobody's error.
            if (sent.Length > MaxLengthOfParameterValue)
                sent = Safe(sent, MaxLengthOfParameterValue);
            list.Add(new(Safe(key, MaxLengthOfParameterName), sent));
        }
        return list;
    }

    private void Send(string eventCategory, List<KeyValuePair<string, string?>> parameters)
    {
        var name = Safe(eventCategory, MaxLengthOfEventName);
        // This changes the list it was given, so callers build a new one for each call.
        if (_currentScreen.Length > 0)
            parameters.Add(new(ScreenNameKey, _currentScreen));
        AnalyticsSdk.LogEvent(name, Limit(name, parameters));
    }
}
