using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The objects and events that the user has marked with a star.</summary>
/// <remarks>Panel and source only tell where the user did it.</remarks>
public interface IFavoritesProvider
{
    /// <summary>A copy.</summary>
    List<SkyObject> SkyObjects { get; }

    /// <summary>A copy.</summary>
    List<CalendarEvent> Events { get; }
    event Action<SkyObject>? SkyObjectRemoved;
    event Action<CalendarEvent>? CalendarEventRemoved;
    void Add(SkyObject obj, INavigationPanel? panel, NavigationSource source);
    void Add(CalendarEvent e, INavigationPanel? panel, NavigationSource source);
    void Remove(SkyObject obj, INavigationPanel? panel, NavigationSource source);
    void Remove(CalendarEvent e, INavigationPanel? panel, NavigationSource source);
    bool Contains(SkyObject? skyObject);
    bool Contains(CalendarEvent? e);
}
