using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Scatters prominences of one shape round a star, each turned, stretched and timed by chance.</summary>
public sealed class ProEmitter : Component
{
    public int count { get; set; } = 1;

    /// <summary>Set in the template: has the mesh, whose origin is the star's middle.</summary>
    public Template? templateObject { get; set; }
    public ProManager? manager { get; set; }

    public float durationMin { get; set; } = 6;
    public float durationMax { get; set; } = 10;
    public float delayMin { get; set; } = 6;
    public float delayMax { get; set; } = 10;

    /// <summary>In degrees.</summary>
    public Vector3 rotationMin { get; set; } = new(180, 0, 0);
    public Vector3 rotationMax { get; set; } = new(360, 360, 0);
    public Vector3 scaleMin { get; set; } = new(0.45f);
    public Vector3 scaleMax { get; set; } = new(0.8f, 0.8f, 1);

    // After the manager, which is above it.
    protected override void OnCreate()
    {
        for (var i = 0; i < count; i++) CreateItem();
    }

    public ProItem? CreateItem()
    {
        if (manager == null || templateObject?.Create(SceneObject) is not { } made) return null;
        made.SetLayer(SceneObject.Layer);
        (made.LocalPosition, made.LocalScale) = (Vector3.Zero, Vector3.One);
        var item = made.Add<ProItem>();
        var scale = Between(scaleMin, scaleMax);
        (item.em, item.index, item.duration) = (this, manager.items.Count, RandomSource.Range(durationMin, durationMax));
        if (made.Get<MeshRenderer>() is { Mesh: { } shape } renderer)
            (renderer.SharedMaterial, renderer.Mesh) = (manager.material, Shaped(shape, scale, item.duration));
        item.currentDelayTime = RandomSource.Range(delayMin, delayMax);
        var turn = Between(rotationMin, rotationMax);
        made.LocalRotation = Rotations.Euler(turn.X, turn.Y, turn.Z);
        made.Name = $"Flare{item.index}";
        manager.items.Add(item);
        return item;
    }

    private static Vector3 Between(Vector3 min, Vector3 max) =>
        new(RandomSource.Range(min.X, max.X), RandomSource.Range(min.Y, max.Y), RandomSource.Range(min.Z, max.Z));

    /// <summary>A copy whose second coordinates are a delay of each vertex and the common duration.</summary>
    private Mesh Shaped(Mesh shape, Vector3 scale, float duration)
    {
        var mesh = new Mesh(shape);
        var (positions, times) = (mesh.Positions.ToArray(), new Vector2[mesh.VertexCount]);
        for (var i = 0; i < positions.Length; i++) (positions[i], times[i]) = (positions[i] * scale, new(RandomSource.Range(delayMin, delayMax), duration));
        mesh.SetPositions(positions);
        mesh.SetUv1(times);
        mesh.ComputeBounds();
        return mesh;
    }
}
