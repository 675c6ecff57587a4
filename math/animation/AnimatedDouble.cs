/*
 * Blends doubles by weight: from 10 to 20 at progress 0.25 gives 12.5.
 */
namespace Ostrel;

/// <inheritdoc/>
public sealed class AnimatedDouble : AnimatedEntity<double>
{
    protected override double Interpolate(double x1, double x2, float alpha1, float alpha2) => (alpha1 * x1) + (alpha2 * x2);
}
