namespace Ostrel.Sky;

/// <summary>Marks an object with a reach around it. It does nothing by itself, and nothing in the sky has it.</summary>
public sealed class PointManipulator : Component
{
    public float Radius { get; set; } = 1800;
}
