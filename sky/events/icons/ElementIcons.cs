using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>The icons by which screens are known on the way back.</summary>
public sealed class ElementIcons : Component
{
    private const float Size = 20;

    private readonly Dictionary<string, Template> _panelIcons = [];

    /// <summary>Stands for the main screen.</summary>
    public Template SkyTemplate => GetPanelIconTemplate("sky");
    public TypeIconLoader ObjectTypeIconLoader { get; set; } = TypeIconLoader.Objects;
    public TypeIconLoader EventTypeIconLoader { get; set; } = TypeIconLoader.Events;

    /// <param name="icon">Name of the interface's icon, as a screen's state gives it.</param>
    public Template GetPanelIconTemplate(string icon)
    {
        if (!_panelIcons.TryGetValue(icon, out var template))
            _panelIcons[icon] = template = TypeIconLoader.TemplateOf(icon, Size);
        return template;
    }

    public Template? GetPanelIconTemplate(SkyObject? skyObject) =>
        skyObject == null ? null : ObjectTypeIconLoader.GetLargeTypeIconTemplate(skyObject.TypeIcon());

    /// <param name="calendarEvent">What the screen shows.</param>
    /// <param name="place">From where; without one the Moon stands upright.</param>
    public Template? GetPanelIconTemplate(CalendarEvent? calendarEvent, SkyParams? place = null) => calendarEvent == null ? null
        : EventTypeIconLoader.GetLargeTypeIconTemplate(calendarEvent.Type.ToString(), EventLook.SignAngle(calendarEvent, place));
}
