namespace Ostrel;

/// <summary>Asks the machine where it is, for the user's permission before that, and hands on what it answers.</summary>
public sealed class LocationManager : Singleton<LocationManager>
{
    private bool _needUpdate;
    private bool _userWaits;
    private float _updateTimer;

    static LocationManager() => Engine.OnReset(() => MakeService = static () => new DesktopLocationService());

    public event Action? OnStarted;
    public event Action? OnStopped;

    /// <summary>That there is no place is told once, and only to a user who waits for it.</summary>
    public event Action<LocationError>? OnError;

    /// <summary>The place is another one than before.</summary>
    public event Action<Location>? OnLocationUpdated;

    /// <summary>Between start and stop.</summary>
    public bool IsUpdating { get; private set; }

    public bool IsLocationServiceAllowed => Service.IsLocationServiceAllowed;

    /// <summary>The last one found; null before the first.</summary>
    public Location? CurrentLocation => Service.CurrentLocation;

    /// <summary>Whether the compass runs: it does while somebody needs it.</summary>
    public bool Compass => Service.Compass;

    /// <summary>For tests.</summary>
    internal static Func<ILocationService> MakeService { get; set; } = static () => new DesktopLocationService();

    private ILocationService Service { get; } = MakeService();

    public void AttachCompassListener(ICompassObserver compassObserver) => Service.AttachCompassListener(compassObserver);
    public void DetachCompassListener(ICompassObserver compassObserver) => Service.DetachCompassListener(compassObserver);

    /// <summary>The answer comes as an event in a later frame.</summary>
    public void RequestLocation(bool userRequest)
    {
        _userWaits |= userRequest;
        if (!Service.IsLocationServiceAllowed)
        {
            if (Service.RequestLocation(userRequest) || (!userRequest && !Service.IsLocationServiceAllowed))
                return;
            if (!Service.IsLocationServiceEnabledByUser)
            {
                Tell(LocationError.NotAllowedByUser);
                return;
            }
        }
        _needUpdate |= !IsUpdating;
    }

    protected override void OnCreate()
    {
        Service.OnStarted += Begin;
        Service.OnStopped += End;
        Service.OnError += Tell;
        Service.OnLocationUpdated += Take;
        Service.Init();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Service.OnStarted -= Begin;
        Service.OnStopped -= End;
        Service.OnError -= Tell;
        Service.OnLocationUpdated -= Take;
        (Service as IDisposable)?.Dispose();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused)
            RequestLocation(userRequest: false);
    }

    protected override void OnUpdate()
    {
        if (_needUpdate)
        {
            (_needUpdate, IsUpdating) = (false, true);
            Service.Start();
        }
        if (!IsUpdating || Service.Update())
            return;
        if (_updateTimer > 0)
        {
            _updateTimer -= Clock.Delta;
            return;
        }
        var userWaits = _userWaits;
        Service.Stop();
        _userWaits = userWaits;
        Tell(LocationError.TimeOut);
        Service.Start();
    }

    private void Begin()
    {
        (IsUpdating, _updateTimer) = (true, BaseLocationService.TimeOut);
        OnStarted?.Invoke();
    }

    private void End()
    {
        (IsUpdating, _userWaits) = (false, false);
        OnStopped?.Invoke();
    }

    private void Take(Location location) => OnLocationUpdated?.Invoke(location);

    private void Tell(LocationError error)
    {
        // A refusal answers a question that only a user can have caused.
        if (!_userWaits && error is (LocationError.UnableToDetermine or LocationError.TimeOut))
            return;
        _userWaits = false;
        OnError?.Invoke(error);
    }
}
