namespace Ostrel.NoctovaPro.Settings;

/// <summary>What asked for something to be felt.</summary>
public enum FeedbackSources { PhotoAnimationsWheelStart, PhotoAnimationsWheelEnd, TimeLongPress, InteractiveTrajectory, SystemScreenshot }
