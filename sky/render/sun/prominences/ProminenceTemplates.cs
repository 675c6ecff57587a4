using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The prominences of the Sun: arches over its active zones, and low hedges of flames all round.</summary>
internal static class ProminenceTemplates
{
    private const string Content = "Templates/Sun/Prominences";

    // Ten units of a card are a radius of the Sun. What stands on it begins a little below the surface, and the card so deep that no end of it is seen.
    private const float Foot = 9.9f, Depth = 0.4f;

    // An arch that leans reaches so far beyond its width.
    private const float Room = 1.4f;

    [Resource("Templates/Solar/Surface/ProminencesSurface")]
    private static void Surface(SceneObject root)
    {
        var loader = root.Add<TemplateResourceLoaderObject>(loader => (loader.SourcePath, loader.SourceType) = (Content, ResourceSourceType.EngineResource));
        root.Add<NxProProminencesSurface>(surface => (surface.TemplateLoader, surface.RenderQueueOffset) = (loader, 2));
    }

    [Resource(Content)]
    private static void Prominences(SceneObject root)
    {
        var manager = root.Add<ProManager>(it => it.Material = Resources.Load<Material>("Materials/Sun/Prominences")!);
        Emitter("Arches", 26, "Arch", new(0.5f, 1, 0.99f), new(1.3f, 1, 1.02f), 45);
        Emitter("Flames", 34, "Flames", new(0.6f, 1, 0.995f), new(1.6f, 1, 1.005f), 80);

        void Emitter(string name, int count, string shape, Vector3 smallest, Vector3 largest, float latitude) =>
            new SceneObject(name, root).Add<ProEmitter>(it =>
        {
            (it.Manager, it.Count, it.TemplateObject) = (manager, count, Resources.Load<Template>("Templates/Sun/Prominence" + shape));
            (it.ScaleMin, it.ScaleMax) = (smallest, largest);
            (it.RotationMin, it.RotationMax) = (new(-latitude, 0, 0), new(latitude, 360, 0));
        });
    }

    [Resource("Templates/Sun/ProminenceArch")]
    private static void Arch(SceneObject root) => root.Add<MeshRenderer>(it => it.Mesh = Resources.Load<Mesh>("Meshes/ProminenceArch"));

    [Resource("Templates/Sun/ProminenceFlames")]
    private static void Flames(SceneObject root) => root.Add<MeshRenderer>(it => it.Mesh = Resources.Load<Mesh>("Meshes/ProminenceFlames"));

    [Resource("Meshes/ProminenceArch")]
    private static Mesh ArchCard() => Card("arch", 1.1f, 1.5f, 0);

    [Resource("Meshes/ProminenceFlames")]
    private static Mesh FlameCard() => Card("flames", 1.4f, 0.75f, 1);

    [Resource("Materials/Sun/Prominences")]
    private static Material Look()
    {
        var material = new Material(Shader.Find("prominences"));
        // The surface gives this picture back when the Sun leaves the view: whoever keeps it has to be counted.
        material.Set("_MainTex", EngineResourcesLoader.Load<Texture>("Textures/Sun/Grain"));
        return material;
    }

    /// <param name="kind">Added to the horizontal texture coordinate: the shader tells the shapes apart by it.</param>
    private static Mesh Card(string name, float halfWidth, float height, float kind)
    {
        const float Inside = 0.001f;
        var mesh = new Mesh { Name = name };
        var (side, low, high) = (Room * halfWidth, Foot - Depth, Foot + height);
        mesh.SetPositions([new(-side, 0, low), new(-side, 0, high), new(side, 0, low), new(side, 0, high)]);
        var deep = -Depth / height;
        mesh.SetUv0([new(kind + Inside, deep), new(kind + Inside, 1), new(kind + 1 - Inside, deep), new(kind + 1 - Inside, 1)]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        return mesh;
    }
}
