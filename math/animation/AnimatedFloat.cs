/*
 * Blends floats by two weights, which the base class passes as 1 - progress and progress.
 */
namespace Ostrel;

/// <inheritdoc/>
public sealed class AnimatedFloat : AnimatedEntity<float>
{
    protected override float Interpolate(float x1, float x2, float alpha1, float alpha2) => (x1 * alpha1) + (x2 * alpha2);
}
