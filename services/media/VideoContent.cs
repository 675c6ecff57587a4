using System.Text.Json.Nodes;

namespace Ostrel.Service.Media;

/// <summary>A film with its texts in one language.</summary>
public sealed class VideoContent : MediaItemContent
{
    public VideoContent(string? langCode, string? name, string? description, Copyright[]? copyrights, string? httpStreamPlaylist, string? sourceUrl,
        MediaFile[]? thumbnails, MediaFile[]? videos)
        : base(langCode, name, description, copyrights, sourceUrl, thumbnails) => (HttpStreamPlaylist, Videos) = (httpStreamPlaylist, videos);

    public VideoContent(string? langCode, string? httpStreamPlaylist, string? sourceUrl, MediaFile[]? thumbnails)
        : this(langCode, null, null, [], httpStreamPlaylist, sourceUrl, thumbnails, null)
    {
    }

    /// <exception cref="FormatException">Something that it needs is missing; the message names it.</exception>
    public VideoContent(string id, JsonNode? node) : base(id, node)
    {
        HttpStreamPlaylist = JsonHelper.ParseString(node!["httpStreamPlaylist"]) is { Length: > 0 } playlist
            ? playlist
            : throw new FormatException("HttpStreamPlaylist is null");
        Videos = node["videos"] is JsonArray list ? ParseFiles(id, list, "Video") : null;
    }

    /// <summary>Where a player finds the film in pieces.</summary>
    public string? HttpStreamPlaylist { get; }

    /// <summary>The film in several sizes; null unless there is a list.</summary>
    public MediaFile[]? Videos { get; }
}
