/*
 * Turns along the arc between two rotations; Slerp needs just alpha2, the target's share.
 */
using System.Numerics;

namespace Ostrel;

/// <inheritdoc/>
public sealed class AnimatedQuaternion : AnimatedEntity<Quaternion>
{
    protected override Quaternion Interpolate(Quaternion x1, Quaternion x2, float alpha1, float alpha2) => Quaternion.Slerp(x1, x2, alpha2);
}
