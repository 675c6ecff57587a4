namespace Ostrel.NoctovaPro.Settings;

/// <summary>How deep-sky objects are drawn. Stored by number.</summary>
public enum DSOModeType { ImageOnly, All, Icon }
