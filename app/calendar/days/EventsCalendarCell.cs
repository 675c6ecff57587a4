using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>A day with an icon for each kind of its events, four at most. A phase of the Moon comes first.</summary>
public sealed class EventsCalendarCell : CalendarCell
{
    private const int IconsInCell = 4;

    private readonly Dictionary<CalendarEventType, Control> _icons = [];
    private readonly List<CalendarEventType> _types = [];

    public void Init(IReadOnlyList<CalendarEvent> events)
    {
        foreach (var e in events)
        {
            if (!IsKeyPhase(e.Type))
                continue;
            AddIcon(e.Type);
            break;
        }

        foreach (var e in events)
            AddIcon(e.Type);
        SetReady();
    }

    public override void ResetCell()
    {
        base.ResetCell();
        foreach (var icon in _icons.Values)
            icon.SceneObject.Active = false;
        _types.Clear();
    }

    protected override void Place()
    {
        for (var i = 0; i < _types.Count; i++)
            if (_icons.TryGetValue(_types[i], out var icon))
                SetIcon(icon, i);
    }

    private static bool IsKeyPhase(CalendarEventType type) => type is >= CalendarEventType.NewMoon and <= CalendarEventType.LastQuarterMoon;

    /// <summary>South of the equator the Moon is seen upside down, and a half of it is lit on the other side.</summary>
    private CalendarEventType AsSeenHere(CalendarEventType type) => SkyParams.Location is not { Latitude: < 0 } ? type : type switch
    {
        CalendarEventType.FirstQuarterMoon => CalendarEventType.LastQuarterMoon,
        CalendarEventType.LastQuarterMoon => CalendarEventType.FirstQuarterMoon,
        _ => type,
    };

    private void AddIcon(CalendarEventType eventType)
    {
        var type = AsSeenHere(eventType);
        if (_types.Count >= IconsInCell || _types.Contains(type))
            return;
        _types.Add(type);
        if (!_icons.TryGetValue(type, out var icon))
        {
            icon = TypeIconLoader.Events.GetSmallTypeIconTemplate(type.ToString())?.Create(animControl.SceneObject).Get<Control>();
            if (icon == null)
                return;
            UIUtils.ColorizeRecursively(icon.SceneObject, Styles.Instance.ColorByKey);
            _icons[type] = icon;
        }

        icon.SceneObject.Active = true;
    }
}
