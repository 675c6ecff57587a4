using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.NoctovaPro;

/// <summary>Says which moments a graph marks, and keeps their hours apart.</summary>
public interface IEventTimeItemInfoProvider
{
    /// <summary>One array for each event or pass, one pair for each mark; a date of 0 gives none.</summary>
    List<(double Jd, NotificationType Type)[]> EventsTimes(double fromJd, double toJd);

    /// <param name="allItems">All marks of the graph, the new ones at its end.</param>
    /// <param name="itemsPool">Spare marks.</param>
    /// <param name="items">The new marks of one array.</param>
    /// <param name="minGap">Between two hours.</param>
    void PlaceItems(List<EventTimeItem> allItems, Queue<EventTimeItem> itemsPool, List<EventTimeItem?>? items, float minGap);

    /// <param name="allItems">The marks of the peaks.</param>
    /// <param name="oldItems">The marks before them: date, whether shown, left and right inset.</param>
    /// <param name="minGap">Between two hours.</param>
    void PlacePeaks(List<EventTimeItem> allItems, List<(double Jd, bool IsShown, float Left, float Right)> oldItems, float minGap);
}
