using System.Collections;
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Builds the lines and marks that say where one looks.</summary>
internal static class LineScene
{
    private const int EclipticLevels = 16;
    private const string HorizonMark = "Templates/Lines/HorizonMark";

    /// <summary>One quad that the shader places on the screen.</summary>
    [Resource("Meshes/Lines/Corners")]
    private static Mesh CornersOnly()
    {
        var mesh = new Mesh { NeverCull = true };
        mesh.SetPositions(new Vector3[4]);
        mesh.SetUv0([new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        return mesh;
    }

    [Resource("Materials/HorizonMark")]
    private static Material HorizonMarks() => new(Shader.Find("horizon-mark"));

    [Resource("Materials/ZenithMark")]
    private static Material ZenithMarks() => new(Shader.Find("flat-mark"));

    [Resource(HorizonMark)]
    private static void BuildHorizonMark(SceneObject root) => AddCorners(root, "Materials/HorizonMark");

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var horizon = new SceneObject("HorizonLine") { Layer = SkyLayers.Solar };
        horizon.Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/SkyLine");
        horizon.Add<HorizonLine>(it => (it.AzimuthMarkTemplate, it.LineWidth, it.LineColors) = (Resources.Load<Template>(HorizonMark), 2, [new(1, 1, 1)]));

        var ecliptic = new SceneObject("Ecliptic") { Layer = SkyLayers.Solar };
        for (var level = 0; level < EclipticLevels; level++) new SceneObject($"Arc{level}", ecliptic).Add<EclipticLine>().FovLevel = level;
        yield return null;

        foreach (var (name, direction) in new[] { ("Zenith", Vector3.UnitY), ("Nadir", -Vector3.UnitY) })
        {
            var mark = new SceneObject(name) { Layer = SkyLayers.Solar };
            AddCorners(mark, "Materials/ZenithMark");
            mark.Add<Zenith>().LocalSkyPosition = direction;
        }
    }

    private static void AddCorners(SceneObject root, string material)
    {
        var renderer = root.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>("Meshes/Lines/Corners"), Resources.Load<Material>(material));
    }
}
