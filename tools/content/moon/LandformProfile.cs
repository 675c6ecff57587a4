namespace Ostrel.Content;

/// <summary>How much higher than the photographed relief a landform is, by the distance from its middle.</summary>
internal abstract class LandformProfile
{
    /// <summary>In radii. Beyond, nothing is left.</summary>
    public const float Reach = 2.4f;

    protected const int Samples = 96;

    /// <summary>In km, from the middle on.</summary>
    protected float[] Heights { get; } = new float[Samples + 2];

    /// <param name="r">From the middle, in radii; less than <see cref="Reach"/>.</param>
    public float At(float r)
    {
        var at = r * (Samples / Reach);
        var i = (int)at;
        return Heights[i] + ((Heights[i + 1] - Heights[i]) * (at - i));
    }
}
