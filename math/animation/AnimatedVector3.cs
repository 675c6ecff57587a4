/*
 * Blends by weighted sum, so directions of length 1 get shorter on the way between them.
 */
using System.Numerics;

namespace Ostrel;

/// <inheritdoc/>
public sealed class AnimatedVector3 : AnimatedEntity<Vector3>
{
    protected override Vector3 Interpolate(Vector3 x1, Vector3 x2, float alpha1, float alpha2) => (x1 * alpha1) + (x2 * alpha2);
}
