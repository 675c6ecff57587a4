using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>A day with an icon for each kind of its events, four at most. A phase of the Moon comes first.</summary>
/// <remarks>Kinds that share an icon, as a full Moon and a supermoon, count as one.</remarks>
public sealed class EventsCalendarCell : CalendarCell
{
    private const int IconsInCell = 4;

    private readonly Dictionary<string, Control> _icons = [];
    private readonly List<Control> _shown = [];

    public void Init(IReadOnlyList<CalendarEvent> events)
    {
        foreach (var e in events)
        {
            if (!e.Type.IsMoonPhase())
                continue;
            AddIcon(e);
            break;
        }

        foreach (var e in events)
            AddIcon(e);
        SetReady();
    }

    public override void ResetCell()
    {
        base.ResetCell();
        foreach (var icon in _icons.Values)
            icon.SceneObject.Active = false;
        _shown.Clear();
    }

    protected override void Place()
    {
        for (var i = 0; i < _shown.Count; i++)
            SetIcon(_shown[i], i, _shown.Count);
    }

    private void AddIcon(CalendarEvent e)
    {
        if (_shown.Count >= IconsInCell || TypeIconLoader.Events.GetSmallTypeIconTemplate(e.Type.ToString()) is not { } template)
            return;
        if (!_icons.TryGetValue(template.Name, out var icon))
        {
            _icons[template.Name] = icon = template.Create(AnimControl.SceneObject).Get<Control>()!;
            UIUtils.ColorizeRecursively(icon.SceneObject, Styles.Instance.ColorByKey);
        }

        if (_shown.Contains(icon))
            return;
        _shown.Add(icon);
        icon.SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, (float)EventLook.SignAngle(e, SkyParams));
        icon.SceneObject.Active = true;
    }
}
