namespace Ostrel;

/// <summary>Asks the device for its place, and hands on what it answers.</summary>
public sealed class LocationManager : Singleton<LocationManager>
{
    private readonly HashSet<ICompassObserver> _compassObservers = [];

    public event Action? OnStarted;
    public event Action? OnStopped;
    public event Action<LocationError>? OnError;
    public event Action<Location>? OnLocationUpdated;

    /// <summary>Between start and stop.</summary>
    public bool IsUpdating { get; private set; }
    public bool IsLocationServiceAllowed => true;

    /// <summary>The last fix; null before the first.</summary>
    public Location? CurrentLocation { get; private set; }

    /// <summary>Whether the compass runs.</summary>
    public bool Compass => _compassObservers.Count > 0;

    public void AttachCompassListener(ICompassObserver compassObserver) => _compassObservers.Add(compassObserver);
    public void DetachCompassListener(ICompassObserver compassObserver) => _compassObservers.Remove(compassObserver);

    /// <summary>Asks for a fix; for a permission too when the user wants it. The answer comes on a later frame.</summary>
    public void RequestLocation(bool userRequest)
    {
        if (IsUpdating) return;
        IsUpdating = true;
        OnStarted?.Invoke();
        Dispatcher.Add(() => Finish(null));
    }

    private void Finish(Location? fix)
    {
        IsUpdating = false;
        OnStopped?.Invoke();
        if (fix is null)
        {
            OnError?.Invoke(LocationError.UnableToDetermine);
        }
        else if (fix != CurrentLocation)
        {
            CurrentLocation = fix;
            OnLocationUpdated?.Invoke(fix);
        }
    }
}
