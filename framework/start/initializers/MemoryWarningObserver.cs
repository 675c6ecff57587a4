namespace Ostrel.Initializer;

/// <summary>Passes on that the system is short of memory. A desktop never says so.</summary>
public sealed class MemoryWarningObserver
{
    public event Action? MemoryWarningOccurred;

    /// <summary>For the bridge to the system, on the main thread.</summary>
    public void Warn() => MemoryWarningOccurred?.Invoke();
}
