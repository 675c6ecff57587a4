using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Opens the objects that belong to an object, an event or an article.</summary>
public class ConnectedObjectsViewState : BaseItemListPanelState<ConnectedObjectsView>
{
    public ConnectedObjectsViewState(SkyObject skyObject, (SkyParams, bool) skyParams, NavigationSource source) : base(source, skyParams) =>
        InfoViewProvider = new ObjectInfoProvider(skyObject);

    public ConnectedObjectsViewState(CalendarEvent calendarEvent, (SkyParams, bool) skyParams, NavigationSource source) : base(source, skyParams) =>
        InfoViewProvider = new Subject(new DataFormatter(Names).FormatEventFullName(calendarEvent), Names,
            () => ServiceInitializer.Instance<IObjects>() is { } objects ? calendarEvent.GetRelatedSkyObjects(objects) : []);

    public ConnectedObjectsViewState(INewsInfoProvider newsInfoProvider, NavigationSource source) : base(source, 0) => InfoViewProvider = newsInfoProvider;

    /// <summary>Names what the list is about.</summary>
    public IInfoViewProvider InfoViewProvider { get; }

    private static ISkyObjectsInfoProvider Names => ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
}
