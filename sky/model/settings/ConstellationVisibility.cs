namespace Ostrel.NoctovaPro.Settings;

/// <summary>Which figures are drawn. Stored by number.</summary>
public enum ConstellationVisibility { Selected, SelectedAndNearest, All }
