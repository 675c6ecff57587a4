using System.Globalization;
using System.Text.Json.Nodes;
using Ostrel.Service.Gallery;
using Ostrel.Service.Media;

namespace Ostrel.Service.NewsFeed;

/// <summary>An article. What its row lacks is empty; what can't be read of it is too, and costs one line.</summary>
public sealed class NewsFeedItem
{
    public NewsFeedItem()
    {
    }

    public NewsFeedItem(NewsFeedRow row, NewsFeedSkyObject[]? skyObjects, string[]? calendarEvents)
    {
        ID = row.Id ?? "";
        Name = row.Title ?? "";
        EnTitle = row.EnTitle ?? "";
        Preview = row.Preview ?? "";
        Description = row.Description ?? "";
        ContentTitle = row.ContentTitle ?? "";
        ReadingTime = Read<int>(row.ReadingTime, "reading time",
            static text => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var minutes) ? minutes : null);
        ShareURL = row.ShareUrl;
        Copyright = Copyright.Parse(Tree(row.Copyright));
        Date = Read<DateTime>(row.Date, "date",
            static text => DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var date) ? date : null);
        Tags = NewsFeedElement.Each(Tree(row.Tags), static tag => JsonHelper.ParseString(tag) ?? "");
        Topics = NewsFeedElement.Each(Tree(row.Topics), NewsFeedTopic.Parse);
        Buttons = NewsFeedElement.Each(Tree(row.Buttons), NewsFeedButton.Parse);
        ButtonsNx = NewsFeedElement.Each(Tree(row.ButtonsNx), NewsFeedButton.Parse);
        PromoApps = NewsFeedElement.Each(Tree(row.PromoApps), NewsFeedPromoApp.Parse);
        SkyObjects = skyObjects ?? [];
        CalendarEvents = calendarEvents ?? [];
        Image = Picture(Tree(row.Image));
        TextImages = Tree(row.TextImages) is JsonArray images ? [.. images.Select(Picture)] : null;
        Links =
        [
            .. (Image?.Content?.Copyrights ?? []).Select(static owner => new MediaLink(owner.Author, owner.Url, ["author", "image"])),
            new(Copyright.Author, Copyright.Url, ["author", "text"]),
        ];
    }

    public string ID { get; init; } = "";

    /// <summary>In universal time when its kind says so; as it was written otherwise.</summary>
    public DateTime Date { get; init; }
    public string? ShareURL { get; init; }
    public string[] Tags { get; init; } = [];
    public NewsFeedTopic[] Topics { get; init; } = [];

    /// <summary>Of the text.</summary>
    public Copyright Copyright { get; init; } = new(null, null);

    /// <summary>Ids in the calendar.</summary>
    public string[] CalendarEvents { get; init; } = [];
    public NewsFeedSkyObject[] SkyObjects { get; init; } = [];
    public MediaItem<ImageContent>? Image { get; init; }

    /// <summary>Those that stand in the text; null in place of one that can't be read.</summary>
    public MediaItem<ImageContent>?[]? TextImages { get; init; }

    /// <summary>The title, in the reader's language.</summary>
    public string Name { get; init; } = "";

    /// <summary>Empty when there is none in English.</summary>
    public string EnTitle { get; init; } = "";

    /// <summary>The whole text with its marks.</summary>
    public string Description { get; init; } = "";

    /// <summary>Stands above the list of its headings.</summary>
    public string ContentTitle { get; init; } = "";

    /// <summary>Whom pictures and text are owed to.</summary>
    public MediaLink[] Links { get; init; } = [];

    /// <summary>Minutes; 0 when nobody has told.</summary>
    public int ReadingTime { get; init; }
    public string Preview { get; init; } = "";
    public NewsFeedButton[] Buttons { get; init; } = [];

    /// <summary>For the other programs of the family.</summary>
    public NewsFeedButton[] ButtonsNx { get; init; } = [];
    public NewsFeedPromoApp[] PromoApps { get; init; } = [];

    public bool CanBeShared => !string.IsNullOrEmpty(ShareURL);

    /// <summary>The third part of "news_2024_abc", or an id of fewer parts as it is.</summary>
    public string? ShortID => ID.Length == 0 ? null : ID.Split('_') is [_, _, var third, ..] ? third : ID;

    /// <summary>The same day for every reader, as it was written; empty where nobody has told.</summary>
    public string FormatDate(DateTimeFormatterStyle style) => Date == default ? "" : DateTimeFormatter.FormatDate(Date, style);

    private static JsonNode? Tree(string? json) => json == null ? null : JsonHelper.ParseToJsonTree(json);

    private T Read<T>(string? text, string kind, Func<string, T?> parse) where T : struct
    {
        if (string.IsNullOrEmpty(text))
            return default;
        if (parse(text) is { } value)
            return value;
        Log.Error($"Error parse {kind} for news {ID}");
        return default;
    }

    private MediaItem<ImageContent>? Picture(JsonNode? node)
    {
        if (node == null)
            return null;
        try
        {
            return new(node);
        }
        catch (FormatException e)
        {
            Log.Error($"Error parse image for news {ID}: {e.Message}");
            return null;
        }
    }
}
