/*
 * Fills a star with arcs when the component is created: CreateItems calls CreateItem Count times,
 * and each call copies the template, gives the copy a mesh of its own and enters it in the
 * manager's list. Size and timing are baked into that mesh by Stretched, while the turn goes into
 * the object's rotation. Manager and the ranges have to be set before creation, since they are
 * read there.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Scatters arcs round a star: each of them turned, stretched and timed by chance.</summary>
public sealed class ProEmitter : Component
{
    /// <summary>Set in the template, as all that follows. Times are in seconds, angles in degrees.</summary>
    public int Count { get; set; } = 1;
    public Template? TemplateObject { get; set; }
    public ProManager Manager { get; set; } = null!;
    public float DurationMin { get; set; } = 6;
    public float DurationMax { get; set; } = 10;
    public Vector3 RotationMin { get; set; } = new(180, 0, 0);
    public Vector3 RotationMax { get; set; } = new(360, 360, 0);
    public Vector3 ScaleMin { get; set; } = new(0.45f);
    public Vector3 ScaleMax { get; set; } = new(0.8f, 0.8f, 1);
    public float DelayMin { get; set; } = 6;
    public float DelayMax { get; set; } = 10;

    public void CreateItems()
    {
        for (var i = 0; i < Count; i++)
            CreateItem();
    }

    public ProItem? CreateItem()
    {
        if (TemplateObject == null)
            return null;
        // Counted over the whole manager, so emitters that share it continue one numbering: after
        // 26 items of the first, the second starts at 26.
        var index = Manager.Items.Count;
        var obj = TemplateObject.Create(SceneObject);
        obj.Name = $"Flare{index}";
        var renderer = obj.Get<MeshRenderer>()!;
        var duration = RandomSource.Range(DurationMin, DurationMax);
        var shape = Stretched(renderer.Mesh!, Between(ScaleMin, ScaleMax), duration);
        (renderer.Mesh, renderer.SharedMaterial) = (shape, Manager.Material);
        var angles = Between(RotationMin, RotationMax);
        obj.LocalRotation = Rotations.Euler(angles.X, angles.Y, angles.Z);
        var item = obj.Add<ProItem>(item =>
        {
            item.Em = this;
            item.Index = index;
            item.CurrentDelayTime = RandomSource.Range(DelayMin, DelayMax);
            item.Duration = duration;
            item.Shape = shape;
        });
        Manager.Items.Add(item);
        return item;
    }

    protected override void OnCreate() => CreateItems();

    /// <summary>
    /// Works on a copy, because the template's mesh serves all items of the emitter. The second
    /// texture coordinates carry the delay in X and the duration in Y; ProItem disposes the copy.
    /// </summary>
    private Mesh Stretched(Mesh template, Vector3 scale, float duration)
    {
        var mesh = new Mesh(template) { Name = "prominence" };
        var (positions, times) = (new Vector3[mesh.VertexCount], new Vector2[mesh.VertexCount]);
        for (var i = 0; i < positions.Length; i++)
            (positions[i], times[i]) = (template.Positions[i] * scale, new(RandomSource.Range(DelayMin, DelayMax), duration));
        mesh.SetPositions(positions);
        mesh.SetUv1(times);
        // The copied bounds belong to the unscaled template.
        mesh.ComputeBounds();
        return mesh;
    }

    private static Vector3 Between(Vector3 min, Vector3 max) =>
        new(RandomSource.Range(min.X, max.X), RandomSource.Range(min.Y, max.Y), RandomSource.Range(min.Z, max.Z));
}
