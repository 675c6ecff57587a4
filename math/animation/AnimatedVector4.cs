/*
 * Blends all four components alike; at progress 0.5 the result is the mean of both ends.
 */
using System.Numerics;

namespace Ostrel;

/// <inheritdoc/>
public sealed class AnimatedVector4 : AnimatedEntity<Vector4>
{
    protected override Vector4 Interpolate(Vector4 x1, Vector4 x2, float alpha1, float alpha2) => (x1 * alpha1) + (x2 * alpha2);
}
