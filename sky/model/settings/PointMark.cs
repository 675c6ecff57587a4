namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>Marks along a sky curve. Stored by number.</summary>
public enum PointMark { None, Time, TimePointer }
