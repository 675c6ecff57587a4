namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The curve that a body draws. Stored by number.</summary>
public enum SkyCurveType { Analemma, DayPass, MoonSCurve, RaDec }
