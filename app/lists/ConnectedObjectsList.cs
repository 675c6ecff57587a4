using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The objects that belong to what a state is about. The chosen tab is kept there.</summary>
public class ConnectedObjectsList : SortBaseList
{
    private ConnectedObjectsViewState? _state;

    public override string GetSortingTab() => _state?.SortingTab ?? "0";

    public override void SortingClick(string senderName)
    {
        base.SortingClick(senderName);
        _state?.SortingTab = senderName;
    }

    public override void SetState(IPanelState? state, SkyParams nowParam, IList<SkyObject?>? skyObjects, IList<CalendarEvent>? events)
    {
        if (state is not ConnectedObjectsViewState its)
        {
            Log.Error("ConnectedObjectsViewState is null!");
            return;
        }
        (_state, CurrentParam) = (its, its.CurrentParams);
        SkyObject[] objects = its.InfoViewProvider switch
        {
            INewsInfoProvider news => news.ConnectedObjects,
            IEventInfoProvider e => e.RelatedObjects,
            IObjectInfoProvider obj => obj.ConnectedObjects,
            _ => [],
        };
        base.SetState(state, nowParam, objects, null);
    }
}
