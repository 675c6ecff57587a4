namespace Ostrel.NoctovaPro.Settings;

/// <summary>The grid over the sky. Stored by number.</summary>
public enum GridVisibility { Off, Azimuth, Equatorial }
