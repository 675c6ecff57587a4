namespace Ostrel;

/// <summary>Which drums are shown.</summary>
public enum DrumMode { DateAndTime, Date, Time }
