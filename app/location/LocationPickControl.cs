using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Shows the place from which the sky is seen, and three ways to another one. What is chosen holds at once.</summary>
public sealed class LocationPickControl : Control
{
    /// <summary>Points between the place and the ways to another one.</summary>
    public const float SpaceAbove = 12;

    private ILocationProvider? _locationProvider;
    private IUnitSettings? _settings;

    // Whether the place followed the machine before the user asked where that is.
    private bool? _followedBefore;
    private LocationError? _told;
    private bool _init;

    /// <summary>A button asks for its screen.</summary>
    public event Action? OpenSearchLocation;
    public event Action? OpenManualCoordinates;

    /// <summary>The user has asked where the machine is, and got an answer.</summary>
    public event Action? CurrentLocationFound;

    public LocationInfo? LocationInfo { get; set; }
    public ButtonDisabled? CurrentLocation { get; set; }
    public ButtonDisabled? SearchLocation { get; set; }
    public ButtonDisabled? ManualCoordinates { get; set; }

    /// <param name="location">The place in force if there is none.</param>
    public void UpdateLocation(Location? location)
    {
        Init();
        if (location != null)
            _locationProvider?.CurrentLocation = location;
        if ((location ?? _locationProvider?.CurrentLocation) is { } shown)
            Show(shown);
    }

    /// <summary>What it tells would cover the buttons of the next screen.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        if (_told is { } error)
            LocationNotice.Hide(error, InfoNoticeType.ButtonDescription);
        _told = null;
    }

    protected override void Ended()
    {
        base.Ended();
        _locationProvider?.CurrentLocationChanged -= Show;
        if (!_init || !LocationManager.HasInstance)
            return;
        LocationManager.Instance!.OnLocationUpdated -= OnLocationUpdated;
        LocationManager.Instance!.OnError -= OnLocationFailed;
    }

    private void Init()
    {
        if (_init)
            return;
        _init = true;
        (_locationProvider, _settings) = (ServiceInitializer.Instance<ISkyCore>()?.LocationProvider, ServiceInitializer.Instance<IUnitSettings>());
        Bind(CurrentLocation, "LOCATION_MODE_CURRENT_LOCATION", OnSetCurrentLocation);
        Bind(SearchLocation, "LOCATION_MODE_SEARCH", () => OpenSearchLocation?.Invoke());
        Bind(ManualCoordinates, "LOCATION_MODE_COORDINATES", () => OpenManualCoordinates?.Invoke());
        LocationManager.Instance?.OnLocationUpdated += OnLocationUpdated;
        LocationManager.Instance?.OnError += OnLocationFailed;

        // A reminder or a photo leads to another place, and this screen may stand beside the sky meanwhile.
        _locationProvider?.CurrentLocationChanged += Show;

        static void Bind(ButtonDisabled? button, string title, Action action)
        {
            button?.SetTitle(Localization.Localize(title));
            button?.OnButtonClick = _ => action();
        }
    }

    private void Show(Location location)
    {
        var isUsers = location.Kind == Location.Type.User;
        Mark(CurrentLocation, location.Kind == Location.Type.GPS);
        Mark(SearchLocation, isUsers && !string.IsNullOrEmpty(location.Name));
        Mark(ManualCoordinates, isUsers && string.IsNullOrEmpty(location.Name));
        if (LocationInfo is { } info)
        {
            info.SetInfo(location, _settings?.IsImperial.Value == true);
            BorderMax = BorderMax with { Y = info.DesignSize.Y + SpaceAbove };
        }
    }

    /// <summary>The way in force has another look, and can be pressed all the same.</summary>
    private static void Mark(ButtonDisabled? button, bool isInForce)
    {
        button?.Enabled = !isInForce;
        button?.MouseControl = true;
    }

    private void OnSetCurrentLocation()
    {
        if (_locationProvider == null || LocationManager.Instance is not { } manager)
            return;
        _followedBefore ??= _locationProvider.UseDeviceLocation;
        _locationProvider.UseDeviceLocation = true;
        if (manager.CurrentLocation is { } found)
            OnLocationUpdated(found);
        manager.RequestLocation(userRequest: true);
    }

    private void OnLocationUpdated(Location? fix)
    {
        if (fix == null || _locationProvider is not { UseDeviceLocation: true })
            return;
        var isAnswer = _followedBefore != null;
        _followedBefore = null;
        UpdateLocation(fix);
        if (isAnswer)
            CurrentLocationFound?.Invoke();
    }

    /// <summary>A later answer must not replace the place that the user goes on with.</summary>
    private void OnLocationFailed(LocationError error)
    {
        if (_followedBefore is { } before)
            _locationProvider?.UseDeviceLocation = before;
        _followedBefore = null;

        // Beside all three ways: it speaks of the other two.
        if (!SceneObject.ActiveInHierarchy)
            return;
        _told = error;
        LocationNotice.Show(error, InfoNoticeType.ButtonDescription, this);
    }
}
