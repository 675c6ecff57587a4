using static Ostrel.AndroidPermissions;

namespace Ostrel;

/// <summary>Asks the machine where it is, for the user's permission before that, and hands on what it answers.</summary>
public sealed class LocationManager : Singleton<LocationManager>
{
    private readonly HashSet<ICompassObserver> _compassObservers = [];
    private bool _userWaits;

    public event Action? OnStarted;
    public event Action? OnStopped;
    public event Action<LocationError>? OnError;

    /// <summary>The place is another one than before.</summary>
    public event Action<Location>? OnLocationUpdated;

    /// <summary>Between start and stop.</summary>
    public bool IsUpdating { get; private set; }

    public bool IsLocationServiceAllowed => HasPermissions(LOCATION_FINE);

    /// <summary>The last one found; null before the first.</summary>
    public Location? CurrentLocation { get; private set; }

    /// <summary>Whether the compass runs: it does while somebody needs it.</summary>
    public bool Compass => _compassObservers.Count > 0;

    public void AttachCompassListener(ICompassObserver compassObserver) => _compassObservers.Add(compassObserver);
    public void DetachCompassListener(ICompassObserver compassObserver) => _compassObservers.Remove(compassObserver);

    /// <summary>The answer comes as an event in a later frame. That there is none is told only to a user who waits for it.</summary>
    public void RequestLocation(bool userRequest)
    {
        _userWaits |= userRequest;
        if (IsLocationServiceAllowed)
            StartUpdating();
        else if (userRequest)
            RequestPermissions(LOCATION_FINE, RequestCode.LOCATION_FINE);
    }

    protected override void OnCreate()
    {
        Platform.Position.Answered += FinishUpdating;
        OnPermissionResult += AnswerPermission;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Platform.Position.Answered -= FinishUpdating;
        OnPermissionResult -= AnswerPermission;
    }

    protected override void OnPause(bool paused)
    {
        if (!paused)
            RequestLocation(userRequest: false);
    }

    private void AnswerPermission(RequestCode code, Result result)
    {
        if (code != RequestCode.LOCATION_FINE)
            return;
        if (result == Result.Granted)
            StartUpdating();
        else if (result == Result.Denied)
            OnError?.Invoke(LocationError.PermissionDenied);
    }

    private void StartUpdating()
    {
        if (IsUpdating)
            return;
        IsUpdating = true;
        Platform.Position.Request();
        OnStarted?.Invoke();
    }

    private void FinishUpdating(PositionFix? fix)
    {
        if (!IsUpdating)
            return;
        IsUpdating = false;
        var location = fix is null ? null : new Location(fix.Latitude, fix.Longitude, fix.Altitude, Location.Type.GPS);
        if (location is null)
        {
            if (_userWaits)
                OnError?.Invoke(LocationError.UnableToDetermine);
        }
        else if (location != CurrentLocation)
        {
            CurrentLocation = location;
            OnLocationUpdated?.Invoke(location);
        }
        _userWaits = false;
        OnStopped?.Invoke();
    }
}
