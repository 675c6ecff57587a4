namespace Ostrel.NoctovaPro.Settings;

/// <summary>The coordinates of the middle of the view. Stored by number.</summary>
public enum CenterCoordinatesType { Off, RaDec, AltAzm }
