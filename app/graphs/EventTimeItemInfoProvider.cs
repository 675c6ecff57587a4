using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro;

/// <summary>Marks the beginning and the end of an event.</summary>
public sealed class EventTimeItemInfoProvider(double startDate, double endDate, bool isDayOnly) : IEventTimeItemInfoProvider
{
    public List<(double Jd, NotificationType Type)[]> EventsTimes(double fromJd, double toJd) =>
        startDate != endDate ? [[(startDate, NotificationType.Event), (endDate, NotificationType.Event)]]
        : isDayOnly ? [[(startDate, NotificationType.Event), (startDate + 1, NotificationType.Event)]]
        : [[(startDate, NotificationType.Event)]];

    public void PlaceItems(List<EventTimeItem> allItems, Queue<EventTimeItem> itemsPool, List<EventTimeItem?>? items, float minGap) { }
    public void PlacePeaks(List<EventTimeItem> allItems, List<(double Jd, bool IsShown, float Left, float Right)> oldItems, float minGap) { }
}
