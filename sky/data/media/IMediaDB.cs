using Ostrel.Service.Media;

namespace Ostrel.Sky;

/// <summary>The pictures of sky objects and events that the server has told of, by the place where they are shown.</summary>
public interface IMediaDB : IDisposable
{
    /// <summary>Makes what is stored equal to what the server has sent for the object in a language.</summary>
    /// <returns>Whether anything had to change, also if it couldn't be stored.</returns>
    bool UpdateMedia((SkyObjectType Type, int Id) skyObject, string language, IReadOnlyDictionary<SkyObjectMediaType, List<MediaItem<ImageContent>>?>? media);
    bool UpdateMedia(string eventId, string language, IReadOnlyDictionary<CalendarEventMediaType, List<MediaItem<ImageContent>>?>? media);

    /// <summary>In the language, else in English; null when nothing can be read.</summary>
    Dictionary<SkyObjectMediaType, List<MediaItem<ImageContent>>>? GetMedia((SkyObjectType Type, int Id) skyObject, string language);
    Dictionary<CalendarEventMediaType, List<MediaItem<ImageContent>>>? GetMedia(string eventId, string language);
}
