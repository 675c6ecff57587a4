using Ostrel.Service.Core;
using Ostrel.Service.Links;

namespace Ostrel.NoctovaPro;

// Links, from outside and from the program's own texts.
public sealed partial class InterfaceScript
{
    private IExternalLaunchManager? _links;

    private void ConnectLinks()
    {
        _links = ServiceInitializer.Instance<IExternalLaunchManager>();
        _links?.Init(ServiceInitializer.Instance<IServiceStates>());
        _links?.RealityOpened += SetRealityOpened;
        OpenURLManager.Instance?.OpenedByURL += OnOpenedByExternalURL;
        ServiceInitializer.Instance<IInternalLaunchManager>()?.RedirectInternalURL = OnOpenedByExternalURL;
    }

    private void DisconnectLinks()
    {
        _links?.RealityOpened -= SetRealityOpened;
        if (OpenURLManager.HasInstance)
            OpenURLManager.Instance?.OpenedByURL -= OnOpenedByExternalURL;
        ServiceInitializer.Instance<IInternalLaunchManager>()?.RedirectInternalURL = null;
    }

    private bool OnOpenedByExternalURL(string url)
    {
        if (_links is not { } links)
            return false;
        if (!_isDirectionBeingSelected)
            return links.OpenedByURL(url);
        AfterDirectionSelection(() => links.OpenedByURL(url));
        return true;
    }

    /// <summary>For what comes from outside while a direction is chosen: the list first takes back the choice that was to be made for it.</summary>
    public void AfterDirectionSelection(Action action)
    {
        if (_isDirectionBeingSelected && _navigation is { IsTransitInProgress: false } navigation)
            navigation.Open(new VisibleTonightViewState(NavigationSource.URL, DirectionSelectionStatus.Cancelled, default, default, restoreTime: false),
                completion: action);
        else
            action();
    }
}
