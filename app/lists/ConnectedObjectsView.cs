using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The objects that belong to an object, an event or an article.</summary>
public class ConnectedObjectsView : BaseItemListPanel
{
    private ConnectedObjectsViewState? _state;

    public override void SetStateSource(NavigationSource source) => _state?.Source = source;
    public override (SkyParams, bool) GetStateParams() => (_state?.CurrentParams ?? default, _state?.IsNow ?? true);
    public override (ITimeProvider, double) GetStateTimeProvider() => throw new NotImplementedException();
    public override void SetState(IPanelState panelState, Action ready)
    {
        _state = panelState as ConnectedObjectsViewState;
        ready();
    }
}
