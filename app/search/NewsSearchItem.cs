using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>An article as the search knows it.</summary>
public sealed class NewsSearchItem : SearchItem
{
    public NewsSearchItem(NewsFeedItem newsFeedItem, ISkyObjectsInfoProvider infoProvider, bool isAccessible, bool isSelectable, bool isSearchable)
    {
        NewsFeedItem = newsFeedItem;
        (this.isAccessible, this.isSelectable, this.isSearchable) = (isAccessible, isSelectable, isSearchable);
    }

    public NewsFeedItem NewsFeedItem { get; }
}
