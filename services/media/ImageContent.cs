/*
 * Adds two optional links, for download and for sharing, to the content that the base class holds
 * and reads. Neither link is required: only the base constructor decides whether a picture can be
 * read at all.
 */
using System.Text.Json.Nodes;

namespace Ostrel.Service.Media;

/// <summary>A picture with its texts in one language.</summary>
public sealed class ImageContent : MediaItemContent
{
    public ImageContent(string? langCode, string? name, string? description, Copyright[]? copyrights, string? sourceUrl, MediaFile[]? thumbnails,
        string? downloadUrl, string? shareUrl)
        : base(langCode, name, description, copyrights, sourceUrl, thumbnails) => (DownloadUrl, ShareUrl) = (downloadUrl, shareUrl);

    public ImageContent(string? langCode, string? sourceUrl, MediaFile[]? thumbnails) : this(langCode, null, null, [], sourceUrl, thumbnails, null, null)
    {
    }

    /// <exception cref="FormatException">Something that it needs is missing; the message names it.</exception>
    public ImageContent(string id, JsonNode? node) : base(id, node)
    {
        // The base constructor has already thrown unless node is a JSON object, so it can't be
        // null here.
        DownloadUrl = JsonHelper.ParseString(node!["downloadUrl"]);
        ShareUrl = JsonHelper.ParseString(node["shareUrl"]);
    }

    public string? DownloadUrl { get; }
    public string? ShareUrl { get; }
}
