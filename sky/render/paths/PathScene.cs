using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel.Sky;

/// <summary>Builds the place where paths are drawn, and their lines.</summary>
internal static class PathScene
{
    internal const string Root = "Trajectories", Line = "Templates/Paths/Line";

    [Resource("Materials/Path")]
    private static Material Path() => new(Shader.Find("path+NIGHT"));

    [Resource(Line)]
    private static void BuildLine(SceneObject root) =>
        root.Add<NxProLineMesh>(it => (it.Material, it.LineWidth, it.DotWidth) = (Resources.Load<Material>("Materials/Path"), 2, 5));

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        _ = new SceneObject(Root) { Layer = SkyLayers.Solar };
        _ = Resources.Load<Material>("Materials/Path");
        yield break;
    }
}
