using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

/// <summary>An article, at the place where the reader left it.</summary>
/// <param name="viewAll">With a button that opens the list of all articles.</param>
/// <param name="isExternalLaunch">A link or a message from outside opened it: if the article changes meanwhile, it's shown anew.</param>
public sealed class NewsInfoCardState(NewsFeedItem newsFeedItem, NavigationSource source, float scrollPosition, bool viewAll, bool isExternalLaunch)
    : BasePanelState<NewsInfoCard>(source)
{
    public NewsFeedItem NewsFeedItem { get; set; } = newsFeedItem;

    /// <summary>Of the text, in points.</summary>
    public float BannerScrollPosition { get; set; } = scrollPosition;

    /// <summary>Of the list of headings, in points.</summary>
    public float ContentScrollPosition { get; set; }
    public bool ViewAll { get; } = viewAll;
    public bool IsExternalLaunch { get; } = isExternalLaunch;

    protected override string Icon => "news";
}
