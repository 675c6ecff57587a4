using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The list of favourites as the user left it.</summary>
public sealed class FavoritesState : BaseItemListPanelState<FavoritesView>
{
    public FavoritesState(NavigationSource source, float scrollPosition) : base(source) => ScrollPosition = scrollPosition;

    /// <summary>Tells the moment at which the sky stands, and leads back to it.</summary>
    public FavoritesState((SkyParams, bool Now) at, NavigationSource source) : base(source, at)
    {
    }

    protected override string Icon => "star-on";
}
