using System.Collections;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The ground of the scene "Sky": clock, place, core and cameras. All that is drawn has builders of its own.</summary>
public static class SkyScene
{
    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var ground = new SceneObject("SkyCore");
        var time = ground.Add<Sky.TimeProvider>();
        var place = ground.Add<LocationProvider>();
        ground.Add<SkyCore>(core => (core.Time, core.Place) = (time, place));
        var star = MakeCamera("StarCamera", -10, Clear.Color, "Stars");
        var observer = MakeCamera("ObserverCamera", 0, Clear.Depth, "Solar");
        var names = MakeCamera("SkyNamesCamera", 5, Clear.None, "SkyNames");
        names.Orthographic = true;
        names.SceneObject.Add<PixelCamera>();
        var viewer = new SceneObject("SkyViewer").Add<SkyViewer>(it => (it.StarCamera, it.ObserverCamera) = (star, observer));
        ground.Add<SkyCoreObjectsProxy>(proxy => proxy.SkyViewer = viewer);
        yield break;
    }

    private static Camera MakeCamera(string name, int order, Clear clear, string layer) => new SceneObject(name).Add<Camera>(camera =>
    {
        (camera.Order, camera.Clear, camera.Background) = (order, clear, new Color(0, 0, 0, 1));
        camera.Layers.Add(Layer.Named(layer));
    });
}
