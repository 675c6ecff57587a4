using Ostrel.NoctovaPro.Formatters;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>An article as the search knows it.</summary>
public sealed class NewsSearchItem : SearchItem
{
    private readonly ISkyObjectsInfoProvider _infoProvider;
    private string? _comment;

    public NewsSearchItem(NewsFeedItem newsFeedItem, ISkyObjectsInfoProvider infoProvider, bool isAccessible, bool isSelectable, bool isSearchable)
    {
        (NewsFeedItem, _infoProvider) = (newsFeedItem, infoProvider);
        (this.IsAccessible, this.IsSelectable, this.IsSearchable) = (isAccessible, isSelectable, isSearchable);
    }

    public NewsFeedItem NewsFeedItem { get; }

    public override int Priority { get => 1; set { } }
    public override string? Name { get => base.Name ?? NewsFeedItem.Name; set => base.Name = value; }

    public override string? DisplayName
    {
        get => base.DisplayName ?? NewsFeedItem.Name;
        set
        {
            base.DisplayName = value;
            AddSearchString(value, SearchWordPriority.NameOfNews, true);
        }
    }

    public override string? Comment
    {
        get => _comment ??= NewsFeedItem.FormatDate(DateTimeFormatterStyle.Long);
        set => _comment = value;
    }

    /// <summary>None for a local time: its day isn't the same everywhere.</summary>
    public override (double Start, double End)? When => AstroDate.Convert(NewsFeedItem.Date) is { Jd: var jd } ? (jd, jd) : null;

    public override void Initialize() => Refill(() =>
    {
        AddSearchString(DisplayName, SearchWordPriority.NameOfNews, true);
        AddSearchString(Localization.Localize("NEWS_SEARCH_TAG"), SearchWordPriority.NameOfNews, true);
        AddSearchString(NewsFeedItem.EnTitle, SearchWordPriority.NameOfNews, true);
        foreach (var topic in NewsFeedItem.Topics)
            AddSearchString(topic.Title, SearchWordPriority.NameOfTopicInNews, true);
        foreach (var named in NewsFeedItem.SkyObjects)
        {
            if (!SkyObjectConverter.GetSkyObject((named.Id, named.Type), out var key))
                continue;
            AddSearchString(_infoProvider.GetTitle(key), SearchWordPriority.NameOfObjectInNews, true);
            AddSearchString(_infoProvider.GetEnglishTitle(key), SearchWordPriority.NameOfObjectInNews, true);
            foreach (var special in _infoProvider.GetSpecialNames(key) ?? [])
                AddSearchString(special, SearchWordPriority.NameOfObjectInNews, true);
        }
    });

    /// <summary>Of two articles the newer one stands first.</summary>
    public override bool IsLowerThan(SearchItem other) =>
        other is NewsSearchItem its ? NewsFeedItem.Date < its.NewsFeedItem.Date : base.IsLowerThan(other);

    public override bool Equals(object? obj) => obj is NewsSearchItem other && other.NewsFeedItem.ID == NewsFeedItem.ID;
    public override int GetHashCode() => NewsFeedItem.ID.GetHashCode();
}
