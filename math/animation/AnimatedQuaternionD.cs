/*
 * Hands the target's share, alpha2, to QuaternionD.Slerp; alpha1 is left unused because it is 1 -
 * alpha2.
 */
namespace Ostrel;

/// <inheritdoc/>
public sealed class AnimatedQuaternionD : AnimatedEntity<QuaternionD>
{
    protected override QuaternionD Interpolate(QuaternionD x1, QuaternionD x2, float alpha1, float alpha2) => QuaternionD.Slerp(x1, x2, alpha2);
}
