/*
 * Blends both components with the same weights, so the point moves along a straight line.
 */
using System.Numerics;

namespace Ostrel;

/// <inheritdoc/>
public sealed class AnimatedVector2 : AnimatedEntity<Vector2>
{
    protected override Vector2 Interpolate(Vector2 x1, Vector2 x2, float alpha1, float alpha2) => (x1 * alpha1) + (x2 * alpha2);
}
