using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The state of a screen with a clock: it always holds the moment that the screen last showed.</summary>
/// <typeparam name="T">The class of its panel.</typeparam>
public abstract class ViewPanelState<T> : BasePanelState<T>, IViewState where T : INavigationPanel
{
    private readonly Location? _location;
    private readonly AstronomyTimeZoneInfo? _timeZone;

    // The clock stands in the panel, which ends before its state does.
    private readonly WeakReference<ITimeProvider?> _clock = new(null);
    private double _jd;
    private bool _now;

    /// <summary>Here and now.</summary>
    protected ViewPanelState(NavigationSource source) : base(source) => (_now, IsCurrentLocation) = (true, true);

    protected ViewPanelState(NavigationSource source, SkyParams param, bool isCurrentLocation = true) : base(source) =>
        (_jd, _location, _timeZone, IsCurrentLocation) = (param.Jd, param.Location, param.TimeZone, isCurrentLocation);

    /// <summary>Whoever follows the present here goes on with it there, and at the present place.</summary>
    protected ViewPanelState(NavigationSource source, (SkyParams Params, bool Now) at, bool isCurrentLocation = true) : base(source)
    {
        (_now, IsCurrentLocation) = (at.Now, at.Now || isCurrentLocation);
        if (!at.Now)
            (_jd, _location, _timeZone) = (at.Params.Jd, at.Params.Location, at.Params.TimeZone);
    }

    public ITimeProvider? TimeProvider => _clock.TryGetTarget(out var clock) ? clock : null;
    public ILocationProvider? LocationProvider { get; private set; }
    public bool IsCurrentLocation { get; }
    public bool IsNow => TimeProvider?.Now ?? _now;
    public double CurrentJd => IsNow ? TimeProvider?.NowJd ?? TimeUtils.GetNowJD() : TimeProvider?.Jd ?? _jd;
    public Location CurrentLocation => IsCurrentLocation ? LocationProvider!.CurrentLocation : _location!;
    public SkyParams CurrentParams => new(CurrentJd, CurrentLocation, TimeZone);
    public string? TimeUnit { get; set; }

    private AstronomyTimeZoneInfo TimeZone => IsCurrentLocation ? LocationProvider!.TimeZone : _timeZone!;

    /// <summary>The moment for the next <see cref="Init"/>; a clock that is bound goes on.</summary>
    public void SetTime(double jd, bool now) => (_jd, _now) = (jd, now);

    public void Init(ITimeProvider timeProvider, ILocationProvider locationProvider)
    {
        ClockOwner.Leave(TimeProvider, Keep);
        _clock.SetTarget(timeProvider);
        LocationProvider = locationProvider;
        var own = new TimeManager(ServiceInitializer.Instance<ITimeManager>() ?? new TimeManager());

        // The panel's clock may still serve another state, which must keep its moment.
        var (jd, now) = (_jd, _now);
        ClockOwner.Take(timeProvider, Keep);
        timeProvider.Init(own, () => TimeZone);
        timeProvider.Now = now;
        if (!now)
            timeProvider.Jd = jd;
    }

    private void Keep(double jd) => (_jd, _now) = (jd, TimeProvider!.Now);
}
