using System.Numerics;

namespace Ostrel.Sky;

/// <summary>All arcs of gas round a star, which share one material.</summary>
public sealed class ProManager : Component
{
    private static readonly PropertyId _colorId = "_Color";

    public Color Color { get; set; }

    /// <summary>Set in the template.</summary>
    public Material Material { get; set; } = null!;

    /// <summary>In the order in which they were made.</summary>
    public List<ProItem> Items { get; } = [];
    public List<ProEmitter> Emitters { get; } = [];

    /// <summary>Radii of the star for a unit of the arcs' meshes.</summary>
    public float ItemsScale
    {
        get;
        set
        {
            field = value;
            foreach (var emitter in Emitters)
                emitter.SceneObject.LocalScale = new Vector3(value);
        }
    } = 1;

    protected override void OnCreate()
    {
        SceneObject.All(Emitters, inactive: false);

        // It may have been set before the star was first shown.
        ItemsScale = ItemsScale;
    }

    protected override void OnUpdate() => Material.Set(_colorId, Color);
}
