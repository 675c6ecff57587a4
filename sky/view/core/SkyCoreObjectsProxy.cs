using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

/// <summary>Tells the running sky which bodies move in each frame, and carries the viewer along with the observer.</summary>
[Order(-300)]
public sealed class SkyCoreObjectsProxy : Component
{
    // Asked for in every frame, but changed once an hour.
    private readonly Dictionary<SkyObjectType, SolarObject[]> _bodies = [];
    private IObjects? _objects;

    public SkyViewer SkyViewer { get; set; } = null!;

    protected override void OnCreate()
    {
        _objects = ServiceInitializer.Instance<IObjects>();
        if (ServiceInitializer.Instance<ISkyCore>() is not { } core || _objects == null)
            return;
        _objects.ObjectsUpdated += Forget;
        core.ObjectsInTheSky = Bodies;
        core.UpdateViewerPosition = jd => SkyViewer.Position = core.Navigator.Position(jd);
    }

    protected override void OnDestroy()
    {
        if (_objects != null)
            _objects.ObjectsUpdated -= Forget;
    }

    private void Forget(SkyObjectType type, IEnumerable<SkyObject>? objects) => _bodies.Remove(type);

    private SolarObject[]? Bodies(SkyObjectType type)
    {
        if (type is not (SkyObjectType.Planet or SkyObjectType.Asteroid or SkyObjectType.Dwarf or SkyObjectType.Comet))
            return null;
        if (!_bodies.TryGetValue(type, out var bodies))
            _bodies.Add(type, bodies = [.. _objects!.SkyObjects<SolarObject>(type)]);
        return bodies;
    }
}
