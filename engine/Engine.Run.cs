using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Ostrel;

// The loop of the real program: from the first window to the last saved preference.
public static partial class Engine
{
    private const int PausedFrameRate = 10;
    private const int FullFrameRate = 60;

    // Standard time stands still while the machine sleeps; a longer gap between two frames isn't needed to notice it.
    private const double SleepSeconds = 1;

    // Whoever closes the window waits for nothing; a session that ends doesn't wait much longer than this.
    private const double LongestFinish = 15;

    internal const string TokenVariable = "XDG_ACTIVATION_TOKEN";

    private static volatile bool _isQuitting;

    // The first counts: others may come while the program saves.
    private static string? _endedBy;
    private static Action _displayLost = static () => { };

    /// <summary>Frames a second: 60, on faster displays too. Behind the loading screen 10, so that builders may take long ones.</summary>
    public static int FrameRate { get; set; } = FullFrameRate;

    /// <summary>Lets the window come to the front when it opens. A program that was started by a click has it from its environment.</summary>
    internal static string? FirstToken { get; set; }

    /// <summary>Ends the program after this frame. Any thread.</summary>
    /// <param name="by">What the log says about it.</param>
    public static void Quit(string by = "the program itself")
    {
        Interlocked.CompareExchange(ref _endedBy, by, null);
        _isQuitting = true;
    }

    /// <summary>
    /// The window is closed, or the program is told to end. Asked before each further frame: as long as anybody says false there is one, out of sight.
    /// </summary>
    public static event Func<bool>? Finishing;

    /// <summary>What the user did last is done.</summary>
    internal static bool IsFinished => Finishing == null || Array.TrueForAll(Finishing.GetInvocationList(), static it => ((Func<bool>)it)());

    /// <summary>The window is gone, and the program still saves. Another start waits for that.</summary>
    internal static bool IsLeaving { get; private set; }

    /// <summary>The program ends: what other threads still work out is for nobody.</summary>
    public static bool IsOver { get; private set; }

    /// <summary>Opens the window, loads the first scene, and returns when the user or the program ends it.</summary>
    /// <returns>What the process ends with: 0, or 1 after an error, which the terminal has been told.</returns>
    public static int Run(EngineOptions options)
    {
        var begin = Stopwatch.GetTimestamp();
        NativeHeap.ReturnLargeBlocks();
        Folders.UseProfile(options.ProfileFolder);
        Log.UseFile();
        ProgramPlace? place = null;
        if (!options.StartsAlways)
        {
            try
            {
                place = ProgramPlace.TakeOrTell(Folders.Persistent, Accept, new(options.Link, Environment.GetEnvironmentVariable(TokenVariable)));
            }
            catch (TimeoutException)
            {
                Log.Tell($"{options.Title} runs already, but doesn't answer", LogLevel.Error);
                if (options.UnansweredScene is { } scene)
                    Run(options with { Scene = scene, Prepare = null }, begin);
                return 1;
            }

            if (place == null)
            {
                Console.WriteLine($"{options.Title} runs already.");
                return 0;
            }
        }

        int code;
        using (place)
        {
            Platform.IsOnDesktop = true;
            Platform.IsAtHome = options.ProfileFolder == null && place != null;
            Platform.Link = options.Link;
            _displayLost = () =>
            {
                Log.Tell("The program ends, because its display is gone", LogLevel.Error);
                Preferences.Save();
                place?.Dispose();
                LeaveToBackground(options);
            };
            code = Run(options, begin);
        }

        LeaveToBackground(options);
        return code;
    }

    private static void LeaveToBackground(EngineOptions options)
    {
        if (Background.IsNeeded && options.ProfileFolder == null)
            Background.Start();
    }

    /// <summary>What another start wanted is done here. Any thread.</summary>
    internal static void Accept(ProgramStart start) => MainThread.Post(_ =>
    {
        ComeForward(start.Token);
        Platform.Link = start.Link ?? Platform.Link;
    }, null);

    /// <param name="token">Given by the desktop for the click that asks for it: some let no window come to the front without.</param>
    internal static void ComeForward(string? token)
    {
        if (Window != null)
            Window.ComeForward(token);
        else
            FirstToken = token;
    }

