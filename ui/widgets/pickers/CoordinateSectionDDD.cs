namespace Ostrel;

/// <summary>One field for decimal degrees or a height.</summary>
public sealed class CoordinateSectionDDD : CoordinateSection;
