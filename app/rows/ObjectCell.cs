using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The row of an object: its picture, what and where it is, when it rises or sets, and what it takes to see it.</summary>
public class ObjectCell : Control
{
    public FavoriteCell? FavoriteCell { get; set; }
    public ObjectSelectedHandler? ViewInSkyClicked { get; set; }
    public ObjectSelectedHandler? ItemSelected { get; set; }
    public ObjectTimeClickedHandler? TimeClicked { set { } }
    public ObjectTimeClickedHandler? TimeLongPressed { set { } }

    public void Init(SkyObject skyObject, INavigator navigator, SkyParams currentParam, SkyParams nowParam, IObjects objects, ISkyObjectsInfoProvider infoProvider,
        SearchItem? searchItem, SearchItem.SearchText? searchText, string? commentText)
    { }

    public void Init(SkyObject skyObject, INavigator navigator, SkyParams currentParam, SkyParams nowParam, IObjects objects, ISkyObjectsInfoProvider infoProvider,
        (double Jd, NotificationType Type) startDate, (double Jd, NotificationType Type) endDate, SearchItem? searchItem, SearchItem.SearchText? searchText, string? commentText)
    { }

    /// <param name="magnitudeParam">The moment for which the visibility marks hold.</param>
    public void Init(SkyObject skyObject, INavigator navigator, SkyParams currentParam, SkyParams magnitudeParam, SkyParams nowParam, IObjects objects,
        ISkyObjectsInfoProvider infoProvider, (double Jd, NotificationType Type) startDate, (double Jd, NotificationType Type) endDate, SearchItem? searchItem,
        SearchItem.SearchText? searchText, string? commentText)
    { }

    public void UpdateMagnitudeIcons(SkyObject skyObject, IObjects objects, SkyParams param, INavigator navigator) { }
}
