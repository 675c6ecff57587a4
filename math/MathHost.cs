namespace Ostrel;

/// <summary>What this project asks of the program that uses it; the framework fills it when it starts.</summary>
public static class MathHost
{
    public static Action<string> LogInfo { get; set; } = _ => { };

    public static Action<string> LogError { get; set; } = _ => { };

    /// <summary>A line for the next crash report.</summary>
    public static Action<string> NoteForReport { get; set; } = _ => { };

    /// <summary>A failure that was survived, for the crash reports.</summary>
    public static Action<Exception> ReportHandled { get; set; } = _ => { };

    /// <summary>As the user's region has it.</summary>
    public static Func<DayOfWeek> FirstDayOfWeek { get; set; } = () => DayOfWeek.Monday;
}
