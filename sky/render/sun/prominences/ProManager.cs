using System.Numerics;

namespace Ostrel.Sky;

/// <summary>All arcs of gas round a star, which share one material.</summary>
public sealed class ProManager : Component
{
    private static readonly PropertyId ColorId = "_Color";

    public Color color { get; set; }

    /// <summary>Set in the template.</summary>
    public Material material { get; set; } = null!;

    /// <summary>In the order in which they were made.</summary>
    public List<ProItem> items { get; } = [];
    public List<ProEmitter> emitters { get; } = [];

    /// <summary>Radii of the star for a unit of the arcs' meshes.</summary>
    public float ItemsScale
    {
        get;
        set
        {
            field = value;
            foreach (var emitter in emitters)
                emitter.SceneObject.LocalScale = new Vector3(value);
        }
    } = 1;

    protected override void OnCreate()
    {
        SceneObject.All(emitters, inactive: false);

        // It may have been set before the star was first shown.
        ItemsScale = ItemsScale;
    }

    protected override void OnUpdate() => material.Set(ColorId, color);
}
