using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro;

/// <summary>Marks the beginning and the end of an event.</summary>
public sealed class EventTimeItemInfoProvider(double startDate, double endDate, bool isDayOnly) : IEventTimeItemInfoProvider
{
    public List<(double Jd, NotificationType Type)[]> EventsTimes(double fromJd, double toJd) =>
        startDate != endDate ? [[(startDate, NotificationType.Event), (endDate, NotificationType.Event)]]
        : isDayOnly ? [[(startDate, NotificationType.Event), (startDate + 1, NotificationType.Event)]]
        : [[(startDate, NotificationType.Event)]];

    public void PlaceItems(List<EventTimeItem> allItems, Queue<EventTimeItem> itemsPool, List<EventTimeItem?>? items, float minGap)
    {
        foreach (var item in items ?? [])
            if (item != null)
                item.SceneObject.Active = true;
        if (items is [var first, var second, ..])
            EventTimeItem.SpreadOutItems(first, second, minGap, null);
    }

    public void PlacePeaks(List<EventTimeItem> allItems, List<(double Jd, bool IsShown, float Left, float Right)> oldItems, float minGap)
    {
        foreach (var item in allItems)
            item.SceneObject.Active = true;
        EventTimeItem.SpreadOutPeaks(allItems.ConvertAll(static item => (item, false)), minGap);
    }
}
