namespace Ostrel.NoctovaPro.Settings;

/// <summary>The path of the chosen object: none, through space, or over the sky. Stored by number.</summary>
public enum TrajectoryVisibility { Off, Classic, RelativeToObserver }
