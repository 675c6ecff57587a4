using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What the user has marked with a star.</summary>
public sealed class FavoritesView : BaseItemListPanel
{
    private FavoritesState? _state;

    /// <summary>From the template.</summary>
    public FavoritesList? List { get; set; }

    public override void SetStateSource(NavigationSource source) => _state?.Source = source;
    public override (SkyParams, bool) GetStateParams() => (_state!.CurrentParams, _state.IsNow);
    public override (ITimeProvider, double) GetStateTimeProvider() => (_state!.TimeProvider!, _state.CurrentJd);

    public override void SetState(IPanelState panelState, Action ready)
    {
        if (panelState is FavoritesState state)
        {
            _state = state;
            Init();
        }
        else
            Log.Error("FavoritesState is null!");
        ready();
    }

    public override void Init()
    {
        if (_state == null || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        var favorites = ServiceInitializer.Instance<IFavoritesProvider>();
        var (objects, events) = (favorites?.SkyObjects ?? [], favorites?.Events ?? []);
        _state.Init(TimeProvider!, sky.LocationProvider);
        List?.Init(this);
        List?.SetState(_state, sky.SkyParamsProvider().Now, [.. objects], events);
        ServiceInitializer.Instance<IFavoritesAggregator>()?.FavoriteOpen(events.Count, objects.Count);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Text = Localization.Localize("FAVORITES_OBJECTS");
        if (List is not { } list)
            return;
        (list.ObjectTimeClicked, list.ObjectTimeLongPressed, list.ObjectViewInSkyClicked, list.ObjectItemSelected) =
            (OnObjectTimeClicked, OnObjectTimeLongPressed, OnObjectViewInSkyClicked, OnObjectItemSelected);
        (list.EventTimeClicked, list.EventTimeLongPressed, list.EventViewInSkyClicked, list.EventItemSelected) =
            (OnEventTimeClicked, OnEventTimeLongPressed, OnEventViewInSkyClicked, OnEventItemSelected);
    }
}
