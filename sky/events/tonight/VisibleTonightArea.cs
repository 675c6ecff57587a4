namespace Ostrel.NoctovaPro;

/// <summary>The whole sky, or one direction only.</summary>
public enum VisibleTonightArea { AboveHorizon, Direction }
