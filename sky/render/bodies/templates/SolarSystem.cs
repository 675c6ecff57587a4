using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Builds the solar system into the sky.</summary>
internal static class SolarSystem
{
    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        new SceneObject("SolarSystem") { Layer = SkyLayers.Solar }.Add<SolarScript>(script => script.template = Resources.Load<Template>("Templates/Solar/SolarObject"));
        yield break;
    }

    [Resource("Templates/Solar/SolarObject")]
    private static void SolarObject(SceneObject root)
    {
        root.Add<DepthGroup>();
        root.Add<SolarSceneObject>();
    }
}
