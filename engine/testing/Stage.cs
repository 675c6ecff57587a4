using System.Numerics;

namespace Ostrel;

/// <summary>A whole program for a test: a window off the screen, clocks that stand still between the frames, a user and a profile of its own.</summary>
/// <remarks>
/// Only one at a time. What the user does goes through <see cref="Input.Source"/>, frame by frame. Disposing ends all objects, empties all
/// static state, and throws when a hook failed or a render target wasn't returned.
/// </remarks>
public sealed class Stage : IDisposable, IInputSource
{
    private const double FrameSeconds = 1 / 60.0;

    // Nobody looks at what lies between: it goes on as on a slow machine.
    private const double WaitingSeconds = 3 * FrameSeconds;

    // Of so many frames one is drawn all the same, but for the window's pixels: drawing may fail too.
    private const int FramesBetweenPictures = 30;

    // Half of what passes between two frames on a screen.
    private const int MillisecondsForOthers = 8;

    /// <summary>The most that a test waits for other threads and programs: they take milliseconds, but all cores may be busy with something else.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    // One window serves all tests: compiled shaders stay with it.
    private static NativeWindow? _window;
    private static Stage? _current;

    private readonly InputFrame _pending = new();
    private readonly List<string> _failures = [];
    private readonly SynchronizationContext? _context;
    private readonly string? _profileBefore;
    private readonly string _profile = Directory.CreateTempSubdirectory("tavoro-").FullName;
    private readonly ulong _chance;
    private readonly bool _draw;
    private readonly float _scale;
    private int _undrawn;

    /// <param name="draw">Without it there is no window and no graphics context, textures, meshes and materials are plain data, and nobody is watching.</param>
    public Stage(int width = 1280, int height = 800, float scale = 1, bool draw = true)
    {
        // A test whose constructor failed never disposes its stage, and has told so itself.
        _current?.Leave();
        if (draw && _window?.Enter() != true)
            _window = new NativeWindow("Tavoro", width, height, offScreen: true);
        _current = this;
        (_draw, _scale) = (draw, scale);
        (_context, _profileBefore, _chance) = (SynchronizationContext.Current, Folders.Profile, RandomSource.State);
        SynchronizationContext.SetSynchronizationContext(Engine.MainThread);
        Folders.UseProfile(_profile);
        WallClock.Utc = new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        RandomSource.Seed(1);
        Resources.OutliveReset = true;
        Engine.Failed += (path, e) => _failures.Add($"{path}: {e}");
        Input.Source = this;
        SkipsPictures = !draw;
        if (draw)
        {
            _window!.Resize(width, height);
            Engine.Open(_window);
        }

        Screen.Begin(width, height, scale);
    }

    /// <summary>What hooks and routines threw, with the path of their object.</summary>
    public IReadOnlyList<string> Failures => _failures;

    /// <summary>The failures so far, which then don't count any more: for tests that expect them.</summary>
    public IReadOnlyList<string> TakeFailures()
    {
        string[] taken = [.. _failures];
        _failures.Clear();
        return taken;
    }

    /// <summary>Draws few frames but those whose <see cref="Picture"/> is wanted: much faster.</summary>
    public bool SkipsPictures
    {
        get => !Engine.IsWatched;
        set => Engine.IsWatched = !value;
    }

    /// <summary>
    /// For tests that look at no picture. As <see cref="SkipsPictures"/>, and the panels' own pictures aren't worked out either:
    /// all is drawn as ever, up to the pixels. Whoever wants to see them sets the variable PICTURES.
    /// </summary>
    public bool IsBlind
    {
        get => Gpu.IsBlind;
        set => (SkipsPictures, Gpu.IsBlind) = (value, value && Environment.GetEnvironmentVariable("PICTURES") == null);
    }

    /// <summary>What the window shows.</summary>
    public Texture Picture()
    {
        if (!_draw)
            throw new InvalidOperationException("This stage doesn't draw.");
        if (IsBlind)
            throw new InvalidOperationException("This stage is blind.");

        // Twice, since some pictures show what the one before has prepared.
        for (var i = Gpu.SkipsWindow ? 0 : 2; i < 2; i++)
        {
            Gpu.SkipsWindow = false;
            Rendering.DrawFrame();
        }

        _undrawn = 0;
        return Gpu.ReadScreen();
    }

    /// <summary>Goes on by some frames, each of which lasts the given seconds on all clocks.</summary>
    public void Step(int frames = 1, double seconds = FrameSeconds)
    {
        for (var i = 0; i < frames; i++)
            Step(seconds);
    }

    private void Step(double seconds, bool isWaiting = false)
    {
        WallClock.Utc += TimeSpan.FromSeconds(seconds);
        _undrawn = SkipsPictures && (isWaiting || _undrawn < FramesBetweenPictures) ? _undrawn + 1 : 0;
        Engine.SkipsPicture = _undrawn > 0;
        Gpu.SkipsWindow = SkipsPictures;

        // Tests that share a stage run on changing threads, and what the program awaits must come back to it all the same.
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(Engine.MainThread);
        Engine.Step(seconds);
        SynchronizationContext.SetSynchronizationContext(context);
    }

