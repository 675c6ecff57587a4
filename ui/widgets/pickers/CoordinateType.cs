namespace Ostrel;

/// <summary>What a field holds of an angle.</summary>
public enum CoordinateType { Degrees, Minutes, Seconds }
