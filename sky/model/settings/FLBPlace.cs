namespace Ostrel.NoctovaPro.Settings;

/// <summary>The side of the floating button. Stored by number.</summary>
public enum FLBPlace { Right, Left }
