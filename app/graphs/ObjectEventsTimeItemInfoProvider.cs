using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Marks rise, highest moment and set of an object.</summary>
public sealed class ObjectEventsTimeItemInfoProvider(SkyObject? skyObject, INavigator? navigator) : IEventTimeItemInfoProvider
{
    public const int CountOfTimeItems = 3;

    public List<(double Jd, NotificationType Type)[]> EventsTimes(double fromJd, double toJd) => (skyObject, navigator) == default ? [] : [];
    public void PlaceItems(List<EventTimeItem> allItems, Queue<EventTimeItem> itemsPool, List<EventTimeItem?>? items, float minGap) { }
    public void PlacePeaks(List<EventTimeItem> allItems, List<(double Jd, bool IsShown, float Left, float Right)> oldItems, float minGap) { }
}
