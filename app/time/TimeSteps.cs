namespace Ostrel.NoctovaPro;

internal static class TimeSteps
{
    /// <summary>So many units on. Days, months and years are those of the calendar: they lead to the same hour and minute.</summary>
    public static AstroDate Add(this AstroDate date, TimePickMode unit, int count) => unit switch
    {
        TimePickMode.Year => date.AddYears(count),
        TimePickMode.Month => date.AddMonths(count),
        TimePickMode.Day => date.AddDays(count),
        TimePickMode.Hour => date.AddHours(count),
        TimePickMode.Minute => date.AddMinutes(count),
        _ => date.AddSeconds(count),
    };
}
