using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What the modes of a body add to its globe.</summary>
internal static class ModeTemplates
{
    private const int NameSize = 48;

    [Resource("Templates/Solar/Surface/AtlasSurface")]
    private static void Atlas(SceneObject root)
    {
        var font = Font.Find("main");
        var renderer = root.Add<MeshRenderer>(it => it.SharedMaterial = Resources.Load<Material>("Materials/Solar/Names"));
        root.Add<AtlasSurface>(names => (names.MeshRenderer, names.Font, names.FontSize) = (renderer, font, NameSize));
    }

    [Resource("Materials/Solar/Names")]
    private static Material Names() => new(Shader.Find("atlas-labels"));

    /// <summary>The body with the cut, whose core stands out of it, and the wedge. Their ground is that of the body.</summary>
    [Resource("Templates/Solar/Surface/InteriorSurface")]
    private static void Interior(SceneObject root)
    {
        var (rest, wedge) = (Part(root, "o1", 2), Part(root, "o2", 1));
        root.Add<InteriorSurface>(interior => (interior.O1Renderer, interior.O2Renderer) = (rest, wedge));
    }

    private static MeshRenderer Part(SceneObject root, string name, int insides)
    {
        var part = new SceneObject(name, root).Add<MeshRenderer>();
        var made = new IDisposable[insides];
        for (var i = 0; i < insides; i++)
        {
            var inside = new Material(Shader.Find("body"));
            part.SharedMaterials.Add(inside);
            made[i] = inside;
        }
        part.SceneObject.Add<Owner>().Owned = made;
        return part;
    }
}
