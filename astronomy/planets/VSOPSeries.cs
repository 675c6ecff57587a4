namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>One series of a planetary theory: triples of amplitude, phase (radians) and frequency (radians per Julian millennium).</summary>
public readonly struct VSOPSeries(double[] terms)
{
    public readonly double[] Terms = terms;
}
