/*
 * Listens to one NavigationManager and reports each panel that opens, closes, shrinks or grows.
 * When a LocationPickPanel opens, the place in force is remembered, and on the way out it is
 * compared with the place of that moment. The fields for this hold from one such opening to the
 * next, so closing reports make sense only after OnOpenStarted has seen the opening.
 */
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Every way from screen to screen, and more closely those by which a place is chosen.
public sealed partial class Aggregator
{
    private const string Navigation = "Navigation";
    private const string LocationCategory = "Location";

    private readonly IntState _locationOpenCount = new(0, "LocationOpenCount", StatePrefix);

    // In force when the choice of the place was opened.
    private Location? _currentLocation;
    private bool _isCityOpened;
    private NavigationManager? _navigationManager;

    public NavigationManager? NavigationManager
    {
        get => _navigationManager;
        set
        {
            // The same manager again changes nothing; without this, Init would run once more.
            if (ReferenceEquals(value, _navigationManager))
                return;
            if (_navigationManager is { } old)
            {
                // The old manager has to be let go, or its panels would still be reported and it
                // would keep this object alive.
                old.OpenStarted -= OnOpenStarted;
                old.BackStarted -= OnBackStarted;
                old.MinimizationStarted -= OnMinimizationStarted;
                old.MaximizationStarted -= OnMaximizationStarted;
            }
            _navigationManager = value;
            // Runs with the new manager already in the field but before its events are subscribed,
            // and also when the manager is taken away with null.
            Init();
            if (value == null)
                return;
            value.OpenStarted += OnOpenStarted;
            value.BackStarted += OnBackStarted;
            value.MinimizationStarted += OnMinimizationStarted;
            value.MaximizationStarted += OnMaximizationStarted;
        }
    }

    private static Location? PlaceNow => ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.CurrentLocation;

    /// <summary>
    /// Only a place of the kind User is split, by the sign of its id: -1 gives "Manual", 0 or 7
    /// gives "City". Other kinds go out by their enum name, and no place gives null.
    /// </summary>
    private static string? KindOf(Location? place) => place is { Kind: Location.Type.User } ? place.Id < 0 ? "Manual" : "City" : place?.Kind.ToString();

    /// <summary>
    /// The source is that of the last entry in OpenedStack, so the stack must not be empty when
    /// this event comes.
    /// </summary>
    private static void OnMinimizationStarted(NavigationManager sender, INavigationPanel panel) =>
        Log(Navigation, "Min", (AnalyticsKeys.From, ReportValues.Panel(panel)), (AnalyticsKeys.Source, sender.OpenedStack[^1].Source.ToString()));

    private static void OnMaximizationStarted(NavigationManager sender, INavigationPanel panel) =>
        Log(Navigation, "Max", (AnalyticsKeys.To, ReportValues.Panel(panel)));

    private void OnOpenStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        Log(Navigation, "Open", (AnalyticsKeys.From, ReportValues.Panel(oldPanel)), (AnalyticsKeys.To, ReportValues.Panel(newPanel)),
            (AnalyticsKeys.Source, newState.Source.ToString()));
        if (newPanel is not LocationPickPanel)
            return;
        // From here a new choice begins: the flag and the remembered place of the last one are
        // replaced together.
        _locationOpenCount.Value++;
        (_isCityOpened, _currentLocation) = (false, PlaceNow);
    }

    private void OnBackStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        Log(Navigation, "Close", (AnalyticsKeys.From, ReportValues.Panel(oldPanel)), (AnalyticsKeys.To, ReportValues.Panel(newPanel)));

        // The choice of a place ends with its own screen, or past it from one of the two that it leads to.
        if (oldPanel is LocationPickPanel || (oldPanel is LocationSearchPanel or LocationCoordinatePanel && newPanel is not LocationPickPanel))
            LogLocationClose();
        // Checked apart from the closing above. Going from the search back to the
        // LocationPickPanel comes only here, while going past it reports the closing first and
        // then comes here too.
        if (oldPanel is LocationSearchPanel)
            LogLocationCityClose();
        else if (oldPanel is LocationCoordinatePanel && oldState is LocationCoordinatePanelState { HasError: true })
            Log(LocationCategory, "CoordinateClose", (AnalyticsKeys.Info, "CoordinateBackError"));
    }

    private void LogLocationClose()
    {
        // Read once, so that the kind and the comparison speak of the same place. From and To may
        // be equal beside "Changed": one city exchanged for another gives "City" twice.
        var now = PlaceNow;
        Log(LocationCategory, "Close", (AnalyticsKeys.From, KindOf(_currentLocation)), (AnalyticsKeys.To, KindOf(now)),
            (AnalyticsKeys.Info, _currentLocation != now ? "Changed" : "Not changed"));
    }

    /// <summary>The first way back after the choice was opened isn't told.</summary>
    private void LogLocationCityClose()
    {
        if (_isCityOpened)
            Log(LocationCategory, "CityClose", (AnalyticsKeys.Info, "CityBack"));
        // Set on the first way back, and cleared only when a LocationPickPanel opens. Three ways
        // back from the search within one choice thus give two reports.
        _isCityOpened = true;
    }
}
