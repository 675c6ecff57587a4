using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro;

namespace Ostrel.Sky;

/// <summary>Builds what lies behind everything else in the sky: the stars and the light of the air.</summary>
internal static class SkyBackdrop
{
    private const int StarMeshes = 9;
    private const int AdditionalMeshes = 3;

    [Resource("Materials/Star")]
    private static Material Star()
    {
        // All variants that will be drawn, so that none is compiled in the middle of a frame.
        foreach (var variant in (string[])["star+TWINKLE_ON", "star+TWINKLE_OFF", "star+POINTS"]) Shader.Find(variant);
        return new(Shader.Find("star"));
    }

    [Resource("Materials/StarTrails")]
    private static Material StarTrails() => new(Shader.Find("star-trails"));

    [Resource("Materials/SkyDome")]
    private static Material SkyDome() => new(Shader.Find("sky-dome"));

    [Resource("Meshes/SkyDome")]
    private static Mesh Dome()
    {
        // Seen from inside. The shader takes only the direction, so a cube serves as well as a sphere.
        var mesh = new Mesh { NeverCull = true };
        mesh.SetPositions([new(-1, -1, -1), new(1, -1, -1), new(-1, 1, -1), new(1, 1, -1), new(-1, -1, 1), new(1, -1, 1), new(-1, 1, 1), new(1, 1, 1)]);
        mesh.SetTriangles([0, 1, 3, 0, 3, 2, 4, 6, 7, 4, 7, 5, 0, 2, 6, 0, 6, 4, 1, 5, 7, 1, 7, 3, 2, 3, 7, 2, 7, 6, 0, 4, 5, 0, 5, 1]);
        return mesh;
    }

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var dome = new SceneObject("Atmosphere") { Layer = SkyLayers.Stars };
        var renderer = dome.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyDome"), Resources.Load<Material>("Materials/SkyDome"));
        var atmosphere = dome.Add<StAtmosphere>();
        yield return null;

        var field = new SceneObject("StarField") { Layer = SkyLayers.Stars };
        var meshes = new List<StarMesh>();
        for (var i = 0; i < StarMeshes + AdditionalMeshes; i++) meshes.Add(AddMesh(field, i));
        yield return null;

        var trails = new SceneObject("StarTrails", field) { Active = false };
        var arcs = trails.Add<MeshRenderer>();
        (arcs.Mesh, arcs.SharedMaterial) = (Resources.Load<Mesh>("Meshes/Stars/Trails"), Resources.Load<Material>("Materials/StarTrails"));
        var stars = field.Add<NxProStarsScript>();
        (stars.stars, stars.atmosphere, stars.trails) = (meshes, atmosphere, trails.Add<StarTrails>());
    }

    private static StarMesh AddMesh(SceneObject field, int number)
    {
        var isReady = number < StarMeshes;
        var stars = new SceneObject(isReady ? $"Stars{number}" : $"NewStars{number}", field);
        var renderer = stars.Add<MeshRenderer>();
        renderer.Mesh = isReady ? Resources.Load<Mesh>($"Meshes/Stars/{number}") : null;

        // Faint stars are small and many: points are enough for them.
        renderer.AsPoints = isReady && number >= 2;
        var mesh = isReady ? stars.Add<StarMesh>() : stars.Add<AdditionalStarMesh>();
        mesh.material = Resources.Load<Material>("Materials/Star");
        return mesh;
    }
}
