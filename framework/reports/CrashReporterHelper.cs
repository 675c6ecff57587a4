namespace Ostrel;

/// <summary>Lines, failures and facts for the crash reports. Any thread; they wait here until the reports are ready.</summary>
public static class CrashReporterHelper
{
    // Touched on the main thread only.
    private static readonly List<string> Messages = [];
    private static readonly List<Exception> Exceptions = [];
    private static readonly List<(string Key, string Value)> CustomKeys = [];

    static CrashReporterHelper() => Engine.OnReset(() =>
    {
        Messages.Clear();
        Exceptions.Clear();
        CustomKeys.Clear();
    });

    public static void Log(string message) => Add(() =>
    {
        Messages.Add(message);
        SendIfReady();
    });

    /// <summary>A failure that the program has dealt with.</summary>
    public static void LogException(Exception exception) => Add(() =>
    {
        Exceptions.Add(exception);
        SendIfReady();
    });

    public static void SetCustomKey(string key, string value) => Add(() =>
    {
        CustomKeys.Add((key, value));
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
            if (Messages.Count == 1)
                sdk.DependenciesResolved += SendIfReady;
            return;
        }
        sdk.DependenciesResolved -= SendIfReady;
        foreach (var (key, value) in CustomKeys)
            AnalyticsSdk.SetCustomKey(key, value);
        CustomKeys.Clear();
        foreach (var message in Messages)
            AnalyticsSdk.CrashLog(message);
        Messages.Clear();
        foreach (var exception in Exceptions)
            AnalyticsSdk.RecordException(exception);
        Exceptions.Clear();
    }
}
