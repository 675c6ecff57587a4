using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>The one native window and its OpenGL 3.3 context: on the screen, or off it for tests.</summary>
/// <remarks>Sizes and places are device pixels from the lower left everywhere outside of this class.</remarks>
internal sealed unsafe partial class NativeWindow : IDisposable
{
    private const SDL_WindowFlags Flags =
        SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
        | SDL_WindowFlags.SDL_WINDOW_HIDDEN;

    // How the window was left, in points.
    private const string WidthKey = "WindowWidth";
    private const string HeightKey = "WindowHeight";
    private const string IsMaximizedKey = "WindowIsMaximized";

    private SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private bool _isOpen;
    private bool _isGone;

    // Also while it is minimised.
    private bool _isMaximized;

    /// <exception cref="PlatformNotSupportedException">The machine has no window system, or not this version of OpenGL.</exception>
    public NativeWindow(string title, int width, int height, bool offScreen)
    {
        IsOffScreen = offScreen;
        if (offScreen)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        else if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR")))
            // Without this folder there is no Wayland, and looking for it would leave an error in the terminal.
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11"u8);
        else if (OperatingSystem.IsLinux() && WaylandFrames.AreMissing())
        {
            if (string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
                Log.Tell("This desktop draws no frames round windows. The system's package libdecor-0-0, or libdecor, gives the program one.");
            else
                SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8);
        }

        // Ctrl+C is ours, and a touch is told apart from the mouse.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // This is no game: the display may go dark, the desktop keeps its shadows and transparency,
        // and the click with which somebody comes back from another window already does what it points at.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // Text fields show what an input method composes.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // By the last one the desktop finds the program's sign.
        SDL_SetAppMetadata(title, null, DesktopEntries.Name);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformNotSupportedException($"{title} needs a display, and there is none: {SDL_GetError()}");
        X11Clicks.CountOnce();

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        var flags = Flags;
        if (!offScreen)
        {
            (width, height) = Fitting(Preferences.Float(WidthKey) ?? width, Preferences.Float(HeightKey) ?? height);
            _isMaximized = Preferences.Int(IsMaximizedKey) == 1;
            if (_isMaximized)
                flags |= SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        }

        // Without any driver for OpenGL the display refuses, which is told below.
        X11Errors.Outlive();
        _window = SDL_CreateWindow(title, width, height, flags);
        _context = _window == null ? null : SDL_GL_CreateContext(_window);
        X11Errors.EndAgain();
        if (_context == null)
        {
            var reason = SDL_GetError();
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw new PlatformNotSupportedException($"{title} needs OpenGL 3.3, and this machine doesn't have it: {reason}");
        }

        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        ReadSize();
        JoinBeat();
    }

    public GL Gl { get; }

    public bool IsOffScreen { get; }

    /// <summary>In pixels, as the next picture will be.</summary>
    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>How much larger than usual things are drawn on this display.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Degrees by which the picture is turned against the display.</summary>
    public int Turn { get; private set; }

