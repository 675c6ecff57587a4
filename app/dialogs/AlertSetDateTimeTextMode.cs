namespace Ostrel.NoctovaPro;

/// <summary>What the texts of the dialog speak of.</summary>
public enum AlertSetDateTimeTextMode { Date, DateTime }
