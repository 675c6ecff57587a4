namespace Ostrel.NoctovaPro;

/// <summary>What becomes of a minimized panel that is let go.</summary>
public enum PanelRelease { Return, Open, Close }
