using System.Collections;
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Builds the mark of the chosen object, and the selection itself.</summary>
internal static class SelectionMeshes
{
    private const int Quarters = 4;

    /// <summary>Seven corners of a tick along x: three of the core and four of the rim, which the third value of the normal tells apart.</summary>
    private static readonly (float X, float Y, float Core)[] _tick =
        [(0, 0, 1), (1, 0.03f, 1), (1, -0.03f, 1), (-0.03f, 0.03f, 0), (1.03f, 0.06f, 0), (1.03f, -0.06f, 0), (-0.03f, -0.03f, 0)];
    private static readonly int[] _tickTriangles = [0, 1, 2, 2, 1, 4, 4, 5, 2, 2, 5, 0, 0, 5, 6, 6, 3, 0, 0, 3, 1, 3, 4, 1];

    [Resource("Meshes/SelectionMark")]
    private static Mesh Mark()
    {
        var (places, normals, triangles) = (new List<Vector3>(), new List<Vector3>(), new List<int>());
        for (var quarter = 0; quarter < Quarters; quarter++)
        {
            var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, quarter * MathF.PI / 2);
            triangles.AddRange(_tickTriangles.Select(index => index + (quarter * _tick.Length)));
            foreach (var (x, y, core) in _tick)
            {
                var direction = Vector3.Transform(Vector3.UnitX, turn);
                places.Add(Vector3.Transform(new(x, y, 0), turn));
                normals.Add(new(direction.X, direction.Y, core));
            }
        }
        return Make(places, normals, triangles);
    }

    [Resource("Meshes/SelectionRing")]
    private static Mesh Ring()
    {
        const float Begin = 8.5f;
        const float Step = 9.125f;
        const int Steps = 8;
        var (places, normals, triangles) = (new List<Vector3>(), new List<Vector3>(), new List<int>());
        for (var quarter = 0; quarter < Quarters; quarter++)
        {
            for (var step = 0; step <= Steps; step++)
            {
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians((90 * quarter) + Begin + (Step * step)));
                var outer = places.Count;
                places.AddRange([new(1.5f * cos, 1.5f * sin, 0), new(1.382f * cos, 1.382f * sin, 0)]);
                normals.AddRange([Vector3.UnitZ, Vector3.UnitZ]);
                if (step > 0)
                    triangles.AddRange([outer - 2, outer - 1, outer, outer, outer - 1, outer + 1]);
            }
        }
        return Make(places, normals, triangles);
    }

    [Resource("Materials/SelectionMark")]
    private static Material Look() => new(Shader.Find("selection-mark"));

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var mark = new SceneObject("SelectionMark") { Layer = SkyLayers.Solar };
        var ring = new SceneObject("Ring", mark);
        var selectionMark = mark.Add<SelectionMark>(it => (it.Mark, it.Ring) = (AddMesh(mark, "Meshes/SelectionMark"), AddMesh(ring, "Meshes/SelectionRing")));
        new SceneObject("Selection").Add<SelectionScript>(it => it.SelectionMark = selectionMark);
        yield break;
    }

    private static MeshRenderer AddMesh(SceneObject owner, string mesh) =>
        owner.Add<MeshRenderer>(it => (it.Mesh, it.SharedMaterial) = (Resources.Load<Mesh>(mesh), Resources.Load<Material>("Materials/SelectionMark")));

    private static Mesh Make(List<Vector3> places, List<Vector3> normals, List<int> triangles)
    {
        var mesh = new Mesh { NeverCull = true };
        mesh.SetPositions([.. places]);
        mesh.SetNormals([.. normals]);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
