namespace Ostrel.Sky;

/// <summary>Julian dates; 0 is what doesn't happen. The third is that of the greatest altitude.</summary>
public readonly record struct RiseSetData(double Rise, double Set, double MaxAltitude);
