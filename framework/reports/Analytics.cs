namespace Ostrel;

/// <summary>Takes events, views and errors from anywhere on the main thread. Until the reports are ready they are dropped.</summary>
public sealed class Analytics : Singleton<Analytics>
{
    private readonly List<IAnalyticsComponent> _components = [];
    private readonly List<IAnalyticsFilter> _filters = [];

    /// <summary>After each event.</summary>
    public event Action? OnLogEvent;

    private static Analytics? Living => IsDestroyed ? null : Instance;

    public static void LogEvent(string eventCategory, IReadOnlyDictionary<string, string?> parameters) => LogEvent(eventCategory, null, parameters);
    public static void LogEvent(string eventCategory, string? eventAction) => LogEvent(eventCategory, eventAction, new Dictionary<string, string?>());
    public static void LogEvent(string eventCategory, string? eventAction, IReadOnlyDictionary<string, string?> parameters) =>
        Living?.Send(eventCategory, eventAction, parameters);

    public static void LogScreen(string name) => Living?._components.ForEach(component => component.LogScreen(name));
    public static void LogError(Exception exception, bool isFatal) => Living?._components.ForEach(component => component.LogError(exception, isFatal));
    public static void LogError(string message, bool isFatal) => Living?._components.ForEach(component => component.LogError(message, isFatal));

    public void AddAnalytics(IAnalyticsComponent component)
    {
        if (!_components.Contains(component))
            _components.Add(component);
    }

    public void AddFilter(IAnalyticsFilter filter)
    {
        if (!_filters.Contains(filter))
            _filters.Add(filter);
    }

    protected override void OnCreate()
    {
        if (AnalyticsSdkInitializer.Instance is not { } sdk)
            return;
        if (sdk.IsDependenciesResolved)
            AddSdk();
        else
            sdk.DependenciesResolved += AddSdk;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (AnalyticsSdkInitializer.HasInstance)
            AnalyticsSdkInitializer.Instance!.DependenciesResolved -= AddSdk;
    }

    protected override void OnPause(bool paused) => _components.ForEach(component => component.OnApplicationPause(paused));
    protected override void OnQuit() => _components.ForEach(component => component.OnApplicationQuit());

    private void AddSdk() => AddAnalytics(new SdkAnalyticsComponent());

    private void Send(string category, string? action, IReadOnlyDictionary<string, string?> parameters)
    {
        foreach (var component in _components)
        {
            // Each receiver may change its own copy.
            var copy = new OrderedDictionary<string, string?>(parameters);
            if (_filters.Count == 0)
                component.LogEvent(category, action, copy);
            foreach (var filter in _filters)
                component.LogEvent(category, action, filter.TuneParameters(component.ComponentType, category, action, copy));
        }
        OnLogEvent?.Invoke();
    }
}
