namespace Ostrel.NoctovaPro.Settings;

/// <summary>The tool in the middle of the view. Stored by number.</summary>
public enum SelectedToolType { Off, Telrad, Ruler }
