namespace Ostrel;

/// <summary>The program's one loop. <see cref="Step"/> is a whole frame, with or without a window.</summary>
public static partial class Engine
{
    /// <summary>What the window shows where no camera draws.</summary>
    internal static readonly Color Night = new(0.02f, 0.05f, 0.16f);

    // Seconds. A scene that shows nothing gets its window all the same.
    private const double LongestWait = 3;

    private static readonly List<Action> _resets = [];

    /// <summary>A hook or routine threw: path of its object, and what it threw.</summary>
    public static event Action<string, Exception>? Failed;

    public static Meter Meter { get; } = new();

    /// <summary>Minimised, hidden or asleep; never for a lost focus.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Post to it from any thread; "async" methods of the main thread come back here.</summary>
    public static SynchronizationContext MainThread { get; } = new MainThreadContext();

    /// <summary>The window can't be seen: the next frame pauses.</summary>
    internal static bool IsHidden { get; set; }

    /// <summary>The next frame does everything but draw.</summary>
    internal static bool SkipsPicture { get; set; }

    /// <summary>Somebody would notice a frame that comes late: not in tests that draw few of them.</summary>
    public static bool IsWatched { get; internal set; } = true;

    internal static NativeWindow? Window { get; private set; }

    /// <summary>Says how a class with static state is emptied between tests. The last one registered is the first to be called.</summary>
    public static void OnReset(Action clear)
    {
        // A class may first be used on any thread.
        lock (_resets)
            _resets.Add(clear);
    }

    /// <summary>One frame that lasts the given seconds.</summary>
    public static void Step(double seconds)
    {
        Meter.Begin();
        if (Window is { IsOffScreen: false } window)
        {
            window.ReadEvents();
            Screen.Tell(window.Width, window.Height, window.Scale);
            IsHidden = window.IsHidden;
        }

        Screen.Advance(seconds);
        Pause(IsHidden);
        Clock.Advance(seconds);
        Input.Advance();
        Screen.RaiseChanged();
        Meter.Mark(FramePart.Events);

        PostedActions.Run();
        Scenes.Advance();
        Platform.Update();
        Preferences.Update();
        Speaker.Update();
        Meter.Mark(FramePart.Posted);

        FrameHooks.Start();
        Meter.Mark(FramePart.Start);
        FrameHooks.Update();
        Meter.Mark(FramePart.Update);

        Routines.Advance(endOfFrame: false);
        Meter.Mark(FramePart.Routines);

        FrameHooks.Start();
        FrameHooks.LateUpdate();
        Meter.Mark(FramePart.LateUpdate);

        FrameHooks.Start();
        // What was drawn before, into pictures of their own, isn't seen in the window.
        var drawCalls = Graphics.DrawCalls;
        if (!IsPaused && !SkipsPicture)
            Rendering.DrawFrame();
        var isEmpty = Graphics.DrawCalls == drawCalls;
        Meter.Mark(FramePart.Cameras);

        Routines.Advance(endOfFrame: true);
        Meter.Mark(FramePart.End);

        // Off the screen the picture stays where it can be read.
        if (!IsPaused && Window is { IsOffScreen: false })
        {
            _isQuiet = _holdsMuch && QuietMoment.IsNow();
            LetOldPicturesGo();
            PaintedParts.End();
            Window.Show(isEmpty && Clock.Real < LongestWait);
        }

        Meter.Mark(FramePart.Show);
        Meter.End(Graphics.DrawCalls, seconds);
        Graphics.DrawCalls = 0;
    }

    internal static void Pause(bool isPaused)
    {
        if (IsPaused == isPaused)
            return;
        IsPaused = isPaused;
        FrameHooks.Tell(Hooks.Pause, isPaused);
    }

    internal static void Open(NativeWindow window)
    {
        Window = window;
        Graphics.Open(window.Gl);
        Screen.Begin(window.Width, window.Height, window.Scale);
    }

    internal static void Close()
    {
        Graphics.Close();
        Window = null;
    }

    internal static void Report(Component component, Exception e) => Report($"{component.SceneObject.Path} ({component.GetType().Name})", e);

    internal static void Report(string path, Exception e)
    {
        Log.Error(path, e);
        Failed?.Invoke(path, e);
    }

    /// <summary>Ends all objects and empties all static state.</summary>
    internal static void Reset()
    {
        Scenes.Clear();
        for (var i = _resets.Count - 1; i >= 0; i--)
            _resets[i]();
        Failed = null;
        Finishing = null;
        GivingBackMemory = null;
        IsPaused = IsHidden = SkipsPicture = Gpu.SkipsWindow = Gpu.IsBlind = false;
        IsWatched = true;
        FrameRate = FullFrameRate;
        Meter.IsLogging = false;
        // What was drawn after the last frame belongs to none.
        Graphics.DrawCalls = 0;
    }
}
