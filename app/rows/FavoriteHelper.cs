using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Ties the star of a row to the store of favourites.</summary>
public static class FavoriteHelper
{
    public static void FavoriteItem(IFavoritesProvider? favoritesProvider, CalendarEvent calendarEvent, EventCell eventCell, INavigationPanel? panel, NavigationSource sourse) { }
    public static void FavoriteItem(IFavoritesProvider? favoritesProvider, SkyObject skyObject, ObjectCell objectCell, INavigationPanel? panel, NavigationSource sourse) { }

    /// <param name="function">Asks the store.</param>
    public static void FavoriteItem(FavoriteCell favoriteCell, FavoriteClickHandler favoriteClick, Func<bool> function, bool favorite) { }
}
