namespace Ostrel;

/// <summary>Starts the reports, and tells when they can be used.</summary>
public sealed class AnalyticsSdkInitializer : Singleton<AnalyticsSdkInitializer>
{
    private const int Available = 0;

    /// <summary>Raised once.</summary>
    public event Action? DependenciesResolved;

    public bool IsDependenciesResolved { get; private set; }

    /// <summary>Does nothing: calling it on the instance makes it exist.</summary>
#pragma warning disable CA1822 // It has to be asked of the instance
    public void Ensure() { }
#pragma warning restore CA1822

    protected override void OnCreate() => AnalyticsSdk.CheckDependencies(Answer);

    private void Answer(int status)
    {
        if (status != Available)
        {
            Log.Error($"Reports can't be used: status {status}");
            return;
        }
        Dispatcher.Add(() =>
        {
            IsDependenciesResolved = true;
            DependenciesResolved?.Invoke();
            AnalyticsSdk.SetCollectionEnabled(true);
        });
    }
}
