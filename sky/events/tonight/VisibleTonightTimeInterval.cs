namespace Ostrel.NoctovaPro;

/// <summary>How many nights are looked at.</summary>
public enum VisibleTonightTimeInterval { OneDay, ThreeDays, Week }
