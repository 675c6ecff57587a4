using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The objects that belong to an object, an event or an article.</summary>
public class ConnectedObjectsView : BaseItemListPanel
{
    private ConnectedObjectsViewState? _state;

    // From the template.
    public SpriteText? Comment { get; set; }
    public ConnectedObjectsList? ObjectsList { get; set; }

    public override string PanelTag => "connected_objects";

    public override void SetStateSource(NavigationSource source) => _state?.Source = source;
    public override (SkyParams, bool) GetStateParams() => (_state!.CurrentParams, _state.IsNow);
    public override (ITimeProvider, double) GetStateTimeProvider() => (_state!.TimeProvider!, _state.CurrentJd);

    public override void SetState(IPanelState panelState, Action ready)
    {
        if (panelState is ConnectedObjectsViewState state)
        {
            _state = state;
            Init();
        }
        else
            Log.Error("ConnectedObjectsViewState is null!");
        ready();
    }

    public override void Init()
    {
        if (_state == null || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        _state.Init(TimeProvider!, sky.LocationProvider);
        ObjectsList?.Init(this);
        ObjectsList?.SetState(_state, sky.SkyParamsProvider().Now, null, null);
        Comment?.Text = _state.InfoViewProvider.Title;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (ObjectsList is { } list)
            (list.ObjectTimeClicked, list.ObjectTimeLongPressed, list.ObjectViewInSkyClicked, list.ObjectItemSelected) =
                (OnObjectTimeClicked, OnObjectTimeLongPressed, OnObjectViewInSkyClicked, OnObjectItemSelected);
        Title?.Text = Localization.Localize("CONNECTED_OBJECTS");
    }
}
