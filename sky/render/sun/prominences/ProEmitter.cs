using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Scatters arcs round a star: each of them turned, stretched and timed by chance.</summary>
public sealed class ProEmitter : Component
{
    /// <summary>Set in the template, as all that follows. Times are in seconds, angles in degrees.</summary>
    public int count { get; set; } = 1;
    public Template? templateObject { get; set; }
    public ProManager manager { get; set; } = null!;
    public float durationMin { get; set; } = 6;
    public float durationMax { get; set; } = 10;
    public Vector3 rotationMin { get; set; } = new(180, 0, 0);
    public Vector3 rotationMax { get; set; } = new(360, 360, 0);
    public Vector3 scaleMin { get; set; } = new(0.45f);
    public Vector3 scaleMax { get; set; } = new(0.8f, 0.8f, 1);
    public float delayMin { get; set; } = 6;
    public float delayMax { get; set; } = 10;

    public void CreateItems()
    {
        for (var i = 0; i < count; i++)
            CreateItem();
    }

    public ProItem? CreateItem()
    {
        if (templateObject == null)
            return null;
        var index = manager.items.Count;
        var obj = templateObject.Create(SceneObject);
        obj.Name = $"Flare{index}";
        var renderer = obj.Get<MeshRenderer>()!;
        var duration = RandomSource.Range(durationMin, durationMax);
        var shape = Stretched(renderer.Mesh!, Between(scaleMin, scaleMax), duration);
        (renderer.Mesh, renderer.SharedMaterial) = (shape, manager.material);
        var angles = Between(rotationMin, rotationMax);
        obj.LocalRotation = Rotations.Euler(angles.X, angles.Y, angles.Z);
        var item = obj.Add<ProItem>(item =>
            (item.em, item.index, item.currentDelayTime, item.duration, item.Shape) = (this, index, RandomSource.Range(delayMin, delayMax), duration, shape));
        manager.items.Add(item);
        return item;
    }

    protected override void OnCreate() => CreateItems();

    private Mesh Stretched(Mesh template, Vector3 scale, float duration)
    {
        var mesh = new Mesh(template) { Name = "prominence" };
        var (positions, times) = (new Vector3[mesh.VertexCount], new Vector2[mesh.VertexCount]);
        for (var i = 0; i < positions.Length; i++)
            (positions[i], times[i]) = (template.Positions[i] * scale, new(RandomSource.Range(delayMin, delayMax), duration));
        mesh.SetPositions(positions);
        mesh.SetUv1(times);
        mesh.ComputeBounds();
        return mesh;
    }

    private static Vector3 Between(Vector3 min, Vector3 max) =>
        new(RandomSource.Range(min.X, max.X), RandomSource.Range(min.Y, max.Y), RandomSource.Range(min.Z, max.Z));
}
