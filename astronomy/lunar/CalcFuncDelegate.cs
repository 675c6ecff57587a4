namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>A costly function of time that fills <paramref name="elem"/>.</summary>
public delegate void CalcFuncDelegate(double t, double[] elem);
