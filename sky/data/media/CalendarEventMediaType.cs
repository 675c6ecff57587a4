namespace Ostrel.Sky;

/// <summary>Where a picture of an event is shown; stored.</summary>
public enum CalendarEventMediaType { InfoCard, Tavoro, InfoGallery, Scheme, Hint, VisibleTonight, Map, MapOverlay }
