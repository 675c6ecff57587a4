/*
 * Keeps favourites in two plain lists in memory, one for objects and one for events, and tells
 * listeners of removals only. The panel and the source of a call are ignored.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel;

/// <summary>Favourites that last as long as the scene.</summary>
internal sealed class DemoFavorites : IFavoritesProvider
{
    public event Action<SkyObject>? SkyObjectRemoved;
    public event Action<CalendarEvent>? CalendarEventRemoved;

    public List<SkyObject> SkyObjects { get; } = [];
    public List<CalendarEvent> Events { get; } = [];

    /// <summary>
    /// Doubles are kept: after adding an object twice, one Remove still leaves Contains true.
    /// </summary>
    public void Add(SkyObject obj, INavigationPanel? panel, NavigationSource source) => SkyObjects.Add(obj);
    public void Add(CalendarEvent e, INavigationPanel? panel, NavigationSource source) => Events.Add(e);

    public void Remove(SkyObject obj, INavigationPanel? panel, NavigationSource source)
    {
        // The event is raised only if something was removed, and afterwards, so a listener sees
        // the list already shortened.
        if (SkyObjects.Remove(obj))
            SkyObjectRemoved?.Invoke(obj);
    }

    public void Remove(CalendarEvent e, INavigationPanel? panel, NavigationSource source)
    {
        if (Events.Remove(e))
            CalendarEventRemoved?.Invoke(e);
    }

    public bool Contains(SkyObject? skyObject) => skyObject != null && SkyObjects.Contains(skyObject);
    public bool Contains(CalendarEvent? e) => e != null && Events.Contains(e);
}
