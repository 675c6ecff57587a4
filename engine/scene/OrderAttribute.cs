namespace Ostrel;

/// <summary>Place of a component class in each frame: smallest first, then by order of creation. Without it a class has 0.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = true)]
public sealed class OrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
