/*
 * Weights source and target by alpha1 and alpha2, which together make 1.
 */
namespace Ostrel;

/// <inheritdoc/>
public sealed class AnimatedVector3D : AnimatedEntity<Vector3D>
{
    protected override Vector3D Interpolate(Vector3D x1, Vector3D x2, float alpha1, float alpha2) => (x1 * alpha1) + (x2 * alpha2);
}
