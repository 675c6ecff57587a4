/*
 * Keeps the last place, raises the events and switches the compass for the services built on it. A
 * derived service assigns CurrentLocation, whose setter decides between an error and an update.
 * Start and Stop only raise their events here, so an override must call the base to have them
 * heard.
 */
namespace Ostrel;

/// <summary>What all services of the place have in common.</summary>
public abstract class BaseLocationService : ILocationService
{
    /// <summary>Seconds without a place after which the user is told.</summary>
    public const float TimeOut = 60;

    private readonly HashSet<ICompassObserver> _compassObservers = [];

    public event Action? OnStarted;
    public event Action? OnStopped;
    public event Action<LocationError>? OnError;
    public event Action<Location>? OnLocationUpdated;

    public virtual bool Compass => InputWrapper.CompassEnabled;

    public virtual Location? CurrentLocation
    {
        get;
        protected set
        {
            // Null is reported but not stored, so the last known place stays.
            if (value is null)
                Error(LocationError.UnableToDetermine);
            else if (field != value)
            {
                // Stored before the event, so that a listener reading CurrentLocation sees the new
                // place.
                field = value;
                OnLocationUpdated?.Invoke(value);
            }
        }
    }

    public abstract bool IsLocationServiceAllowed { get; }
    public abstract bool IsLocationServiceEnabledByUser { get; }

    public virtual void AttachCompassListener(ICompassObserver compassObserver)
    {
        _compassObservers.Add(compassObserver);
        InputWrapper.CompassEnabled = true;
    }

    public virtual void DetachCompassListener(ICompassObserver compassObserver)
    {
        _compassObservers.Remove(compassObserver);
        // A set holds the observers: attaching one twice still takes a single detach to release
        // it.
        InputWrapper.CompassEnabled = _compassObservers.Count > 0;
    }

    public virtual void Init() { }
    public virtual void RequestPermission() { }
    public virtual void Start() => OnStarted?.Invoke();
    public virtual void Stop() => OnStopped?.Invoke();
    public abstract bool RequestLocation(bool userRequest);
    public abstract bool Update();

    /// <summary>
    /// Derived classes can't raise an event declared here, so they go through this.
    /// </summary>
    protected void Error(LocationError error) => OnError?.Invoke(error);
}
