using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>The program without its window: it waits for something to tell, and gives way to any other start.</summary>
/// <remarks>Only for the usual profile. The desktop starts it at login, and the program as its last act.</remarks>
public static partial class Background
{
    /// <summary>Starts the program this way.</summary>
    public const string Option = "--remind";

    private const int ReadAndWrite = 2;

    /// <summary>Something is to be told after the program's end.</summary>
    public static bool IsNeeded { get; set; }

    /// <summary>The place that this process already holds.</summary>
    internal static ProgramPlace? Place { get; private set; }

    /// <summary>Waits with the function, which is told when it has to end.</summary>
    /// <returns>Whether the whole program shall start now, in this process. That is what the function returned.</returns>
    public static bool Run(Func<CancellationToken, Task<bool>> wait)
    {
        LeaveTerminal();
        Log.UseFile();
        // Whoever tells it late finds it ended already, so it isn't disposed.
        var end = new CancellationTokenSource();
        if (ProgramPlace.Take(Folders.Persistent, _ => end.Cancel(), givesWay: true) is not { } place)
            return false;
        Platform.IsOnDesktop = Platform.IsAtHome = true;
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndOnSignal);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndOnSignal);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, EndOnSignal);
        var isWanted = false;
        try
        {
            isWanted = wait(end.Token).GetAwaiter().GetResult();
        }
        catch (Exception e)
        {
            Log.Error("Nobody waits for the reminders any more", e);
        }

        if (isWanted && !end.IsCancellationRequested)
        {
            place.Stay(Engine.Accept);
            Place = place;
            return true;
        }

        place.Dispose();
        return false;

        void EndOnSignal(PosixSignalContext context)
        {
            context.Cancel = true;
            end.Cancel();
        }
    }

    /// <summary>In a process of its own.</summary>
    internal static void Start()
    {
        try
        {
            // Who reads what this program writes needn't wait for the other one.
            Process.Start(new ProcessStartInfo(DesktopEntries.Program(), [Option])
            {
                WorkingDirectory = "/",
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })?.Dispose();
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
