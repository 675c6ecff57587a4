namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>How many of them. Stored by number.</summary>
public enum PointFrequency { Low, Medium, High }
