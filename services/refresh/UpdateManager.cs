namespace Ostrel.Service;

/// <summary>
/// The clocks behind <see cref="IUpdateManager"/>. They follow the computer's local time,
/// whatever the user does to it, and stand while the program is paused.
/// </summary>
public sealed class UpdateManager : Component, IUpdateManager
{
    private static readonly TimeSpan _networkAvailableTimeLimit = TimeSpan.FromMinutes(10);

    private readonly List<(Action Method, TimeSpan DeltaTime)> _afterCustomDeltaTime = [];
    private readonly List<Action> _due = [];

    private bool _networkAvailable;
    private bool _hourPassed;
    private bool _dayPassed;
    private bool _clockSetBack;
    private bool _backgroundEntered;
    private bool _foregroundEntered;

    private DateTime? _lastNetworkUtc;
    private DateTime _lastHourPassedUpdate = Now;
    private DateTime _lastDayPassedUpdate = Now.Date;
    private DateTime _lastFrame = Now;

    // Local time goes back once a year by itself.
    private DateTime _lastUtc = WallClock.Utc;
    private DateTime _lastPause;
    private TimeSpan _lastBackgroundTime;

    // In seconds of Clock.Real, which no user can turn back.
    private double _nextHour;
    private double _nextDay;

    public event Action? NetworkAvailable;
    public event Action? HourPassed;
    public event Action? DayPassed;
    public event Action? ClockSetBack;
    public event Action? BackgroundEntered;
    public event Action? ForegroundEnteredDefault;
    public event Action? ForegroundEnteredAfterDefaultDeltaTime;

    public TimeSpan ForegroundEnteredDefaultDeltaTime { get; set; } = TimeSpan.FromMinutes(5);

    private bool IsOtherMonth => (_lastFrame.Year, _lastFrame.Month) != (_lastDayPassedUpdate.Year, _lastDayPassedUpdate.Month);

    private static DateTime Now => WallClock.Utc.ToLocalTime();

    public void SubscribeToForegroundEnteredAfterCustomDeltaTime(Action method, TimeSpan deltaTime) => _afterCustomDeltaTime.Add((method, deltaTime));
    public void UnsubscribeFromForegroundEnteredAfterCustomDeltaTime(Action method, TimeSpan deltaTime) => _afterCustomDeltaTime.Remove((method, deltaTime));

    /// <summary>Called each time the network is found reachable.</summary>
    public void OnInternetAvailable()
    {
        if (WallClock.IsWithin(_networkAvailableTimeLimit, _lastNetworkUtc))
            return;
        _lastNetworkUtc = WallClock.Utc;
        _networkAvailable = true;
    }

    protected override void OnCreate() => StartTimers();

    protected override void OnPause(bool paused)
    {
        if (paused)
        {
            // After a sleep of the machine this is called at its end: the last frame was before it.
            _lastPause = _lastFrame;
            _backgroundEntered = true;
            _nextHour = _nextDay = double.PositiveInfinity;
        }
        else
        {
            _lastBackgroundTime = Now - _lastPause;
            _foregroundEntered = true;
            StartTimers();
        }
    }

    protected override void OnLateUpdate()
    {
        _lastFrame = Now;
        _clockSetBack = WallClock.Utc < _lastUtc - WallClock.LeastSetBack;
        _lastUtc = WallClock.Utc;
        if (Clock.Real >= _nextHour)
        {
            _lastHourPassedUpdate = _lastFrame;
            _hourPassed = true;
            StartTimers();
        }

        // A clock that is set right brings other days at once. Set back within a month, it brings nothing new.
        if (Clock.Real >= _nextDay || (double.IsFinite(_nextDay) && (_lastFrame.Date > _lastDayPassedUpdate || IsOtherMonth)))
        {
            _lastDayPassedUpdate = _lastFrame.Date;
            _dayPassed = true;
            StartTimers();
        }
        if (_networkAvailable || _hourPassed || _dayPassed || _clockSetBack || _backgroundEntered || _foregroundEntered)
            CallMethodsSubscribedToEvents();
    }

    private void StartTimers()
    {
        // After a clock was set back, the last ones would lie ahead.
        var now = Now;
        if (_lastHourPassedUpdate > now)
            _lastHourPassedUpdate = now;
        if (_lastDayPassedUpdate > now)
            _lastDayPassedUpdate = now.Date;
        _nextHour = Clock.Real + (_lastHourPassedUpdate.AddHours(1) - now).TotalSeconds;
        _nextDay = Clock.Real + (_lastDayPassedUpdate.AddDays(1) - now).TotalSeconds;
    }

    /// <summary>Whoever listens to several events that are due together is called once.</summary>
    private void CallMethodsSubscribedToEvents()
    {
        if (_networkAvailable)
            AddDue(NetworkAvailable);
        if (_hourPassed)
            AddDue(HourPassed);
        if (_dayPassed)
            AddDue(DayPassed);
        if (_clockSetBack)
            AddDue(ClockSetBack);
        if (_backgroundEntered)
            AddDue(BackgroundEntered);
        if (_foregroundEntered)
        {
            AddDue(ForegroundEnteredDefault);
            if (_lastBackgroundTime >= ForegroundEnteredDefaultDeltaTime)
                AddDue(ForegroundEnteredAfterDefaultDeltaTime);
            foreach (var (method, deltaTime) in _afterCustomDeltaTime)
                if (_lastBackgroundTime >= deltaTime)
                    AddDue(method);
        }
        _networkAvailable = _hourPassed = _dayPassed = _backgroundEntered = _foregroundEntered = false;

        foreach (var method in _due)
        {
            try
            { method(); }
            catch (Exception e)
            {
                Log.Error($"UpdateManager.CallMethodsSubscribedToEvents(): can't invoke delegate {method.Method}. Exception = {e}");
            }
        }
        _due.Clear();
    }

    private void AddDue(Action? listeners)
    {
        if (listeners is null)
            return;
        foreach (var method in listeners.GetInvocationList().Cast<Action>())
            if (!_due.Contains(method))
                _due.Add(method);
    }
}
