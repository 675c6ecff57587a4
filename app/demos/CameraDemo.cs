using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>
/// The sky camera alone: a ring for the horizon, a dot for each body, the brightest stars as points.
/// It is turned, flicked and zoomed like the sky itself.
/// </summary>
internal static class CameraDemo
{
    [Scene("Camera")]
    private static IEnumerator Build(Scene scene)
    {
        SampleRoom.AddServices([.. StartUp.Groups]);
        SkyScene.BuildGround();
        new SceneObject("Selection").Add<SelectionScript>();
        new SceneObject("SkyTouches").Add<SkyTouches>();

        var layer = Layer.Named("Dots of the sky");
        var camera = new SceneObject("Camera Dots").Add<Camera>();
        camera.Layers.Add(layer);
        (camera.Order, camera.Clear) = (6, Clear.None);
        camera.SceneObject.Add<PixelView>();
        var dots = new SceneObject("SkyDots") { Layer = layer };
        dots.Add<Belongings>();
        dots.Add<SkyDots>();
        yield break;
    }
}
