using Ostrel.Service.Media;
using Ostrel.Sky.Media;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

public delegate void EventsDataUpdatedEventHandler();
public delegate void MediaLoadedCompletion(SkyObjectMediaType type, List<MediaItem<ImageContent>> media);
public delegate void CalendarEventMediaLoadedCompletion(CalendarEventMediaType type, List<MediaItem<ImageContent>> media);

/// <summary>All that can be told in detail about one object of the sky.</summary>
public interface IObjectInfoProvider : IInfoViewProvider
{
    SkyObject CurrentObject { get; }

    /// <summary>Not so the ground under the observer's feet: it never rises, and has no brightness.</summary>
    bool IsInTheSky { get; }
    void RequestMedia(MediaLoadedCompletion completion, NoSkyObjectMediaFoundHandler? noLocalMediaFound, NoSkyObjectMediaFoundHandler? noRemoteMediaFound);
    string TypeIcon { get; }

    /// <summary>Whether the bare eye, binoculars and a telescope show it.</summary>
    (bool Eye, bool Binoculars, bool Telescope) Visibility(SkyParams param);

    /// <summary>No telescope shows it.</summary>
    bool IsTooFaint(SkyParams param);

    /// <summary>Degrees.</summary>
    double Altitude(SkyParams param);

    /// <summary>Works out beside the frames when the object is up and so many of its events that are seen: afterwards both are there at once.</summary>
    Task Prepare(SkyParams from, int events);
    Appearance[] VisibleAppearances(SkyParams fromParam);
    Appearance[] AllAppearances(SkyParams fromParam);
    bool IsVisible(Appearance appearance, AstronomyTimeZoneInfo timeZone);
    bool IsValidAppearanceExists(double jd);
    InfoFigureData? StaticFigures(SkyParams param);
    InfoFigureData? DynamicFigures(SkyParams param);
    InfoFigureData? SharingFigures(SkyParams param);
    SkyObject[] ConnectedObjects { get; }
    SkyObject[] ConnectedObjectsByMagnitude { get; }
    string[] ConnectedObjectsTitleByMagnitude { get; }
    event EventsDataUpdatedEventHandler? EventsDataUpdated;

    /// <summary>Whether events have been worked out for that time. Before and after there are some too, but nobody can name the next one.</summary>
    bool KnowsEvents(double jd);

    /// <summary>None where they aren't known.</summary>
    CalendarEvent[] VisibleRelatedEvents(double from, int count);

    /// <inheritdoc cref="VisibleRelatedEvents"/>
    CalendarEvent[] RelatedEvents(double from, int count);
    bool HasMagnitudeGraph { get; }
    bool HasSpaceView { get; }
}
