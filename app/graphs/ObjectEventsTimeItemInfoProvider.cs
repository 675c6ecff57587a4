using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>Marks rise, highest moment and set of an object.</summary>
public sealed partial class ObjectEventsTimeItemInfoProvider(SkyObject? skyObject, INavigator? navigator) : IEventTimeItemInfoProvider
{
    /// <summary>Of one pass.</summary>
    public const int CountOfTimeItems = 3;

    public List<(double Jd, NotificationType Type)[]> EventsTimes(double fromJd, double toJd) => skyObject?.PlaceKnown((fromJd + toJd) / 2) != Known.Well ? []
        : CalcAppearances(fromJd, toJd).ConvertAll(static pass =>
            new[] { (pass.Rise, NotificationType.Object_Rise), (pass.Max, NotificationType.Object_Max), (pass.Set, NotificationType.Object_Set) });

    public void PlaceItems(List<EventTimeItem> allItems, Queue<EventTimeItem> itemsPool, List<EventTimeItem?>? items, float minGap)
    {
        if (items is not [var rise, var culmination, var set] || allItems == null || itemsPool == null)
            return;
        var count = 0;
        foreach (var item in items)
        {
            if (item == null)
                continue;
            item.SceneObject.Active = true;
            count++;
        }
        // The new ones stand at the end.
        var last = allItems.Count - count;
        var (previous, secondPrevious) = (last > 0 ? allItems[last - 1] : null, last > 1 ? allItems[last - 2] : null);

        bool IsClose(EventTimeItem? left, EventTimeItem? right) => left != null && right != null && EventTimeItem.LabelsSpacing(left, right) < minGap;
        if (culmination != null && (IsClose(rise, culmination) || IsClose(culmination, set)))
        {
            culmination.ReturnToPool(allItems, itemsPool);
            culmination = null;
        }
        EventTimeItem.SpreadOutItems(rise, set, minGap, null);
        EventTimeItem.SpreadOutItems(previous, rise, minGap, () =>
        {
            if (!IsClose(secondPrevious, previous) && !IsClose(rise, culmination ?? set))
                return;
            previous!.ReturnToPool(allItems, itemsPool);
            rise!.SetInsets(0, rise.Label?.BorderMax.X ?? 0);
        });
    }

    public void PlacePeaks(List<EventTimeItem> allItems, List<(double Jd, bool IsShown, float Left, float Right)> oldItems, float minGap)
    {
        var placed = new List<(EventTimeItem, bool)>(allItems.Count);
        foreach (var item in allItems)
        {
            // Whoever was there before stays where it was: labels don't jump when the graph is made anew.
            var old = oldItems.Find(it => Math.Abs(it.Jd - item.Jd) <= Second);
            var isKnown = old != default;
            item.SetInsets(old.Left, old.Right);
            item.SceneObject.Active = !isKnown || old.IsShown;
            placed.Add((item, isKnown));
        }
        EventTimeItem.SpreadOutPeaks(placed, minGap);
    }
}
