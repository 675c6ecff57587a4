using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel.Sky;

/// <summary>Builds what lies behind everything else in the sky: the stars and the light of the air.</summary>
internal static class SkyBackdrop
{
    internal const int StarMeshes = 9;
    private const int AdditionalMeshes = 3;

    [Resource("Materials/Star")]
    private static Material Star()
    {
        // All variants that will be drawn, so that none is compiled in the middle of a frame.
        foreach (var variant in (string[])["star+TWINKLE_ON", "star+TWINKLE_OFF", "star+POINTS"])
            Shader.Find(variant);
        return new(Shader.Find("star"));
    }

    [Resource("Materials/StarTrails")]
    private static Material StarTrails() => new(Shader.Find("star-trails"));

    [Resource("Materials/StarSelected")]
    private static Material StarSelected() => new(Shader.Find("star-selected"));

    [Resource("Materials/SkyDome")]
    private static Material SkyDome()
    {
        foreach (var variant in (string[])["sky-dome+DARK", "sky-dome+BRIGHT", "sky-dome+GROUND"])
            Shader.Find(variant);
        return new(Shader.Find("sky-dome"));
    }

    [Resource("Materials/Ground")]
    private static Material Ground() => new(Shader.Find("sky-dome+GLASS")) { Queue = GroundGlass.Queue };

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var dome = new SceneObject("Atmosphere") { Layer = SkyLayers.Stars };
        dome.Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/SkyDome");
        var atmosphere = dome.Add<StAtmosphere>(it => it.Grids = SkyDomeGrid.LoadAll());
        var ground = new SceneObject("Ground") { Layer = SkyLayers.Solar };
        ground.Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/Ground");
        ground.Add<GroundGlass>(it => (it.Atmosphere, it.Grids) = (atmosphere, atmosphere.Grids));
        new SceneObject("Lights").Add<DirectionalLights>();
        yield return null;

        var field = new SceneObject("StarField") { Layer = SkyLayers.Stars };
        var meshes = new List<StarMesh>();
        for (var i = 0; i < StarMeshes + AdditionalMeshes; i++)
            meshes.Add(AddMesh(field, i));
        meshes.Add(AddMesh<DoubleStarMesh>("DoubleStars", field, isBright: true));
        var clusters = AddMesh<StarMesh>("ClusterStars", field, isBright: true);
        (clusters.Renderer.Mesh, clusters.IsNameless) = (Resources.Load<Mesh>("Meshes/Stars/Clusters"), true);
        meshes.Add(clusters);
        var deep = AddMesh<DeepStarMesh>("DeepStars", field, isBright: false);
        deep.IsNameless = true;
        meshes.Add(deep);
        yield return null;

        var trails = new SceneObject("StarTrails", field) { Active = false };
        var arcs = trails.Add<MeshRenderer>();
        (arcs.Mesh, arcs.SharedMaterial) = (Resources.Load<Mesh>("Meshes/Stars/Trails"), Resources.Load<Material>("Materials/StarTrails"));
        var stars = field.Add<NxProStarsScript>();
        (stars.Stars, stars.Atmosphere, stars.Trails) = (meshes, atmosphere, trails.Add<StarTrails>());

        var selected = new SceneObject("SelectedStar") { Layer = SkyLayers.Solar };
        selected.Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/StarSelected");
        stars.StarSelectedScript = selected.Add<StarSelectedSceneObject>();
    }

    private static StarMesh AddMesh(SceneObject field, int number)
    {
        if (number >= StarMeshes)
            return AddMesh<AdditionalStarMesh>($"NewStars{number}", field, isBright: number == StarMeshes);
        var stars = AddMesh<StarMesh>($"Stars{number}", field, isBright: number < 2);

        stars.Renderer.Mesh = Resources.Load<Mesh>($"Meshes/Stars/{number}");
        return stars;
    }

    private static T AddMesh<T>(string name, SceneObject field, bool isBright) where T : StarMesh, new()
    {
        var stars = new SceneObject(name, field);
        stars.Add<MeshRenderer>();
        return stars.Add<T>(mesh => (mesh.Material, mesh.IsBright) = (Resources.Load<Material>("Materials/Star"), isBright));
    }
}
