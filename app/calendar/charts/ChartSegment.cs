namespace Ostrel.NoctovaPro;

/// <summary>A piece of a day's chart.</summary>
/// <param name="ColorTag">Style key.</param>
/// <param name="Start">Degrees on a ring, shares of the day on a bar.</param>
public readonly record struct ChartSegment(string ColorTag, float Start, float End);
