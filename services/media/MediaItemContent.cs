using System.Text.Json.Nodes;

namespace Ostrel.Service.Media;

/// <summary>What a media item shows and says in one language.</summary>
public abstract class MediaItemContent
{
    protected MediaItemContent(string? langCode, string? name, string? description, Copyright[]? copyrights, string? sourceUrl, MediaFile[]? thumbnails)
    {
        (LangCode, Name, Description) = (langCode, name, description);
        (Copyrights, SourceUrl, Thumbnails) = (copyrights, sourceUrl, thumbnails);
    }

    protected MediaItemContent(string id, JsonNode? node)
    {
        // Derived constructors index the node without a check of their own and rely on this throw.
        var content = node as JsonObject ?? throw new FormatException("node in null! id " + id);
        LangCode = JsonHelper.ParseString(content["langCode"]);
        Name = JsonHelper.ParseString(content["name"]);
        Description = JsonHelper.ParseString(content["description"]);
        Copyrights = ParseCopyrights(content["copyrights"]);
        SourceUrl = JsonHelper.ParseString(content["sourceUrl"]) is { Length: > 0 } url ? url : throw new FormatException("SourceUrl is null");
        Thumbnails = ParseThumbnails(id, content["thumbnails"]);
    }

    public string? LangCode { get; }
    public string? Name { get; }
    public string? Description { get; }
    public Copyright[]? Copyrights { get; }

    /// <summary>Where its files lie.</summary>
    public string? SourceUrl { get; }
    public MediaFile[]? Thumbnails { get; }

    /// <summary>Null unless there is a list.</summary>
    public static Copyright[]? ParseCopyrights(JsonNode? node) => node is JsonArray list ? [.. list.Select(Copyright.Parse)] : null;

    /// <summary>Null unless there is a list. What can't be read of it costs a log line.</summary>
    /// <exception cref="FormatException">Nothing of the list can be read.</exception>
    public static MediaFile[]? ParseThumbnails(string? id, JsonNode? node)
    {
        if (string.IsNullOrEmpty(id) || node is not JsonArray list)
            return null;
        // An empty list throws as well, while a missing one gives null above. Of three entries
        // with one unreadable, two are returned.
        return ParseFiles(id, list, "Thumbnail") is { Length: > 0 } files ? files : throw new FormatException("No Thumbnail");
    }

    /// <summary>
    /// Null stays null and an empty array becomes an empty list, so ParseCopyrights gets the same
    /// difference back.
    /// </summary>
    public static JsonArray? ToJson(Copyright[]? copyrights) => copyrights == null ? null : [.. copyrights.Select(copyright => copyright.ToJson())];
    public static JsonArray? ToJson(MediaFile[]? thumbnails) => thumbnails == null ? null : [.. thumbnails.Select(thumbnail => thumbnail.ToJson())];

    /// <summary>
    /// The entries carry no item id, so each file is given the one passed in. The try stands inside
    /// the loop so that one bad entry doesn't cost the others; kind only names them in the log.
    /// </summary>
    private protected static MediaFile[] ParseFiles(string id, JsonArray list, string kind)
    {
        var files = new List<MediaFile>(list.Count);
        foreach (var item in list)
        {
            try
            {
                files.Add(MediaFile.Parse(id, item));
            }
            catch (FormatException e)
            {
                Log.Error($"Can't parse {kind}: {e.Message}");
            }
        }
        return [.. files];
    }
}
