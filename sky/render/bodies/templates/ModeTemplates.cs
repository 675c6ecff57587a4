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
        root.Add<AtlasSurface>(names => (names.meshRenderer, names.font, names.fontSize) = (renderer, font, NameSize));
    }

    [Resource("Materials/Solar/Names")]
    private static Material Names()
    {
        var material = new Material(Shader.Find("atlas-labels"));
        material.Set("_MainTex", Font.Find("main").Material.Texture("_MainTex"));
        return material;
    }
}
