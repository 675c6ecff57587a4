using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

/// <summary>Tells the running sky which bodies move in each frame, and carries the viewer along with the observer.</summary>
[Order(-300)]
public sealed class SkyCoreObjectsProxy : Component
{
    public SkyViewer SkyViewer { get; set; } = null!;

    protected override void OnCreate()
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } core || ServiceInitializer.Instance<IObjects>() is not { } objects) return;
        core.ObjectsInTheSky = type => type is SkyObjectType.Planet or SkyObjectType.Asteroid or SkyObjectType.Dwarf or SkyObjectType.Comet ? objects.SkyObjects<SolarObject>(type) : null;
        core.UpdateViewerPosition = jd => SkyViewer.Position = core.Navigator.Position(jd);
    }
}
