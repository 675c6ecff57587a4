namespace Ostrel.NoctovaPro;

/// <summary>The list of favourites as the user left it.</summary>
public sealed class FavoritesState : BaseItemListPanelState<FavoritesView>
{
    public FavoritesState(NavigationSource source, float scrollPosition) : base(source) => ScrollPosition = scrollPosition;

    protected override string Icon => "star-on";
}
