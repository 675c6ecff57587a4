namespace Ostrel.Sky;

/// <summary>One prominence. The shader moves it, from the times in its mesh.</summary>
public sealed class ProItem : Component
{
    public ProEmitter? em { get; set; }

    /// <summary>Its place in the manager's list.</summary>
    public int index { get; set; }
    public float currentDelayTime { get; set; }
    public float duration { get; set; }

    protected override void OnDestroy() => SceneObject.Get<MeshRenderer>()?.Mesh?.Dispose();
}