    /// <summary>Of the whole display on which the window stands, in pixels.</summary>
    public (int Width, int Height) DisplaySize
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
            return mode == null ? (Width, Height) : ((int)MathF.Round(mode->w * mode->pixel_density), (int)MathF.Round(mode->h * mode->pixel_density));
        }
    }

    /// <summary>Showing a picture waits for the display, which shows 60 in a second.</summary>
    public bool FollowsDisplay { get; private set; }

    /// <summary>Of the main display: how much larger everything is there.</summary>
    private static float DisplayScale => SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()) is > 0 and var scale ? scale : 1;

    /// <summary>The user has clicked the window's X, and <see cref="ReadEvents"/> hasn't seen it yet. For another thread, while the main one hangs.</summary>
    public bool IsCloseWaiting => X11Close.IsWaiting(_window);

    /// <inheritdoc cref="X11End.Prepare"/>
    public void PrepareForEnd(Action last) => X11End.Prepare(_window, last);

    /// <summary>Pixels for each of the window system's own units.</summary>
    private float Density => SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1;

    /// <summary>Brings the picture to the screen. The window opens with the first one that shows something.</summary>
    public void Show(bool isEmpty)
    {
        if (_isGone)
            return;
        if (!_isOpen)
        {
            if (isEmpty)
                return;
            _isOpen = true;
            if (Engine.FirstToken is { } token)
                SetToken(token);
            SDL_ShowWindow(_window);
        }

        SDL_GL_SwapWindow(_window);
    }

    /// <summary>Also from its minimised state.</summary>
    /// <param name="token">Of the click that asks for it.</param>
    public void ComeForward(string? token)
    {
        if (IsOffScreen || !_isOpen || _isGone)
        {
            Engine.FirstToken = token;
            return;
        }

        if (token != null && SDL_GetCurrentVideoDriver() == "wayland")
        {
            // There a token is only good for a window that opens.
            SetToken(token);
            SDL_HideWindow(_window);
            SDL_ShowWindow(_window);
            return;
        }

        if (SDL_GetWindowFlags(_window).HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
            SDL_RestoreWindow(_window);
        SDL_RaiseWindow(_window);
    }

    /// <inheritdoc cref="Platform.AskForAttention"/>
    public void AskForAttention()
    {
        if (_isOpen && !_isGone && !SDL_GetWindowFlags(_window).HasFlag(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS))
            SDL_FlashWindow(_window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    /// <summary>The next start opens the window as it is now.</summary>
    public void KeepSize()
    {
        Preferences.Set(IsMaximizedKey, _isMaximized ? 1 : 0);
        int width, height;
        if (_isMaximized || !SDL_GetWindowSize(_window, &width, &height))
            return;
        var scale = DisplayScale;
        Preferences.Set(WidthKey, width / scale);
        Preferences.Set(HeightKey, height / scale);
    }

    /// <summary>For good, as the user sees it. Frames go on as if it could be seen.</summary>
    public void Vanish()
    {
        if (!_isGone)
            SDL_HideWindow(_window);
        _isGone = true;
    }

    private static void SetToken(string token)
    {
        // The window library looks into one of the two.
        SDL_setenv_unsafe(Engine.TokenVariable, token, 1);
        SDL_SetEnvironmentVariable(SDL_GetEnvironment(), Engine.TokenVariable, token, true);
    }

    /// <summary>
    /// The calling thread draws from now on; false while another one does. Tests run on changing threads, and each has to <see cref="Leave"/>.
    /// </summary>
    public bool Enter() => SDL_GL_MakeCurrent(_window, _context);

    public void Leave() => SDL_GL_MakeCurrent(null, null);

    /// <summary>For a window off the screen, whose picture never changes its size: the context moves on to another one.</summary>
    public void Resize(int width, int height)
    {
        if ((width, height) == (Width, Height))
            return;
        var old = _window;
        _window = SDL_CreateWindow((byte*)null, width, height, Flags);
        if (_window == null || !SDL_GL_MakeCurrent(_window, _context))
            throw new InvalidOperationException($"No picture of {width} x {height}: {SDL_GetError()}");
        SDL_DestroyWindow(old);
        ReadSize();
    }

    public void KeepAwake(bool isKept)
    {
        if (isKept)
            SDL_DisableScreenSaver();
        else
            SDL_EnableScreenSaver();
    }

    /// <param name="isMove">Text is already being typed, only the caret has moved.</param>
    public void StartText(Rect caret, bool isMove)
    {
        var density = Density;
        var area = new SDL_Rect
        {
            x = (int)(caret.X / density),
            y = (int)((Height - caret.Y - caret.Height) / density),
            w = (int)(caret.Width / density),
            h = (int)(caret.Height / density),
        };
        SDL_SetTextInputArea(_window, &area, 0);
        if (!isMove)
            SDL_StartTextInput(_window);
    }

    public void StopText() => SDL_StopTextInput(_window);

    public void Dispose()
    {
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>The size in the window system's units, larger where everything is, but not larger than the display.</summary>
    private static (int Width, int Height) Fitting(float width, float height)
    {
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room))
            (room.w, room.h) = (int.MaxValue, int.MaxValue);
        var scale = DisplayScale;
        return ((int)Math.Min(Math.Round(width * scale), room.w), (int)Math.Min(Math.Round(height * scale), room.h));
    }

    private void ReadSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        (Width, Height) = (width, height);
        Scale = SDL_GetWindowDisplayScale(_window) is > 0 and var scale ? scale : 1;
        var display = SDL_GetDisplayForWindow(_window);
        Turn = ((Angle(SDL_GetCurrentDisplayOrientation(display)) - Angle(SDL_GetNaturalDisplayOrientation(display)) + 540) % 360) - 180;
        Turn = Turn == -180 ? 180 : Turn;
    }

    private static int Angle(SDL_DisplayOrientation orientation) => orientation switch
    {
        SDL_DisplayOrientation.SDL_ORIENTATION_LANDSCAPE => 90,
        SDL_DisplayOrientation.SDL_ORIENTATION_LANDSCAPE_FLIPPED => -90,
        SDL_DisplayOrientation.SDL_ORIENTATION_PORTRAIT_FLIPPED => 180,
        _ => 0,
    };

    /// <summary>A display of 144 pictures a second would turn 60 into 72 or 48, so only one of 60 sets the beat.</summary>
    private void JoinBeat()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
        var is60 = !IsOffScreen && mode != null && Math.Abs(mode->refresh_rate - 60) < 0.2f;
        FollowsDisplay = SDL_GL_SetSwapInterval(is60 ? 1 : 0) && is60;
    }
}
