using System.Text.Json.Nodes;

namespace Ostrel.Service.Ads;

/// <summary>An ad with a film. The server may send one, but nothing here shows it.</summary>
public sealed class VideoAd(JsonNode? node) : BaseAd(node)
{
    public string VideoURL { get; } = AdParser.Text(node, "videoUrl", nameof(VideoURL));

    public override string ToString() => $"{base.ToString()}\nType: Video\nVideoURL: {VideoURL}";
}
