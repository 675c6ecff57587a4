namespace Ostrel.NoctovaPro;

/// <summary>What one segment of the time machine's strip stands for.</summary>
public enum TimePickMode { Year = 0, Month = 1, Day = 2, Hour = 3, Minute = 4, Second = 5 }
