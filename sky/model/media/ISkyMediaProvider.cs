using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Media;

/// <summary>The pictures that belong to objects and events: first those that are stored, later those that the server adds or changes.</summary>
/// <remarks>Belongs to the main thread. Each handler may be missing, and may be called for each kind of picture.</remarks>
public interface ISkyMediaProvider
{
    /// <summary>Which pictures of objects are asked for, in this order.</summary>
    SkyObjectMediaType[] SkyObjectMediaTypes { get; set; }

    void RequestMedia(SkyObject? skyObject, SkyObjectMediaCompletionHandler? completion,
        NoSkyObjectMediaFoundHandler? noLocalMediaFound, NoSkyObjectMediaFoundHandler? noRemoteMediaFound);

    /// <summary>Completes for one kind only, and yet tells of every missing kind.</summary>
    void RequestMedia(SkyObject? skyObject, SkyObjectMediaType mediaType,
        SkyObjectMediaCompletionHandler? completion, NoSkyObjectMediaFoundHandler? noLocalMediaFound,
        NoSkyObjectMediaFoundHandler? noRemoteMediaFound);

    CalendarEventMediaType[] CalendarEventMediaTypes { get; set; }

    void RequestMedia(CalendarEvent? e, CalendarEventMediaCompletionHandler? completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
        NoCalendarEventMediaFoundHandler? noRemoteMediaFound);

    void RequestMedia(CalendarEvent? e, CalendarEventMediaType mediaType,
        CalendarEventMediaCompletionHandler? completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
        NoCalendarEventMediaFoundHandler? noRemoteMediaFound);
}
