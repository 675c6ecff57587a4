using System.Globalization;

namespace Ostrel.Initializer;

/// <summary>Lends the numeric part, which knows nothing of the program, its log, its reports and the user's calendar.</summary>
public sealed class MathInitializer : IDisposable
{
    private static readonly (Action<string>, Action<string>, Action<string>, Action<Exception>, Func<DayOfWeek>) _alone =
        (MathHost.LogInfo, MathHost.LogError, MathHost.NoteForReport, MathHost.ReportHandled, MathHost.FirstDayOfWeek);

    public MathInitializer() => Lend((Log.Info, Log.Error, CrashReporterHelper.Log, CrashReporterHelper.LogException,
        () => Region.DateTimeFormat.FirstDayOfWeek));

    // A system without a region leaves that of the language that people read.
    private static CultureInfo Region =>
        SystemCulture.Culture is { Name.Length: 0 } && ServiceInitializer.Instance<ILanguages>()?.ActiveLanguage is { } language
            ? CultureInfo.CreateSpecificCulture(language.Replace('_', '-'))
            : SystemCulture.Culture;

    public void Dispose() => Lend(_alone);

    private static void Lend((Action<string>, Action<string>, Action<string>, Action<Exception>, Func<DayOfWeek>) host) =>
        (MathHost.LogInfo, MathHost.LogError, MathHost.NoteForReport, MathHost.ReportHandled, MathHost.FirstDayOfWeek) = host;
}
