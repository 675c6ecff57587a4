namespace Ostrel.NoctovaPro;

/// <summary>How far the user has come in picking a direction.</summary>
public enum DirectionSelectionStatus { None, InProgress, Cancelled, Completed }
