namespace Ostrel.NoctovaPro.Settings;

/// <summary>Tabs of an object's card. Stored by number.</summary>
public enum ObjectInfoCardTab { Banner, Figures, Events }
