namespace Ostrel.Sky.Data;

/// <summary>The element set of a satellite, and the Julian dates between which it holds.</summary>
public readonly record struct Tle(string? Line1, string? Line2, double? MinJd, double? MaxJd);
