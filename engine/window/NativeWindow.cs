using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>The one native window and its OpenGL 3.3 context: on the screen, or off it for tests.</summary>
internal sealed unsafe class NativeWindow : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;

    public NativeWindow(string title, int width, int height, bool offScreen)
    {
        if (offScreen)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"No window system: {SDL_GetError()}");

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        _window = SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE);
        _context = _window == null ? null : SDL_GL_CreateContext(_window);
        if (_context == null)
            throw new InvalidOperationException($"OpenGL 3.3 is missing: {SDL_GetError()}");
        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        Graphics.Open(Gl);
    }

    public GL Gl { get; }

    /// <summary>Takes what the window system has to say; false once the user closes the window.</summary>
    public static bool ReadEvents()
    {
        SDL_Event e;
        var open = true;
        while (SDL_PollEvent(&e))
            open &= e.Type != SDL_EventType.SDL_EVENT_QUIT;
        return open;
    }

    public void Show() => SDL_GL_SwapWindow(_window);

    public void Dispose()
    {
        Graphics.Close();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }
}
