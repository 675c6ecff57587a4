using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Builds the figure of the season: a sleigh of boxes with a trail of sparks behind each runner. It looks along y.</summary>
internal static class SantaTemplates
{
    private const string Model = "Templates/Season/SantaModel";

    [Resource("Templates/Season/Santa")]
    private static void Figure(SceneObject root)
    {
        root.Add<SoundPlayer>().Clip = Resources.Load<SoundClip>("Sounds/Stars/Stars1");
        root.Add<TemplateResourceLoaderObject>(it => (it.SourcePath, it.SourceType) = (Model, ResourceSourceType.EngineResource));
        root.Add<SantaSceneObject>();
    }

    [Resource(Model)]
    private static void Sleigh(SceneObject root)
    {
        var sleigh = new CraftMesh().Box(default, new(0.5f, 1, 0.2f))
            .Box(new(0, -0.45f, 0.25f), new(0.5f, 0.1f, 0.4f)).Box(new(0, -0.2f, 0.3f), new(0.3f, 0.3f, 0.5f))
            .Box(new(0, -0.2f, 0.65f), new(0.2f, 0.2f, 0.2f)).Tube(new(-0.22f, -0.6f, -0.2f), new(-0.22f, 0.8f, -0.2f), 0.03f)
            .Tube(new(0.22f, -0.6f, -0.2f), new(0.22f, 0.8f, -0.2f), 0.03f)
            .Build(root, new(1, 1, 1)).SceneObject;
        sleigh.Name = "santa_model";
        foreach (var (name, x) in (ReadOnlySpan<(string, float)>)[("Particle System Left", -0.22f), ("Particle System Right", 0.22f)])
            new SceneObject(name, sleigh) { LocalPosition = new Vector3(x, -0.6f, -0.2f) }.Add<ParticleTrail>();
    }
}