    private static int Run(EngineOptions options, long begin)
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOnSignal);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOnSignal);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitOnSignal);
        TaskScheduler.UnobservedTaskException += (_, e) => Log.Error("A task failed and nobody looked", e.Exception);
        // On other threads: what ends this one is caught below.
        AppDomain.CurrentDomain.UnhandledException += (_, e) => TellEnd(options.Title, (Exception)e.ExceptionObject);

        using var hangWatch = new HangWatch(static () => _isQuitting || Window is { IsCloseWaiting: true });
        try
        {
            // The first scene wants both, and the driver takes its time.
            Task.Run(static () => (SceneBuilder.All, Resources.Functions));
            Task.Run(Typeface.TryOut);
            Task.Run(DesktopClock.Follow);
            Task.Run(static () => Matrix4.Identity.Inverse);
            using var window = new NativeWindow(options.Title, options.Width, options.Height, offScreen: false);
            // Beside the making of the window it would take longer, and so would the window: they wait for each other's memory.
            options.Prepare?.Invoke();
            SynchronizationContext.SetSynchronizationContext(MainThread);
            Open(window);
            window.PrepareForEnd(_displayLost);
            Meter.IsLogging = options.Meter;
            if (options.Scene != null)
                Scenes.Load(options.Scene);
            Loop(window, begin);
            Interlocked.CompareExchange(ref _endedBy, "the window, which was closed", null);
            hangWatch.Dispose();
            window.KeepSize();
            Finish(window);
            End();
        }
        catch (Exception e)
        {
            TellEnd(options.Title, e);
            Preferences.Save();
            return 1;
        }

        if (Environment.ExitCode != 0)
            TellEnd(options.Title, null);
        return Environment.ExitCode;
    }

    /// <param name="reason">Null when the log has it already.</param>
    private static void TellEnd(string title, Exception? reason)
    {
        if (reason != null)
            Log.Error("The program ends", reason);
        // What the machine lacks is said in words for the user.
        var sentence = reason is PlatformNotSupportedException ? reason.Message + "." : $"{title} ended because of an error.";
        // A log that goes with the program helps nobody.
        Log.Tell(Folders.IsPassing(Log.FilePath) ? $"{sentence} {reason}" : $"{sentence} The details are in {Log.FilePath}", LogLevel.Error);
    }

    private static void Loop(NativeWindow window, long begin)
    {
        var pace = new FramePace();
        // The process itself may be older: it can have built the program before.
        Clock.Real = Stopwatch.GetElapsedTime(begin).TotalSeconds;
        var isCompiling = false;
        while (!_isQuitting && !window.IsClosed)
        {
            // Beside the making of the window and of the first scene both take longer: they wait for each other's memory.
            if (!isCompiling && !Scenes.AreLoading)
            {
                isCompiling = true;
                EarlyCode.Compile();
            }

            var rate = IsPaused ? Math.Min(PausedFrameRate, FrameRate) : FrameRate;
            // Builders may fill the frame, and share it with what is shown meanwhile.
            Scenes.BuildTime = 0.7 / rate;
            // The first one has nothing to wait for. Nor has loading: what isn't filled by builders ends early.
            var seconds = Clock.Frame == 0 ? 1.0 / rate : pace.Wait(IsPaused ? rate : FullFrameRate, window.FollowsDisplay && !IsPaused);
            if (pace.SleptSeconds > SleepSeconds && !IsPaused)
            {
                Pause(true);
                Pause(false);
            }

            var wasSeen = !IsPaused;
            Step(seconds);
            CareForMemory(hasJustPaused: wasSeen && IsPaused);
        }
    }

    /// <summary>Out of sight: another program may hold a file that is to be written.</summary>
    private static void Finish(NativeWindow window)
    {
        IsLeaving = true;
        window.Vanish();
        var (pace, end) = (new FramePace(), Clock.Real + LongestFinish);
        while (!IsFinished && Clock.Real < end)
            Step(pace.Wait(FullFrameRate, followsDisplay: false));
    }

    private static void End()
    {
        IsOver = true;
        // What workers have read since the last frame still comes to who wanted it.
        PostedActions.Run();
        FrameHooks.Tell(Hooks.Quit);
        Preferences.Save();
        Reset();
        foreach (var line in Leaks.Report().Concat(RenderTarget.Forgotten()))
            Log.Warning($"Never disposed: {line}");
        RenderTarget.Reset();
        Close();
        Log.Info($"Ended by {_endedBy}");
    }

    private static void QuitOnSignal(PosixSignalContext context)
    {
        // The first one ends in order; should that hang, the next one ends at once.
        context.Cancel = !_isQuitting;
        Quit($"the signal {context.Signal}");
    }
}
