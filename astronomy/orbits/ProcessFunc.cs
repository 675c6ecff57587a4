namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>One step towards the solution of Kepler's equation: the next estimate of the eccentric anomaly (radians).</summary>
public delegate double ProcessFunc(double eccentricity, double meanAnomaly, double estimate);
