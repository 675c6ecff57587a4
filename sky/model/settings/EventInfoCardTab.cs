namespace Ostrel.NoctovaPro.Settings;

/// <summary>Tabs of an event's card. Stored by number.</summary>
public enum EventInfoCardTab { Banner, Figures }
