using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The first two objects of an event with their figures.</summary>
public sealed class EventFiguresControl : Control
{
    // From the template.
    public EventObjectInfoCell InfoCell1 { get; set; } = null!;
    public EventObjectInfoCell InfoCell2 { get; set; } = null!;

    public void SetControl(IReadOnlyList<SkyObject> eventObjects, IEventInfoProvider eventInfoProvider, SkyParams param)
    {
        SceneObject.Active = eventObjects.Count > 0;
        foreach (var (cell, obj) in ((EventObjectInfoCell[])[InfoCell1, InfoCell2]).Zip(eventObjects))
        {
            cell.SceneObject.Active = true;
            cell.Init(obj, eventInfoProvider, param);
        }
    }
}
