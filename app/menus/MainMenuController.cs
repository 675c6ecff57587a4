/*
 * Decides which rows of the main menu show and what each action does. InitParameters fills a table
 * from action names to handlers, and a handler either makes a panel state for NavigationManager or
 * leaves the menu for the market, a letter, an address or the end of the program. The panels that
 * go through Open are counted as clicks, those of OpenView are not. Services are looked up at the
 * moment of use, and without a NavigationManager no panel opens.
 */
using Ostrel.Orvid;
using Ostrel.Service.Core;

namespace Ostrel.NoctovaPro;

/// <summary>The way to the screens that have no button of their own.</summary>
public sealed class MainMenuController : MenuController
{
    /// <summary>A compass can be calibrated, and a letter written or asked for, only where there is one to calibrate or somebody to answer.</summary>
    public override bool IsItemVisible(string? name) => name switch
    {
        "MENU_CALIBRATION" => ServiceInitializer.Instance<OrvidSwitcher>()?.IsCompassAvailable == true,
        "MENU_FEEDBACK" => Sharing.SupportAddress.Length > 0,
        "MENU_NEWSLETTER" => States?.HasServer(RequestType.Main) == true,
        _ => true,
    };

    /// <summary>
    /// Looked up at each use, so a service registered later is still found; null while there is
    /// none.
    /// </summary>
    private static IServiceStates? States => ServiceInitializer.Instance<IServiceStates>();

    /// <summary>
    /// The keys are the action names by which a row calls its handler. Favorites takes the moment
    /// of the main screen where there is one, and otherwise starts at scroll position 0.
    /// </summary>
    protected override void InitParameters() => MenuActions = new()
    {
        ["OpenView"] = OpenView,
        ["OpenUrl"] = OpenUrl,
        ["OpenFavorites"] = _ => Open("Favorites", MainScreenControlsRoot.Moment is { } moment
            ? new FavoritesState(moment, NavigationSource.Menu) : new FavoritesState(NavigationSource.Menu, 0)),
        ["OpenNewsFeed"] = _ => Open("NewsFeed", new NewsFeedState(NavigationSource.Menu, 0)),
        ["OpenGallery"] = _ => Open("OpenGallery", new PhotoGalleryViewState(NavigationSource.Button)),
        ["OpenExperience"] = _ => Open("Experience", new TutorialsState(NavigationSource.Menu, 0)),
        ["OpenEmailSubscription"] = _ => OpenEmailSubscription(),
        ["OpenMarket"] = OpenMarket,
        ["SendFeedback"] = _ => SendFeedback(),
        ["ExitTheApp"] = _ => ApplicationExtensions.Quit("the menu"),
    };

    /// <summary>For a row whose screen is still to come. No menu has one now.</summary>
    public static void FeatureNotImplemented() => ServiceInitializer.Instance<IDebugAlertController>()?.NotImplemented();

    /// <summary>
    /// Here the row's parameter names the screen, so one action serves several rows.
    /// </summary>
    private static void OpenView(string? name)
    {
        IPanelState? state = name switch
        {
            "MENU_NOTIFICATIONS" => new NotificationsPanelState(NavigationSource.Menu),
            "MENU_SETTINGS" => new SettingsMenuState(NavigationSource.Menu, 0),
            "MENU_CALIBRATION" => new CalibrationPanelState(NavigationSource.Menu),
            "MENU_HELP" => new HelpMenuState(NavigationSource.Menu),
            "HELP_CREDITS" => new CreditsMenuState(NavigationSource.Menu),
            _ => null,
        };
        // An unknown or missing name has given null, and the menu stays as it is.
        if (state != null)
            ServiceInitializer.Instance<NavigationManager>()?.Open(state);
    }

    /// <summary>
    /// Counts the click before navigating. The id is only the name in the statistics and may differ
    /// from the action, as "Favorites" does from "OpenFavorites".
    /// </summary>
    private static void Open(string id, IPanelState state)
    {
        Analytics.LogEvent("MenuItem", "Click", new Dictionary<string, string?> { ["Id"] = id });
        ServiceInitializer.Instance<NavigationManager>()?.Open(state);
    }

    /// <summary>
    /// The state needs the service itself, so without one nothing opens and no click is counted.
    /// </summary>
    private static void OpenEmailSubscription()
    {
        if (States is { } states)
            Open("EmailSubscription", new EmailSubscriptionState(NavigationSource.Menu, states));
    }

    /// <param name="path">A program of the catalogue.</param>
    private static void OpenMarket(string? path)
    {
        Analytics.LogEvent("MenuItem", "OpenMarket", new Dictionary<string, string?> { ["URL"] = "OpenMarket" });
        Market.OpenMarket(path, showInsideApp: true);
    }

    /// <summary>
    /// The sensor report goes along with the letter; it is empty where the sensor services aren't
    /// registered.
    /// </summary>
    private static void SendFeedback()
    {
        Analytics.LogEvent("MenuItem", "Click", new Dictionary<string, string?> { ["Id"] = "Feedback" });
        Sharing.Instance.SendFeedback(null, SensorReport.GetDeviceOrvidDescription(), "");
    }

    internal static void OpenUrl(string? url)
    {
        // Tested before the log, so that a row without an address isn't counted as opened.
        if (string.IsNullOrEmpty(url))
            return;
        Analytics.LogEvent("MenuItem", "OpenURL", new Dictionary<string, string?> { ["URL"] = url });
        Platform.Open(url);
    }
}
