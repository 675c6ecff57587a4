using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Builds the models of satellites from boxes. A model is two units long; z is the way it flies, y away from the Earth.</summary>
internal static class SatelliteModels
{
    private static readonly Color Hull = new(0.86f, 0.87f, 0.9f), Truss = new(0.6f, 0.61f, 0.65f), Foil = new(0.85f, 0.62f, 0.25f), Cells = new(0.16f, 0.2f, 0.42f), Radiator = new(0.95f, 0.95f, 0.95f);

    [Resource("Satellites/Default")]
    private static void Default(SceneObject root)
    {
        AddBoxes(root, Foil, [(default, new(0.28f, 0.28f, 0.4f))]);
        AddBoxes(root, Hull, [(new(0, 0, 0.26f), new(0.16f, 0.16f, 0.12f)), (default, new(0.6f, 0.03f, 0.03f))]);
        AddBoxes(root, Cells, [(new(0.62f, 0, 0), new(0.72f, 0.01f, 0.3f)), (new(-0.62f, 0, 0), new(0.72f, 0.01f, 0.3f))]);
    }

    [Resource("Satellites/ISS")]
    private static void SpaceStation(SceneObject root)
    {
        AddBoxes(root, Truss, [(new(0, 0.05f, 0), new(1.9f, 0.06f, 0.06f))]);
        AddBoxes(root, Hull,
        [
            (default, new(0.09f, 0.09f, 0.9f)), (new(0, 0, 0.34f), new(0.36f, 0.08f, 0.08f)), (new(0.14f, 0, 0.1f), new(0.22f, 0.07f, 0.07f)), (new(0, -0.1f, 0.16f), new(0.07f, 0.14f, 0.07f)),
        ]);
        AddBoxes(root, Radiator, [(new(0.3f, 0, -0.16f), new(0.12f, 0.01f, 0.24f)), (new(-0.3f, 0, -0.16f), new(0.12f, 0.01f, 0.24f))]);
        var wings = new List<(Vector3, Vector3)> { (new(0.12f, 0, -0.36f), new(0.16f, 0.01f, 0.06f)), (new(-0.12f, 0, -0.36f), new(0.16f, 0.01f, 0.06f)) };
        foreach (var x in (ReadOnlySpan<float>)[0.68f, 0.9f])
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                foreach (var end in (ReadOnlySpan<int>)[-1, 1]) wings.Add((new(side * x, 0.05f, end * 0.3f), new(0.15f, 0.01f, 0.5f)));
        AddBoxes(root, Cells, [.. wings]);
    }

    internal static MeshRenderer AddBoxes(SceneObject root, Color color, ReadOnlySpan<(Vector3 Middle, Vector3 Size)> boxes)
    {
        var (places, normals, tangents, triangles) = (new List<Vector3>(), new List<Vector3>(), new List<Vector4>(), new List<int>());
        foreach (var (middle, size) in boxes)
            foreach (var normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
            {
                // Seen from outside, right and up go with the hands of a clock.
                var up = normal.Y != 0 ? Vector3.UnitZ : Vector3.UnitY;
                var right = Vector3.Cross(normal, up);
                var first = places.Count;
                foreach (var corner in (ReadOnlySpan<Vector3>)[-right - up, up - right, right - up, right + up])
                {
                    places.Add(middle + (size * (normal + corner) / 2));
                    normals.Add(normal);
                    tangents.Add(new(right, 1));
                }
                triangles.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
            }
        var mesh = new Mesh { Name = root.Name };
        mesh.SetPositions([.. places]);
        mesh.SetNormals([.. normals]);
        mesh.SetTangents([.. tangents]);
        mesh.SetUv0(new Vector2[places.Count]);
        mesh.SetTriangles([.. triangles]);
        mesh.ComputeBounds();
        var part = new SceneObject("Part", root).Add<MeshRenderer>();
        (part.Mesh, part.SharedMaterial) = (mesh, new Material(Shader.Find("body")));
        part.Material!.Set("_Color", color);

        // What one sees of it from the ground is lit by the day side of the Earth.
        part.Material.Set("_ShadowIntensity", new Vector4(1.3f, 0, 0, 0));
        part.SceneObject.Add<MeshOwner>().Owned = [mesh, part.SharedMaterial];
        return part;
    }

    /// <summary>Frees what was made for one model only.</summary>
    private sealed class MeshOwner : Component
    {
        public IReadOnlyList<IDisposable> Owned { get; set; } = [];

        protected override void OnDestroy()
        {
            foreach (var item in Owned) item.Dispose();
        }
    }
}
