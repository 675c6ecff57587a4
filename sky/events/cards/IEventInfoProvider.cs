using Ostrel.Sky.Media;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>All that can be told in detail about one dated event.</summary>
public interface IEventInfoProvider : IInfoViewProvider
{
    CalendarEvent CurrentEvent { get; }
    void RequestMedia(CalendarEventMediaLoadedCompletion completion, NoCalendarEventMediaFoundHandler? noLocalMediaFound,
        NoCalendarEventMediaFoundHandler? noRemoteMediaFound);

    /// <summary>The name of the event's kind.</summary>
    string TypeIcon { get; }

    /// <summary>Whether the bare eye, binoculars and a telescope show the faintest object that takes part.</summary>
    (bool Eye, bool Binoculars, bool Telescope) Visibility(SkyParams param);
    bool IsLocalVisible { get; }
    SkyObject[] RelatedObjects { get; }
    string[] RelatedObjectsTitle { get; }

    /// <summary>The peak of a shower, or the shower of a peak.</summary>
    CalendarEvent[]? RelatedEvents { get; }
    string[]? RelatedEventsTitle { get; }
    InfoFigureData? Figures(SkyParams param, SkyObject obj);

    /// <summary>The rows that a table of several objects shows for each of them.</summary>
    InfoFigureData? JoinedFigures(SkyParams param, SkyObject obj);

    /// <summary>Told by its date, without an hour.</summary>
    bool IsDayOnly { get; }
    DoubleRange TimeRange { get; }
    DoubleRange GlobalTime { get; }

    /// <summary>When it can be seen from here; null if never.</summary>
    DoubleRange? LocalTime { get; }

    /// <summary>The same, with what else is known of it here.</summary>
    EventHere Here { get; }
}
