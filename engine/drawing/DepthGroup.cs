namespace Ostrel;

/// <summary>What lies below it with a queue under 2500 is drawn together, with a depth range of its own round this object.</summary>
public sealed class DepthGroup : Component
{
    /// <summary>Half the depth range, multiplied by the object's scale.</summary>
    public float Radius { get; set; } = 1;
}
