using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel.Service.Gallery;

/// <summary>A picture of the gallery: its texts in all languages, and the files in which it is there.</summary>
public sealed class MediaItem
{
    private const string English = "en";

    /// <summary>Only a name.</summary>
    public MediaItem(string name) => Name = name;

    /// <summary>From a document of the server.</summary>
    /// <exception cref="FormatException">It has no id.</exception>
    public MediaItem(JsonObject document)
    {
        ID = JsonHelper.ParseString(document["_id"]) is { Length: > 0 } id ? id : throw new FormatException("Document id is null");
        var data = document["data"] as JsonObject;
        Names = Localized(data, "name", JsonHelper.ParseString);
        Descriptions = Localized(data, "description", JsonHelper.ParseString);
        AutoLocalization =
            Localized(data, "auto", static node => node?.GetValueKind() is JsonValueKind.True or JsonValueKind.False ? (bool?)node.GetValue<bool>() : null)
                .ToDictionary(static it => it.Key, static it => it.Value!.Value);
        (Name, Description) = (InActiveLanguage(Names), InActiveLanguage(Descriptions));
        Copyright = JsonHelper.ParseString(data?["copyright"]);
        Links = [.. (data?["links"] as JsonArray ?? []).OfType<JsonObject>().Where(static link => link["href"] != null && link["rel"] != null)
            .Select(static link => new MediaLink(link))];
        ShareURL = Links.LastOrDefault(static link => link.IsCanonical)?.Url;
        foreach (var (attachment, its) in document["_attachments"] as JsonObject ?? [])
        {
            if (SizeOf(attachment) is { } size)
                Sizes.Add(size);
            Types[attachment] = JsonHelper.ParseString((its as JsonObject)?["content_type"]) ?? "";
        }
    }

    /// <summary>From an edge of a question's answer, in the active language.</summary>
    public MediaItem(JsonNode edge)
    {
        var (node, language) = (edge["node"] as JsonObject, Localization.ActiveLanguage);
        var content = node?["content"] as JsonObject;
        var picture = content?["mediaItem"] as JsonObject;
        (ID, Cursor) = (JsonHelper.ParseString(node?["id"]) ?? "", JsonHelper.ParseString(edge["cursor"]) ?? "");
        (Name, Description) = (JsonHelper.ParseString(content?["title"]), JsonHelper.ParseString(content?["text"]));
        (Names[language], Descriptions[language]) = (Name, Description);
        AutoLocalization[language] = content?["auto"]?.GetValueKind() == JsonValueKind.True;
        Links = [Link(picture?["copyright"], "image"), Link(node?["copyright"], "text")];
        foreach (var text in (picture?["thumbnails"] as JsonArray ?? []).Select(static name => JsonHelper.ParseString(name)).OfType<string>())
        {
            if (SizeOf(text.Replace("/", "").Replace("\"", "")) is { } size)
                Sizes.Add(size);
            Types[text] = JsonHelper.ParseString(picture!["thumbnailContentType"]) ?? "";
        }
        (ShareURL, SourceURL) = (JsonHelper.ParseString(node?["shareUrl"]), JsonHelper.ParseString(picture?["sourceUrl"]));

        static MediaLink Link(JsonNode? owner, string relation) =>
            new(JsonHelper.ParseString(owner?["author"]), JsonHelper.ParseString(owner?["url"]), ["author", relation]);
    }

    public string ID { get; } = "";
    public string MediaID => ID;

    /// <summary>By the code of the language, as the next two.</summary>
    public Dictionary<string, string?> Names { get; } = [];
    public Dictionary<string, string?> Descriptions { get; } = [];

    /// <summary>Whether a machine has translated it.</summary>
    public Dictionary<string, bool> AutoLocalization { get; } = [];

    /// <summary>In the reader's language, or in English.</summary>
    public string? Name { get; }
    public string? Description { get; }
    public string? Copyright { get; }
    public MediaLink[] Links { get; } = [];

    /// <summary>Of its page on the web.</summary>
    public string? ShareURL { get; }

    /// <summary>Pixels.</summary>
    public List<(int Width, int Height)> Sizes { get; } = [];

    /// <summary>The kind of each of its files.</summary>
    public Dictionary<string, string> Types { get; } = [];

    /// <summary>Where its files lie, unless in the gallery itself.</summary>
    public string? SourceURL { get; }
    public string Cursor { get; } = "";
    public bool CanBeShared => !string.IsNullOrEmpty(ShareURL);

    /// <summary>Words with single spaces between them.</summary>
    public static string[] ParseTags(JsonObject? data, string tag) => JsonHelper.ParseString(data?[tag]) is { Length: > 0 } words ? words.Split(' ') : [];

    private static (int, int)? SizeOf(string name) => name.Split('x') is [var width, var height]
        && int.TryParse(width, NumberStyles.None, CultureInfo.InvariantCulture, out var x)
        && int.TryParse(height, NumberStyles.None, CultureInfo.InvariantCulture, out var y)
        ? (x, y) : null;

    private static string? InActiveLanguage(Dictionary<string, string?> texts) =>
        texts.GetValueOrDefault(Localization.ActiveLanguage) ?? texts.GetValueOrDefault(English);

    private static Dictionary<string, T?> Localized<T>(JsonObject? data, string key, Func<JsonNode?, T?> read)
    {
        var texts = new Dictionary<string, T?>();
        if (read(data?[key]) is { } english)
            texts[English] = english;
        foreach (var other in data?["localization"] as JsonArray ?? [])
            if (other is JsonObject its && JsonHelper.ParseString(its["language"]) is { Length: > 0 } language && read(its[key]) is { } text)
                texts[language] = text;
        return texts;
    }
}
