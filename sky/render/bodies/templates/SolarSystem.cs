using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Builds the solar system into the sky.</summary>
internal static class SolarSystem
{
    // Compiled early: one that is first wanted while the user zooms in would hold up the picture.
    internal static readonly string[] Shaders =
        ["sky-point", "body", "body+RIM", "body+RINGS", "body+CLOUDS", "body+TILE", "body+RIM+TILE", "ring", "Ostrel/Halo", "atlas-labels"];

    // So would a picture that is painted when the Sun first comes into view, or when the first planet is chosen, which wakes the Sun.
    private static readonly string[] _pictures =
        ["Textures/Sun/EclipseGlow", "Textures/Sun/Glare", "Textures/Sun/Grain", "Textures/Sun/Flares"];

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        foreach (var picture in _pictures)
        {
            Resources.Load<Texture>(picture);
            yield return null;
        }
        new SceneObject("SolarSystem") { Layer = SkyLayers.Solar }.Add<SolarScript>(script =>
            script.Template = Resources.Load<Template>("Templates/Solar/SolarObject"));
    }

    [Resource("Templates/Solar/SolarObject")]
    private static void SolarObject(SceneObject root)
    {
        root.Add<DepthGroup>();
        root.Add<SolarSceneObject>();
    }
}
