using System.Numerics;

namespace Ostrel;

/// <summary>Shows how a panel comes and goes.</summary>
public interface IPanelAnimation
{
    bool IsInitComplete { get; }

    /// <param name="size">The panel's box at rest, in points.</param>
    void Init(Vector2 size);

    /// <param name="state">0 closed, 1 open.</param>
    void UpdateAnimationState(float state);
}
