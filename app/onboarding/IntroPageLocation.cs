/*
 * Turns the answer to two buttons into a location on the provider. Init finds the city of the time
 * zone, and ShowTexts fits the wording to what is known, with _hasFix keeping the state it was
 * written for. The first button runs Start, which passes the page at once or leaves that to
 * OnLocationChanged, subscribed through Await. The second only opens the picker; the panel around
 * the page looks for the result when it is shown again.
 */
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Asks for the place. It offers that of the machine or, since most don't know theirs, the city of its time zone.</summary>
public sealed class IntroPageLocation : IntroPage
{
    private const string Table = "intro";

    private ILocationProvider? _provider;
    private Location? _city;
    private bool? _hasFix;
    private bool _isAwaited;

    /// <summary>
    /// Asks the provider alone, without base.IsPassed; with no provider it is false.
    /// </summary>
    public override bool IsPassed => Provider is { LocationIsDetermined: true };

    private ILocationProvider? Provider => _provider ??= ServiceInitializer.Instance<ISkyCore>()?.LocationProvider;

    // A machine may find its place while the page is open.
    private static bool HasFix => LocationManager.Instance?.CurrentLocation != null;

    public override void OnLayout()
    {
        // Null until Init has written the texts. When a fix turns up, false becomes true and a
        // city offer gives way to the current location.
        if (_hasFix is { } before && before != HasFix)
            ShowTexts();
        base.OnLayout();
    }

    protected override void Init()
    {
        base.Init();
        FirstButton!.OnButtonClick = _ => Start();
        SecondButton!.OnButtonClick = _ => SetManualLocation();
        _city = ZoneCity.Find(LocationsDB.Instance, TimeUtils.CurrentTimeZoneName, Localization.ActiveLanguage);
        ShowTexts();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Await(false);
    }

    private void ShowTexts()
    {
        _hasFix = HasFix;
        var hasCity = !HasFix && _city != null;
        SetTexts(Text("LOCATION_TITLE_INTRO"), Text("LOCATION_SUBTITLE"),
            hasCity ? WithCity("LOCATION_CITY_DESCRIPTION") : ProductNameIdentifier.ReplaceAppName(Text("LOCATION_DESCRIPTION")),
            hasCity ? WithCity("LOCATION_BUTTON_CITY") : Text("LOCATION_BUTTON_CURRENT_LOCATION"), Text("LOCATION_BUTTON_MANUAL_LOCATION"));

        static string Text(string key) => Localization.Localize(key, Table);

        string WithCity(string key) =>
            ProductNameIdentifier.ReplaceAppName(Localization.Localize(key)).Replace("%{RT_CITY}", _city!.Name, StringComparison.Ordinal);
    }

    private void Start()
    {
        // The exact opposite of hasCity in ShowTexts; were the two to differ, the button would do
        // something other than its text says.
        if (HasFix || _city == null)
        {
            SetCurrentLocation();
            return;
        }

        Provider?.UseDeviceLocation = false;
        Provider?.CurrentLocation = _city;
        Pass();
    }

    /// <summary>A place that is known already serves at once; a better one may follow.</summary>
    private void SetCurrentLocation()
    {
        if (Provider is not { } provider || LocationManager.Instance is not { } manager)
            return;
        provider.UseDeviceLocation = true;
        if (manager.CurrentLocation is { } found)
        {
            provider.CurrentLocation = found;
            Pass();
        }
        else
        {
            // Subscribed before RequestLocation below, so an answer given during that call is
            // heard too.
            Await(true);
        }

        manager.RequestLocation(userRequest: true);
    }

    private void SetManualLocation()
    {
        // A fix that arrives late must not pass the page while the user is picking by hand.
        Await(false);
        Provider?.UseDeviceLocation = false;
        ServiceInitializer.Instance<NavigationManager>()?.Open(new LocationPickPanelState(NavigationSource.Intro));
    }

    /// <summary>However often the button is pressed, the answer is heard once.</summary>
    private void Await(bool isAwaited)
    {
        // Tests the field, not the property, so OnDestroy starts no lookup of the provider.
        if (_isAwaited == isAwaited || _provider == null)
            return;
        _isAwaited = isAwaited;
        if (isAwaited)
            _provider.CurrentLocationChanged += OnLocationChanged;
        else
            _provider.CurrentLocationChanged -= OnLocationChanged;
    }

    private void OnLocationChanged(Location location)
    {
        // Any change ends the wait, but only a GPS one passes the page.
        Await(false);
        if (location.Kind == Location.Type.GPS)
            Pass();
    }
}
