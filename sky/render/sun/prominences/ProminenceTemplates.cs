using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The arcs of gas round the Sun: loops along and across its parallels, and low hedges.</summary>
internal static class ProminenceTemplates
{
    // Ten units of the meshes are a radius of the star.
    private const float Radius = 10;
    private const int Steps = 24;

    [Resource("Templates/Solar/Surface/ProminencesSurface")]
    private static void Surface(SceneObject root)
    {
        var loader = root.Add<TemplateResourceLoaderObject>(loader => (loader.SourcePath, loader.SourceType) = ("Templates/Sun/Prominences", ResourceSourceType.EngineResource));
        root.Add<NxProProminencesSurface>(surface => (surface.templateLoader, surface.RenderQueueOffset) = (loader, 2));
    }

    [Resource("Templates/Sun/Prominences")]
    private static void Prominences(SceneObject root)
    {
        var manager = root.Add<ProManager>(manager => manager.material = Resources.Load<Material>("Materials/Sun/Prominences")!);
        foreach (var (kind, count) in new[] { ("Along", 7), ("Across", 7), ("Hedge", 10) })
        {
            new SceneObject(kind, root).Add<ProEmitter>(emitter =>
            {
                (emitter.manager, emitter.count, emitter.templateObject) = (manager, count, Resources.Load<Template>("Templates/Sun/Prominence" + kind));

                // Heights are the shader's: stretched along its radius an arc would leave the ground.
                (emitter.scaleMin, emitter.scaleMax) = (new(0.5f, 1, 0.5f), new(1.5f, 1, 1.5f));
            });
        }
    }

    [Resource("Materials/Sun/Prominences")]
    private static Material Gas() => new(Shader.Find("prominences"));

    [Resource("Templates/Sun/ProminenceAlong")]
    private static void Along(SceneObject root) => root.Add<MeshRenderer>(item => item.Mesh = Resources.Load<Mesh>("Meshes/ProminenceAlong"));

    [Resource("Templates/Sun/ProminenceAcross")]
    private static void Across(SceneObject root) => root.Add<MeshRenderer>(item => item.Mesh = Resources.Load<Mesh>("Meshes/ProminenceAcross"));

    [Resource("Templates/Sun/ProminenceHedge")]
    private static void Hedge(SceneObject root) => root.Add<MeshRenderer>(item => item.Mesh = Resources.Load<Mesh>("Meshes/ProminenceHedge"));

    [Resource("Meshes/ProminenceAlong")]
    private static Mesh AlongMesh() => Sheet("loop along", Vector3.UnitX, 1.5f, 1.6f);

    [Resource("Meshes/ProminenceAcross")]
    private static Mesh AcrossMesh() => Sheet("loop across", Vector3.UnitZ, 1.1f, 1.1f);

    [Resource("Meshes/ProminenceHedge")]
    private static Mesh HedgeMesh() => Sheet("hedge", Vector3.Normalize(new(1, 0, 1)), 1.8f, 0.45f);

    /// <summary>A sheet that stands on the ground, on which the shader draws an arc. It is as high as <paramref name="height"/> and reaches so far to both sides.</summary>
    private static Mesh Sheet(string name, Vector3 side, float halfWidth, float height)
    {
        var (positions, uvs, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var i = 0; i <= Steps; i++)
        {
            var u = i / (float)Steps;
            var off = ((2 * u) - 1) * halfWidth;
            var ground = MathF.Sqrt((Radius * Radius) - (off * off)) - 0.05f;
            positions.AddRange([(side * off) + new Vector3(0, ground, 0), (side * off) + new Vector3(0, ground + height, 0)]);
            uvs.AddRange([new(u, 0), new(u, 1)]);
            if (i < Steps) triangles.AddRange([2 * i, (2 * i) + 1, (2 * i) + 2, (2 * i) + 2, (2 * i) + 1, (2 * i) + 3]);
        }
        var mesh = new Mesh { Name = name };
        mesh.SetPositions([.. positions]);
        mesh.SetUv0([.. uvs]);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
