using System.Text.Json.Nodes;

namespace Ostrel.Service.Media;

/// <summary>What a media item shows and says in one language.</summary>
public abstract class MediaItemContent(string? langCode, string? name, string? description, Copyright[]? copyrights, string? sourceUrl, MediaFile[]? thumbnails)
{
    public string? LangCode { get; } = langCode;
    public string? Name { get; } = name;
    public string? Description { get; } = description;
    public Copyright[]? Copyrights { get; } = copyrights;

    /// <summary>Where its files lie.</summary>
    public string? SourceUrl { get; } = sourceUrl;
    public MediaFile[]? Thumbnails { get; } = thumbnails;

    /// <summary>Null unless there is a list.</summary>
    public static Copyright[]? ParseCopyrights(JsonNode? node) => node is JsonArray list ? [.. list.Select(Copyright.Parse)] : null;

    /// <summary>Null unless there is a list. What can't be read of it costs a log line.</summary>
    /// <exception cref="FormatException">Nothing of the list can be read.</exception>
    public static MediaFile[]? ParseThumbnails(string? id, JsonNode? node)
    {
        if (string.IsNullOrEmpty(id) || node is not JsonArray list)
            return null;
        var files = new List<MediaFile>(list.Count);
        foreach (var item in list)
        {
            try
            {
                files.Add(MediaFile.Parse(id, item));
            }
            catch (FormatException e)
            {
                Log.Error("Can't parse Thumbnail: " + e.Message);
            }
        }
        return files.Count > 0 ? [.. files] : throw new FormatException("No Thumbnail");
    }

    public static JsonArray? ToJson(Copyright[]? copyrights) => copyrights == null ? null : [.. copyrights.Select(copyright => copyright.ToJson())];
    public static JsonArray? ToJson(MediaFile[]? thumbnails) => thumbnails == null ? null : [.. thumbnails.Select(thumbnail => thumbnail.ToJson())];
}