    /// <summary>Goes on until the test holds; false when it doesn't within these seconds.</summary>
    /// <remarks>Work on other threads gets <see cref="Patience"/> in real time at least.</remarks>
    /// <param name="test">What is waited for.</param>
    /// <param name="seconds">For which it may take.</param>
    /// <param name="frame">Seconds by which the clock goes on with each look; 0 where what moves must not depend on how busy the machine is.</param>
    public bool StepUntil(Func<bool> test, double seconds = 10, double frame = WaitingSeconds)
    {
        var realEnd = Environment.TickCount64 + (long)(Math.Max(seconds, Patience.TotalSeconds) * 1000);
        var frames = 0;
        while (!test())
        {
            if (frames++ * WaitingSeconds > seconds && Environment.TickCount64 > realEnd)
                return false;

            // Frames pass much faster than on a screen: work on other threads gets its time too, and the processor.
            Thread.Sleep(OthersWork() ? MillisecondsForOthers : 1);
            Step(frame, isWaiting: true);
        }

        return true;
    }

    private static bool OthersWork()
    {
        ThreadPool.GetMaxThreads(out var all, out _);
        ThreadPool.GetAvailableThreads(out var free, out _);
        return all - free > (Thread.CurrentThread.IsThreadPoolThread ? 1 : 0);
    }

    /// <summary>A press, a frame, a release, a frame.</summary>
    public void Click(float x, float y)
    {
        _pending.Move(new(x, y));
        _pending.Press(0);
        Step();
        _pending.Release(0);
        Step();
    }

    /// <summary>Moves the mouse without a button; seen in the next frame.</summary>
    public void Point(float x, float y) => _pending.Move(new(x, y));

    /// <summary>Pulls with a button held, for the given time; in none, the whole way lies between two frames.</summary>
    /// <param name="button">0 left, 1 right.</param>
    public void Drag(Vector2 from, Vector2 to, double seconds, int button = 0)
    {
        _pending.Move(from);
        _pending.Press(button);
        Step();
        var frames = seconds > 0 ? Math.Max(1, (int)Math.Round(seconds / FrameSeconds)) : 0;
        if (frames == 0)
            _pending.Move(to);
        for (var i = 1; i <= frames; i++)
        {
            _pending.Move(Vector2.Lerp(from, to, (float)i / frames));
            Step(FrameSeconds);
        }

        _pending.Release(button);
        Step();
    }

    /// <summary>Turns the wheel within one frame.</summary>
    public void Wheel(float notches)
    {
        _pending.Scroll(notches);
        Step();
    }

    /// <summary>A finger comes down or moves; seen in the next frame, so that several can move together.</summary>
    public void Touch(int finger, Vector2 at) => _pending.Touch(finger, at);

    /// <summary>A finger leaves; seen in the next frame.</summary>
    public void Lift(int finger) => _pending.Lift(finger);

    /// <summary>A key goes down, a frame, goes up, a frame.</summary>
    public void Press(Key key)
    {
        _pending.Press(key);
        Step();
        _pending.Release(key);
        Step();
    }

    /// <summary>A key goes down and stays there; seen in the next frame.</summary>
    public void Hold(Key key) => _pending.Press(key);

    /// <summary>A held key is let go; seen in the next frame.</summary>
    public void Release(Key key) => _pending.Release(key);

    /// <summary>Text arrives as from a keyboard, within one frame. As there, only a text field with the focus gets it.</summary>
    public void Type(string text)
    {
        _pending.Type(text);
        Step();
    }

    /// <summary>What an input method is composing, within one frame; empty once it is done.</summary>
    public void Compose(string text)
    {
        _pending.Compose(new(text, text.Length, 0));
        Step();
    }

    /// <summary>The window has another size from the next frame on.</summary>
    /// <param name="scale">Of the interface; as at the beginning without one.</param>
    public void Resize(int width, int height, float? scale = null)
    {
        if (_draw)
            _window!.Resize(width, height);
        Screen.Tell(width, height, scale ?? _scale);
    }

    /// <summary>The window is hidden or shown from the next frame on.</summary>
    public void Pause(bool paused) => Engine.IsHidden = paused;

    public void Dispose()
    {
        Leave();
        if (_failures.Count > 0)
            throw new InvalidOperationException(string.Join(Environment.NewLine, _failures));
    }

    private void Leave()
    {
        if (_current != this)
            return;
        _current = null;
        Engine.Reset();
        AwaitOthers();
        // What they have read, opened and kept since.
        Engine.Reset();
        _failures.AddRange(RenderTarget.Forgotten().Select(target => $"Never returned: {target}"));
        RenderTarget.Reset();
        Engine.Close();
        if (_draw)
            _window!.Leave();
        RandomSource.State = _chance;
        WallClock.Release();
        Folders.UseProfile(_profileBefore);
        RemoveProfile();
        SynchronizationContext.SetSynchronizationContext(_context);
    }

    /// <summary>Workers that nobody waits for end in this test's profile, or they would settle things for the next one.</summary>
    private static void AwaitOthers()
    {
        for (var end = Environment.TickCount64 + Patience.TotalMilliseconds; OthersWork() && Environment.TickCount64 < end;)
            Thread.Sleep(1);
    }

    private void RemoveProfile()
    {
        for (var end = Environment.TickCount64 + Patience.TotalMilliseconds; Directory.Exists(_profile);)
            try
            {
                Directory.Delete(_profile, recursive: true);
            }
            catch (IOException) when (Environment.TickCount64 < end)
            {
                // Another thread was just finishing a file there.
                Thread.Sleep(MillisecondsForOthers);
            }
    }

    void IInputSource.Read(InputFrame frame)
    {
        frame.Entries.AddRange(_pending.Entries);
        _pending.Entries.Clear();
    }
}
