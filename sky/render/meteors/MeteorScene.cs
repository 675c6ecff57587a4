using System.Collections;

namespace Ostrel.Sky;

/// <summary>Builds the meteors of the sky.</summary>
internal static class MeteorScene
{
    private const string Light = "Templates/Meteors/Light", BigLight = "Templates/Meteors/BigLight";

    [Resource("Materials/Meteor")]
    private static Material Material()
    {
        var material = new Material(Shader.Find("sky-picture+ADD")) { Queue = 2580 };
        material.Set("_MainTex", Resources.Load<Texture>("Textures/MeteorStreak"));
        return material;
    }

    /// <summary>Brightest just behind its head, which is on top, and ever weaker towards its tail.</summary>
    [Resource("Textures/MeteorStreak")]
    private static Texture Streak()
    {
        const int Width = 16, Height = 128;
        const float Head = 0.95f;
        var texture = new Texture(Width, Height, PixelFormat.Rgba8);
        var pixels = texture.Pixels();
        for (var i = 0; i < Width * Height; i++)
        {
            var (x, y) = ((((i % Width) + 0.5f) * 2 / Width) - 1, ((i / Width) + 0.5f) / Height);
            var along = y < Head ? MathF.Pow(y / Head, 2) : (1 - y) / (1 - Head);
            pixels.Slice(4 * i, 4).Fill((byte)(255 * along * MathF.Pow(1 - (x * x), 1.5f)));
        }
        texture.Upload();
        return texture;
    }

    [Resource(Light)]
    private static void BuildLight(SceneObject root)
    {
        var renderer = root.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyPicture"), Resources.Load<Material>("Materials/Meteor"));
        root.Add<SimpleMeteorLightScript>();
    }

    /// <summary>Takes the place of the other one where meteors are to be like fireballs.</summary>
    [Resource(BigLight)]
    private static void BuildBigLight(SceneObject root)
    {
        var head = new SceneObject("Head", root).Add<MeshRenderer>();
        (head.Mesh, head.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyPoint"), Resources.Load<Material>("Materials/SkyPoint"));
        var tail = new SceneObject("Tail", root).Add<PlainLineMesh>(it => (it.Material, it.DotWidth) = (Resources.Load<Material>("Materials/Path"), 0));
        root.Add<BigMeteorLightScript>(it => (it.Tail, it.Point) = (tail, head.SceneObject.Add<MeteorLightPointObject>()));
    }

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var meteors = new SceneObject("Meteors") { Layer = SkyLayers.Solar }.Add<MeteorsScript>();
        (meteors.LightTemplate, meteors.LineWidth, meteors.TailLengthDeg) = (Resources.Load<Template>(Light), 3, 5);
        yield return null;
    }
}
