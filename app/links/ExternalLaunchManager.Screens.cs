using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Orvid;
using Ostrel.Service.Core;

namespace Ostrel.NoctovaPro;

// The screens that have a name outside.
public sealed partial class ExternalLaunchManager
{
    /// <summary>Name, what the reports call it, and what it does.</summary>
    private static readonly Dictionary<string, (string Word, Action<ExternalLaunchManager, NavigationSource> Open)> _screens = new()
    {
        ["search"] = ("Search", static (its, source) => its.Open(new SearchPanelState(source))),
        ["astrocalendar"] = ("Calendar", static (its, source) => its.Open(new CalendarPanelState(source))),
        ["calendar"] = ("Calendar", static (its, source) => its.Open(new CalendarPanelState(source))),
        ["moon_calendar"] = ("MoonCalendar", static (its, source) => its.OpenCalendar("1", source)),
        ["meteor_showers_calendar"] = ("MeteorShowersCalendar", static (its, source) => its.OpenCalendar("2", source)),
        ["twilight_calendar"] = ("TwilightCalendar", static (its, source) => its.OpenCalendar("3", source)),
        ["location"] = ("Locations", static (its, source) => its.Open(new LocationPickPanelState(source))),
        ["visibletonight"] = ("VisibleTonight",
            static (its, source) => its.Open(new VisibleTonightViewState(source, DirectionSelectionStatus.None, default, default, restoreTime: false))),
        ["skyview"] = ("SkyView", static (its, _) => its.ActOnSky(TurnSensorsOn)),
        ["skyview_ar"] = ("ARSkyView", static (its, _) => its.ActOnSky(its.OpenCamera)),
        ["astronews"] = ("Astronews", static (its, source) => its.Open(new NewsFeedState(source, 0))),
        ["emailsubscription"] = ("EmailSubscription", static (its, _) => its.OpenNewsletter()),
        ["gallery"] = ("PhotoGalleryView", static (its, _) => its.Open(new PhotoGalleryViewState(NavigationSource.URL))),
    };

    private static void TurnSensorsOn()
    {
        // Without sensors the bare sky is all there is to see.
        if (ServiceInitializer.Instance<OrvidSwitcher>() is not { IsAvailable: true } sensors)
            return;
        sensors.SetOnWithChecks(true);
        sensors.ResetPause();
    }

    private bool Show(string name, NavigationSource source)
    {
        if (!_screens.TryGetValue(name, out var screen))
        {
            Report(source.ToString(), "", "Nothing");
            return false;
        }

        Report(source.ToString(), ShowKey, screen.Word);
        return Act(() => screen.Open(this, source));
    }

    private void Open(IPanelState state)
    {
        if (_navigation is not { } navigation)
            return;
        IsOpeningPanel = true;
        navigation.Open(state, backToMainScreenThenOpen: true, () => IsOpeningPanel = false);
        // A screen that can't be made is never there.
        IsOpeningPanel &= navigation.IsTransitInProgress;
    }

    private void OpenCalendar(string tab, NavigationSource source)
    {
        if (_navigation?.TopPanel is CalendarPanel { IsMinimized: false })
            CalendarTabChanged?.Invoke(tab);
        else
            Open(new CalendarPanelState(tab, source));
    }

    private void OpenNewsletter()
    {
        if (_states?.HasServer(RequestType.Main) == true)
            Open(new EmailSubscriptionState(NavigationSource.URL, _states));
    }

    private void OpenCamera()
    {
        if (RealityOpened is not { } opened)
            return;
        TurnSensorsOn();
        opened(true, true);
    }
}
