namespace Ostrel;

/// <summary>What knows where the machine is. <see cref="LocationManager"/> starts it, polls it and grows impatient.</summary>
public interface ILocationService
{
    event Action? OnStarted;
    event Action? OnStopped;
    event Action<LocationError>? OnError;
    event Action<Location>? OnLocationUpdated;

    bool IsLocationServiceAllowed { get; }
    bool IsLocationServiceEnabledByUser { get; }

    /// <summary>Whether the compass runs: it does while somebody needs it.</summary>
    bool Compass { get; }

    /// <summary>The last one found; null before the first.</summary>
    Location? CurrentLocation { get; }

    void AttachCompassListener(ICompassObserver compassObserver);
    void DetachCompassListener(ICompassObserver compassObserver);
    void Init();
    void RequestPermission();
    void Start();
    void Stop();

    /// <summary>True when the service goes on by itself, for example with a question to the user.</summary>
    bool RequestLocation(bool userRequest);

    /// <summary>Once a frame while it runs. False: still waiting, the time counts.</summary>
    bool Update();
}
