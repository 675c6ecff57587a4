using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>The program without its window: it waits for something to tell, and gives way to any other start.</summary>
/// <remarks>Only for the usual profile. The desktop starts it at login, and the program as its last act.</remarks>
public static partial class Background
{
    /// <summary>Starts the program this way.</summary>
    public const string Option = "--remind";

    /// <summary>The process that waits, as its keeper starts it.</summary>
    public const string KeptOption = "--wait";

    // 128 and more stand for a crash. Ten are enough.
    internal const string Keeper = """n=0; until "$0" "$@" || [ $? -lt 128 ] || [ $((n += 1)) -ge 10 ]; do sleep 10; done""";

    // It tells where the user lives, and every user of the computer sees the arguments of all programs.
    private const string ReasonVariable = "TAVORO_REMINDER";

    private const int ReadAndWrite = 2;

    /// <summary>Something is to be told after the program's end, or may be: who waits for it looks for himself.</summary>
    public static bool IsNeeded { get; set; }

    /// <summary>Why the waiting process has started this one; null for any other start, and when it was asked before.</summary>
    public static string? TakeReason()
    {
        var reason = Environment.GetEnvironmentVariable(ReasonVariable);
        // What this program starts needn't know.
        Environment.SetEnvironmentVariable(ReasonVariable, null);
        return string.IsNullOrEmpty(reason) ? null : reason;
    }

    /// <summary>Has a shell start the process that waits, and start it anew after a crash.</summary>
    /// <remarks>Whoever brings a new version may write over the very files from which the old one runs. The shell uses none of them.</remarks>
    public static void Keep()
    {
        LeaveTerminal();
        Log.UseFile();
        Launch(new("/bin/sh", ["-c", Keeper, DesktopEntries.Program(), KeptOption]));
    }

    /// <summary>Waits with the function, which is told when it has to end.</summary>
    /// <param name="wait">When it returns a text, the whole program starts and finds that with <see cref="TakeReason"/>.</param>
    public static void Run(Func<CancellationToken, Task<string?>> wait)
    {
        Log.UseFile();
        // Whoever tells it late finds it ended already, so it isn't disposed.
        var end = new CancellationTokenSource();
        if (ProgramPlace.Take(Folders.Persistent, _ => end.Cancel(), givesWay: true) is not { } place)
            return;
        Platform.IsOnDesktop = Platform.IsAtHome = true;
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndOnSignal);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndOnSignal);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, EndOnSignal);
        string? reason = null;
        try
        {
            reason = wait(end.Token).GetAwaiter().GetResult();
        }
        catch (Exception e)
        {
            Log.Error("Nobody waits for the reminders any more", e);
        }

        // Not in this process: a newer version may have taken the place of the program's files, and what isn't loaded yet wouldn't fit.
        place.Dispose();
        if (reason != null)
            Start(reason);

        void EndOnSignal(PosixSignalContext context)
        {
            context.Cancel = true;
            end.Cancel();
        }
    }

    /// <summary>In a process of its own.</summary>
    /// <param name="reason">Why it doesn't wait any more, but opens its window.</param>
    internal static void Start(string? reason = null)
    {
        var start = new ProcessStartInfo(DesktopEntries.Program(), reason == null ? [Option] : []);
        start.Environment[ReasonVariable] = reason;
        // Whoever reads what this program writes needn't wait for the other one.
        start.RedirectStandardInput = start.RedirectStandardOutput = start.RedirectStandardError = reason == null;
        if (Engine.FirstToken is { } token)
            start.Environment[Engine.TokenVariable] = token;
        Launch(start);
    }

    private static void Launch(ProcessStartInfo start)
    {
        start.WorkingDirectory = "/";
        try
        {
            Process.Start(start)?.Dispose();
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or IOException)
        {
            Log.Error("Until the next login nobody waits for the reminders", e);
        }
    }

    /// <summary>The terminal may close, and whoever started this process too.</summary>
    private static void LeaveTerminal()
    {
        if (!OperatingSystem.IsLinux())
            return;
        NewSession();
        var nowhere = OpenFile("/dev/null", ReadAndWrite);
        for (var stream = 0; stream <= 2; stream++)
            Duplicate(nowhere, stream);
        if (nowhere > 2)
            CloseFile(nowhere);
    }

    [LibraryImport("libc", EntryPoint = "setsid")]
    private static partial int NewSession();

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int OpenFile(string path, int flags);

    [LibraryImport("libc", EntryPoint = "dup2")]
    private static partial int Duplicate(int from, int to);

    [LibraryImport("libc", EntryPoint = "close")]
    private static partial int CloseFile(int file);
}
