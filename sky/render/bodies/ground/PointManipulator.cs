namespace Ostrel.Sky;

/// <summary>Marks an object with a reach around it. It does nothing by itself.</summary>
public sealed class PointManipulator : Component
{
    public float radius { get; set; } = 1800;
}
