namespace Ostrel.Service.Media;

/// <summary>A picture or film of the content server.</summary>
public sealed class MediaItem<T>(string id, T? content) where T : MediaItemContent
{
    public string Id { get; } = id;

    /// <summary>In the language that was asked for, or the nearest to it.</summary>
    public T? Content { get; } = content;
}
