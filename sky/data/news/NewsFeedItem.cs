using Ostrel.Service.Media;

namespace Ostrel.Sky;

/// <summary>An article of the news.</summary>
public class NewsFeedItem
{
    public string ID { get; init; } = "";

    /// <summary>In universal time when its kind says so; as it was written otherwise.</summary>
    public DateTime Date { get; init; }

    /// <summary>The title, in the reader's language.</summary>
    public string Name { get; init; } = "";

    /// <summary>Empty when there is none in English.</summary>
    public string EnTitle { get; init; } = "";
    public NewsFeedTopic[] Topics { get; init; } = [];
    public NewsFeedSkyObject[] SkyObjects { get; init; } = [];
    public MediaItem<ImageContent>? Image { get; init; }
}
