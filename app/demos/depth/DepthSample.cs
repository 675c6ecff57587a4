using System.Numerics;

namespace Ostrel;

/// <summary>One kind of thing with depth, of which several can be looked at in turn.</summary>
internal abstract class DepthSample : Component
{
    /// <summary>What is written on the buttons.</summary>
    public abstract IReadOnlyList<string> Names { get; }

    /// <returns>What is seen.</returns>
    public abstract string Show(int index);

    /// <param name="angles">To the right and up, radians.</param>
    public virtual void Turn(Vector2 angles) { }

    /// <param name="factor">Above 1 it comes nearer.</param>
    public virtual void Zoom(float factor) { }
}
