namespace Ostrel.NoctovaPro.Settings;

/// <summary>How artificial satellites are shown. Stored by number.</summary>
public enum SatelliteModeType { Off, Normal, Orrery }
