namespace Ostrel.Service.Links;

/// <summary>Opens the links in articles and other texts: our own inside the program, all others outside.</summary>
public interface IInternalLaunchManager
{
    /// <summary>Takes the program's own links.</summary>
    OpenedByURLEventHandler? RedirectInternalURL { get; set; }

    /// <param name="url">As it stands in the text; "self://" begins a link to this program.</param>
    /// <param name="source">The place of the link, for the reports.</param>
    /// <param name="linkIdentifier">What the link belongs to, such as an article's id.</param>
    /// <param name="analyticEventCategory">Such as "NewsFeed".</param>
    /// <param name="campaignTag">Such as "newsfeed".</param>
    void OpenUrl(string url, string? source, string? linkIdentifier, string analyticEventCategory, string campaignTag);
}
