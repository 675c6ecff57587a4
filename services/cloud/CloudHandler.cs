namespace Ostrel;

/// <summary>Where the system would tell of values that have changed on another device.</summary>
public sealed class CloudHandler : Component
{
    public event Action<string>? OnUpdatedValue;

    public void UpdateValueForKey(string msg) => OnUpdatedValue?.Invoke(msg);
}
