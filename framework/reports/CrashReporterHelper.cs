namespace Ostrel;

/// <summary>Lines, failures and facts for the crash reports. Any thread; they wait here until the reports are ready.</summary>
public static class CrashReporterHelper
{
    // Touched on the main thread only.
    private static readonly List<string> _messages = [];
    private static readonly List<Exception> _exceptions = [];
    private static readonly List<(string Key, string Value)> _customKeys = [];

    static CrashReporterHelper() => Engine.OnReset(() =>
    {
        _messages.Clear();
        _exceptions.Clear();
        _customKeys.Clear();
    });

    public static void Log(string message) => Add(() =>
    {
        _messages.Add(message);
        SendIfReady();
    });

    /// <summary>A failure that the program has dealt with.</summary>
    public static void LogException(Exception exception) => Add(() =>
    {
        _exceptions.Add(exception);
        SendIfReady();
    });

    public static void SetCustomKey(string key, string value) => Add(() =>
    {
        _customKeys.Add((key, value));
        SendIfReady();
    });

    /// <summary>A program that only waits in the background reports nothing.</summary>
    private static void Add(Action action)
    {
        if (Dispatcher.HasInstance)
            Dispatcher.Add(action);
    }

    private static void SendIfReady()
    {
        if (AnalyticsSdkInitializer.Instance is not { } sdk)
            return;
        if (!sdk.IsDependenciesResolved)
        {
            // Keys and failures alone travel with whatever is reported next.
            if (_messages.Count == 1)
                sdk.DependenciesResolved += SendIfReady;
            return;
        }
        sdk.DependenciesResolved -= SendIfReady;
        foreach (var (key, value) in _customKeys)
            AnalyticsSdk.SetCustomKey(key, value);
        _customKeys.Clear();
        foreach (var message in _messages)
            AnalyticsSdk.CrashLog(message);
        _messages.Clear();
        foreach (var exception in _exceptions)
            AnalyticsSdk.RecordException(exception);
        _exceptions.Clear();
    }
}
