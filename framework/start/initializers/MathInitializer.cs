namespace Ostrel.Initializer;

/// <summary>Lends the numeric part, which knows nothing of the program, its log, its reports and the user's calendar.</summary>
public sealed class MathInitializer : IDisposable
{
    private static readonly (Action<string>, Action<string>, Action<string>, Action<Exception>, Func<DayOfWeek>) Alone =
        (MathHost.LogInfo, MathHost.LogError, MathHost.NoteForReport, MathHost.ReportHandled, MathHost.FirstDayOfWeek);

    public MathInitializer() => Lend((Log.Info, Log.Error, CrashReporterHelper.Log, CrashReporterHelper.LogException,
        () => SystemCulture.Culture.DateTimeFormat.FirstDayOfWeek));

    public void Dispose() => Lend(Alone);

    private static void Lend((Action<string>, Action<string>, Action<string>, Action<Exception>, Func<DayOfWeek>) host) =>
        (MathHost.LogInfo, MathHost.LogError, MathHost.NoteForReport, MathHost.ReportHandled, MathHost.FirstDayOfWeek) = host;
}
