using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Ties the star of a row to the store of favourites.</summary>
public static class FavoriteHelper
{
    public static void FavoriteItem(IFavoritesProvider? favoritesProvider, CalendarEvent calendarEvent,
        EventCell eventCell, INavigationPanel? panel, NavigationSource sourse)
    {
        if (favoritesProvider is not { } store || eventCell.FavoriteCell is not { } row)
            return;
        FavoriteItem(row, () =>
        {
            if (store.Contains(calendarEvent))
                store.Remove(calendarEvent, panel, sourse);
            else
                store.Add(calendarEvent, panel, sourse);
        }, () => store.Contains(calendarEvent), store.Contains(calendarEvent));
    }

    public static void FavoriteItem(IFavoritesProvider? favoritesProvider, SkyObject skyObject,
        ObjectCell objectCell, INavigationPanel? panel, NavigationSource sourse)
    {
        if (favoritesProvider is not { } store || objectCell.FavoriteCell is not { } row)
            return;
        FavoriteItem(row, () =>
        {
            if (store.Contains(skyObject))
                store.Remove(skyObject, panel, sourse);
            else
                store.Add(skyObject, panel, sourse);
        }, () => store.Contains(skyObject), store.Contains(skyObject));
    }

    /// <param name="function">Asks the store.</param>
    public static void FavoriteItem(FavoriteCell favoriteCell, FavoriteClickHandler favoriteClick, Func<bool> function, bool favorite) =>
        (favoriteCell.FavoriteClick, favoriteCell.IsFavorite, favoriteCell.Favorite, favoriteCell.Enable) = (favoriteClick, function, favorite, false);
}
