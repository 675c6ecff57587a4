using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Media;

/// <summary>Answers from the stored pictures, then asks the server once for each object or event and tells what has changed.</summary>
public sealed class SkyMediaProvider : ISkyMediaProvider
{
    public SkyObjectMediaType[] SkyObjectMediaTypes { get; set; } = [];
    public CalendarEventMediaType[] CalendarEventMediaTypes { get; set; } = [];

    public void RequestMedia(SkyObject? skyObject, SkyObjectMediaCompletionHandler? completion, NoSkyObjectMediaFoundHandler? noLocalMediaFound, NoSkyObjectMediaFoundHandler? noRemoteMediaFound)
    {
    }

    public void RequestMedia(SkyObject? skyObject, SkyObjectMediaType mediaType, SkyObjectMediaCompletionHandler? completion, NoSkyObjectMediaFoundHandler? noLocalMediaFound,
        NoSkyObjectMediaFoundHandler? noRemoteMediaFound)
    {
    }

    public void RequestMedia(CalendarEvent? e, CalendarEventMediaCompletionHandler? completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
        NoCalendarEventMediaFoundHandler? noRemoteMediaFound)
    {
    }

    public void RequestMedia(CalendarEvent? e, CalendarEventMediaType mediaType, CalendarEventMediaCompletionHandler? completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
        NoCalendarEventMediaFoundHandler? noRemoteMediaFound)
    {
    }
}
