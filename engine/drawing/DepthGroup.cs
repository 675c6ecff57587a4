namespace Ostrel;

/// <summary>What lies below it with a queue under 2500 is drawn together, with a depth range of its own round this object.</summary>
/// <remarks>No single depth buffer can tell Jupiter from its moons and show a satellite too.</remarks>
public sealed class DepthGroup : Component
{
    /// <summary>Half the depth range, multiplied by the object's scale.</summary>
    public float Radius { get; set; } = 1;

    /// <summary>Renderers remember their group as long as the tree stays the same.</summary>
    internal override void RunningChanged(bool isRunning) => TreeOrder.MarkChanged();
}
