namespace Ostrel.NoctovaPro;

public static partial class TimePhraseFactory
{
    /// <summary>How the time of an event is told.</summary>
    public enum EventMessageCase { DayOnlySeveralDays, DayOnlyOneDay, Culmination, Default }
}
