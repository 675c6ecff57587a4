using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Opens the objects that belong to an object, an event or an article.</summary>
public class ConnectedObjectsViewState : BaseItemListPanelState<ConnectedObjectsView>
{
    public ConnectedObjectsViewState(SkyObject skyObject, (SkyParams, bool) skyParams, NavigationSource source) : base(source, skyParams) =>
        InfoViewProvider = new ObjectInfoProvider(skyObject);

    public ConnectedObjectsViewState(CalendarEvent calendarEvent, (SkyParams, bool) skyParams, NavigationSource source) : base(source, skyParams) =>
        InfoViewProvider = new EventInfoProvider(calendarEvent);

    public ConnectedObjectsViewState(INewsInfoProvider newsInfoProvider, NavigationSource source) : base(source, 0) => InfoViewProvider = newsInfoProvider;

    /// <summary>Names what the list is about.</summary>
    public IInfoViewProvider InfoViewProvider { get; }

    protected override string Icon => "list";
}
