namespace Ostrel.Service.Media;

/// <summary>A picture with its texts in one language.</summary>
public sealed class ImageContent(string? langCode, string? name, string? description, Copyright[]? copyrights, string? sourceUrl, MediaFile[]? thumbnails, string? downloadUrl, string? shareUrl)
    : MediaItemContent(langCode, name, description, copyrights, sourceUrl, thumbnails)
{
    public string? DownloadUrl { get; } = downloadUrl;
    public string? ShareUrl { get; } = shareUrl;
}
