namespace Ostrel.NoctovaPro.ObservingCondition;

/// <summary>The Sun stays up, or it stays down.</summary>
public enum Polar { Day, Night }
