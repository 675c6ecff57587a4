using Ostrel.Markdown;
using Ostrel.Service.Links;
using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;
using TextBlock = Ostrel.Markdown.TextBlock;

namespace Ostrel.NoctovaPro;

/// <summary>Texts of articles come from outside: their marks count, and all tags in them are letters.</summary>
internal static class NewsText
{
    private const string Paragraph = "\n\n";

    /// <summary>Each paragraph is a block of its own, so that a long text needn't be laid out at once. What has lost its picture is left out.</summary>
    public static IBlock[] Blocks(string text, MediaItem<ImageContent>?[]? images = null) =>
        [.. MarkdownParser.Parse(TagProcessing.ToLetters(text), [.. (images ?? []).OfType<MediaItem<ImageContent>>().Select(Lettered)], false)
            .SelectMany(Paragraphs).Where(static block => block is not TextImageBlock { Image: null })];

    /// <summary>Without links and styles, for a place that has its own.</summary>
    public static string Plain(string rich)
    {
        var text = TagProcessing.Process(rich);
        return string.Concat(text.StringWithoutLinkTags.Where((_, i) => !text.IsTagMapWithoutLinkTags[i]));
    }

    /// <summary>Our own links open inside the program. Of all others only pages and letters open.</summary>
    /// <param name="source">The place of the link, for the reports.</param>
    /// <param name="id">What the link belongs to.</param>
    public static void Open(string url, string source, string id = "") =>
        ServiceInitializer.Instance<IInternalLaunchManager>()?.OpenUrl(url, source, id, "NewsFeed", "newsfeed");

    /// <summary>A foreign text as a link of rich text.</summary>
    public static string Link(string url, string title) => TagProcessing.LinkTo(url) + TagProcessing.ToLetters(title) + TagProcessing.LinkClosing;

    /// <summary>Its tags, its address and a word about it.</summary>
    public static void Share(NewsFeedItem article) => Sharing.Instance.ShareActivity(
        Localization.Localize("COMMON_SHARING_NEWS_MESSAGE", "common"), Localization.Localize("COMMON_SHARING_NEWS_SUBJECT", "common"),
        article.ShareURL, string.Join(' ', article.Tags.Select(static tag => "#" + tag)), null, "text/plain");

    private static IEnumerable<IBlock> Paragraphs(IBlock block)
    {
        if (block is not TextBlock || !block.Text.Contains(Paragraph, StringComparison.Ordinal))
            return [block];
        var parts = block.Text.Split(Paragraph, StringSplitOptions.RemoveEmptyEntries);

        // A style that goes on from one to the next holds them together.
        return parts.Any(static part => TagProcessing.Fix(part) != part) ? [block] : parts.Select(block.ReplaceText);
    }

    private static MediaItem<ImageContent> Lettered(MediaItem<ImageContent> image) => image.Content is not { } its ? image
        : new(image.Id, new(its.LangCode, its.Name, its.Description == null ? null : TagProcessing.ToLetters(its.Description),
            its.Copyrights?.Select(static owner => owner with { Author = owner.Author == null ? null : TagProcessing.ToLetters(owner.Author) }).ToArray(),
            its.SourceUrl, its.Thumbnails, its.DownloadUrl, its.ShareUrl));
}
