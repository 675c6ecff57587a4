using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Holds the prominences of a star together: they share one material, and so one colour.</summary>
public sealed class ProManager : Component
{
    private static readonly PropertyId ColorId = "_Color";

    public Color color { get; set; }

    /// <summary>Set in the template; each manager draws with its own copy.</summary>
    public Material? material { get; set; }

    /// <summary>In order of creation.</summary>
    public List<ProItem> items { get; } = [];
    public List<ProEmitter> emitters { get; } = [];

    /// <summary>Of all emitters. May be set before the manager wakes and knows them.</summary>
    public float ItemsScale
    {
        get;
        set
        {
            field = value;
            foreach (var emitter in emitters) emitter.SceneObject.LocalScale = new Vector3(value);
        }
    } = 1;

    protected override void OnCreate()
    {
        material = material == null ? null : new Material(material);
        SceneObject.All(emitters);
        foreach (var emitter in emitters) emitter.SceneObject.LocalScale = new Vector3(ItemsScale);
    }

    protected override void OnUpdate() => material?.Set(ColorId, color);

    protected override void OnDestroy() => material?.Dispose();
}
