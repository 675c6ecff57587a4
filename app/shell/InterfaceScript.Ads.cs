using Ostrel.Service.Ads;

namespace Ostrel.NoctovaPro;

// Ads between screens. A program without a registered network never asks for one.
public sealed partial class InterfaceScript
{
    private InterstitialsController? _interstitialsController;

    private bool IsAdInProgress => _interstitialsController is { AdInProgress: true };

    /// <summary>Not in the run of the first pages: a newcomer sees the sky.</summary>
    private void InitAds()
    {
        if (ServiceInitializer.Instance<IAdNetwork>() == null)
            return;
        AdTracking.Begin("0");
        _interstitialsController = new(static () => true);
    }

    /// <summary>A screen has closed, and another or none lies below it.</summary>
    private void OfferAdAfterBack(INavigationPanel closed, INavigationPanel? below)
    {
        if (below == null)
            _interstitialsController?.TryToShowInterstitial("sky_home");
        else if (closed is ObjectInfoCard or EventInfoCard)
            _interstitialsController?.TryToShowInterstitial(closed is ObjectInfoCard ? "object_back" : "event_back");
    }

    /// <summary>A screen has made room for what it leads to in the sky.</summary>
    private void OfferAdAfterMinimizing()
    {
        if (_navigation?.OpenedStack is not [.., var top])
            return;
        if (top.Source is NavigationSource.ObjectViewInSky or NavigationSource.EventViewInSky)
            _interstitialsController?.TryToShowInterstitial("sky_target");
        else if (top.Source is NavigationSource.ObjectTime or NavigationSource.EventTime)
            _interstitialsController?.TryToShowInterstitial("sky_time");
    }
}
