using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Builds the solar system into the sky.</summary>
internal static class SolarSystem
{
    // A shader that is first wanted while the user zooms in would hold up the picture.
    private static readonly string[] Shaders = ["sky-point", "body", "body+RIM", "body+RINGS", "body+CLOUDS", "ring", "Ostrel/Halo"];

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        foreach (var shader in Shaders)
        {
            Shader.Find(shader);
            yield return null;
        }
        new SceneObject("SolarSystem") { Layer = SkyLayers.Solar }.Add<SolarScript>(script => script.template = Resources.Load<Template>("Templates/Solar/SolarObject"));
    }

    [Resource("Templates/Solar/SolarObject")]
    private static void SolarObject(SceneObject root)
    {
        root.Add<DepthGroup>();
        root.Add<SolarSceneObject>();
    }
}
