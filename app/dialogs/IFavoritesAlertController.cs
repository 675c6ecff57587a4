namespace Ostrel.NoctovaPro;

/// <summary>Dialogs of the favourites.</summary>
public interface IFavoritesAlertController : IBaseAlertController
{
    void MaxNumberOfFavorites(int count);
}
