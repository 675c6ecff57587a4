using System.Collections;

namespace Ostrel.Sky;

/// <summary>Builds the place of the satellites, and what one of them is drawn with.</summary>
internal static class SatelliteScene
{
    private const string SatellitePath = "Templates/Satellites/Satellite";

    [Resource(SatellitePath)]
    private static void BuildSatellite(SceneObject root)
    {
        var point = new SceneObject("Point", root);
        var renderer = point.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyPoint"), Resources.Load<Material>("Materials/StarlikePoint"));
        var model = new SceneObject("Model", root);
        model.Add<DepthGroup>();
        root.Add<NxProSatelliteSceneObject>(it => (it.Point, it.Model) = (point.Add<NxProSatellitePointSurface>(), model.Add<NxProSatelliteModelSurface>()));
    }

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        new SceneObject("Satellites") { Layer = SkyLayers.Solar }.Add<SatellitesScript>().SatelliteTemplate = Resources.Load<Template>(SatellitePath);
        yield break;
    }
}
