using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Lets the user choose the place from which the sky is seen, and tells which it is.</summary>
public class LocationPickHelper : Component
{
    private ILocationProvider? _locationProvider;
    private NavigationManager? _navigation;
    private LocationPickedCompletionHandler? _completion;
    private bool _init;

    public delegate void CurrentLocationChangedEventHandler(Location location);
    public delegate void LocationPickedCompletionHandler(Location location);

    public CurrentLocationChangedEventHandler? CurrentLocationChanged { get; set; }

    public ILocationProvider? LocationProvider
    {
        get
        {
            Init();
            return _locationProvider;
        }
    }

    public Location? CurrentLocation => LocationProvider?.CurrentLocation;

    /// <summary>Opens the choice; the completion comes when the user has left it, in whatever way.</summary>
    public void PickLocation(LocationPickedCompletionHandler? completion)
    {
        Init();

        // A request during a transition would be dropped, and then nobody shall wait for a choice that never comes.
        if (_navigation is not { IsTransitInProgress: false })
            return;
        Forget();
        var state = new LocationPickPanelState(NavigationSource.Button);
        _navigation.Open(state);
        if (!_navigation.IsTransitInProgress && !_navigation.OpenedStack.Contains(state))
            return;
        _completion = completion;
        _navigation.BackStarted += OnBackStarted;
    }

    protected override void OnCreate() => Init();

    protected override void Ended()
    {
        base.Ended();
        Forget();
        if (_locationProvider != null)
            _locationProvider.CurrentLocationChanged -= OnLocationChanged;
    }

    private void Init()
    {
        _navigation ??= ServiceInitializer.Instance<NavigationManager>();
        if (_init || ServiceInitializer.Instance<ISkyCore>()?.LocationProvider is not { } provider)
            return;
        (_init, _locationProvider) = (true, provider);
        provider.CurrentLocationChanged += OnLocationChanged;
    }

    private void OnLocationChanged(Location location) => CurrentLocationChanged?.Invoke(location);

    private void OnBackStarted(NavigationManager sender, INavigationPanel? oldPanel,
        IPanelState oldPanelState, INavigationPanel? newPanel, IPanelState newPanelState)
    {
        if (oldPanelState is not LocationPickPanelState)
            return;
        var completion = _completion;
        Forget();
        if (CurrentLocation is { } place)
            completion?.Invoke(place);
    }

    private void Forget()
    {
        _completion = null;
        if (_navigation.IsAlive())
            _navigation!.BackStarted -= OnBackStarted;
    }
}
