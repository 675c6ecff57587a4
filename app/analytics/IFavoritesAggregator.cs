/*
 * Takes each change of favourites, with matching overloads for sky objects and calendar events,
 * and two reports that carry only counts.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Counts what people do with their favourites.</summary>
public interface IFavoritesAggregator
{
    void FavoriteAdd(SkyObject obj, INavigationPanel? panel, NavigationSource source);
    void FavoriteAdd(CalendarEvent e, INavigationPanel? panel, NavigationSource source);
    void FavoriteRemove(SkyObject obj, INavigationPanel? panel, NavigationSource source);
    void FavoriteRemove(CalendarEvent e, INavigationPanel? panel, NavigationSource source);
    /// <summary>
    /// Both counts are plain integers, so the compiler won't notice a swap: events come first.
    /// </summary>
    void FavoriteState(int eventCount, int objectCount);
    void FavoriteOpen(int eventCount, int objectCount);
}
