/*
 * Draws a fixed cloud of points straight through OpenGL in an offscreen SDL window, as a
 * yardstick. The constructor makes the window and context, fills one buffer and sets all the state
 * once; Frame then only changes the time, draws and waits. The vertex shader does all the moving,
 * so no point data is sent after the start. The context must stay current on the calling thread,
 * since nothing makes it so again.
 */
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Ostrel.Benches;

/// <summary>
/// As many points as the scene "Points" has, moved and painted the same way,
/// with nothing between the loop and the driver: what the engine is measured by.
/// </summary>
internal sealed unsafe class BarePoints : IDisposable
{
    private const int Count = 120_000;

    /// <summary>
    /// A point comes nearer as time lowers its z, and fract puts it back to the far end. Its size
    /// is 0.9 / z pixels, held between 1 and 8: 1.8 at z 0.5, and 8 at z 0.1. The disc carries its
    /// centre in pixels, for a view of 1280 by 800, and 2 / size.
    /// </summary>
    private const string Vertex = """
        #version 330 core
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec4 color;
        uniform mat4 view;
        uniform float time;
        flat out vec4 glow;
        flat out vec3 disc;
        void main()
        {
            vec3 p = position;
            p.z = fract(p.z - time * 0.03);
            gl_Position = view * vec4(p, 1.0);
            float size = 0.9 / max(p.z, 0.05);
            gl_PointSize = clamp(size, 1.0, 8.0);
            disc = vec3((gl_Position.xy / gl_Position.w * 0.5 + 0.5) * vec2(1280.0, 800.0), 2.0 / gl_PointSize);
            glow = vec4(color.rgb * min(size, 1.0) * smoothstep(1.0, 0.7, p.z), 0.0);
        }
        """;

    /// <summary>
    /// The factor 2 / size makes the distance 1 at the rim: 2 pixels from the centre of a point of
    /// 8 it is 0.5, and the light 0.75.
    /// </summary>
    private const string Fragment = """
        #version 330 core
        flat in vec4 glow;
        flat in vec3 disc;
        out vec4 result;
        void main()
        {
            vec2 fromCenter = (gl_FragCoord.xy - disc.xy) * disc.z;
            result = glow * max(1.0 - dot(fromCenter, fromCenter), 0.0);
        }
        """;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly GL _gl;
    private readonly int _time;
    private int _frame;

    public BarePoints(int width, int height)
    {
        // The hint must precede SDL_Init, and the attributes the window, or they have no effect on
        // them.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        _window = SDL_CreateWindow("bare", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        _context = SDL_GL_CreateContext(_window);
        _gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));

        // A fixed seed gives the same cloud in each run, so that times can be compared.
        var chance = new Random(1);
        var data = new float[Count * 7];
        for (var i = 0; i < data.Length; i++)
        {
            // Seven floats a point: x and y from -1.5 to 1.5, then z and four of colour from 0 to
            // 1.
            data[i] = i % 7 < 2 ? (chance.NextSingle() - 0.5f) * 3 : chance.NextSingle();
        }

        _gl.BindVertexArray(_gl.GenVertexArray());
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _gl.GenBuffer());
        _gl.BufferData<float>(BufferTargetARB.ArrayBuffer, data, BufferUsageARB.StaticDraw);
        // 28 bytes are the seven floats, and the colour starts after three of them, at 12.
        _gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, 28, (void*)0);
        _gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Float, false, 28, (void*)12);
        _gl.EnableVertexAttribArray(0);
        _gl.EnableVertexAttribArray(1);

        var program = _gl.CreateProgram();
        foreach (var (type, source) in new[] { (ShaderType.VertexShader, Vertex), (ShaderType.FragmentShader, Fragment) })
        {
            var shader = _gl.CreateShader(type);
            _gl.ShaderSource(shader, source);
            _gl.CompileShader(shader);
            _gl.AttachShader(program, shader);
        }

        _gl.LinkProgram(program);
        _gl.UseProgram(program);
        // Without this the size from the vertex shader is ignored.
        _gl.Enable(EnableCap.ProgramPointSize);
        _gl.Enable(EnableCap.Blend);
        // The shaders give alpha 0, so this simply adds light, and the order of the points doesn't
        // matter.
        _gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        // The view puts the near plane at z 0.1; nearer points would be clipped without this.
        _gl.Enable(EnableCap.DepthClamp);
        _gl.ClearColor(0.01f, 0.015f, 0.04f, 1);
        _time = _gl.GetUniformLocation(program, "time");

        // 60 degrees upright, looking along +z.
        var y = MathF.Sqrt(3);
        // Column by column: w becomes z, and the depth z - 0.2.
        float[] view = [y * height / width, 0, 0, 0, 0, y, 0, 0, 0, 0, 1, 1, 0, 0, -0.2f, 0];
        _gl.UniformMatrix4(_gl.GetUniformLocation(program, "view"), 1, false, view);
    }

    public void Frame()
    {
        _gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        // Time goes by frames, not by the clock, so a slow run paints the same pictures.
        _gl.Uniform1(_time, _frame++ / 60f);
        _gl.DrawArrays(PrimitiveType.Points, 0, Count);
        // Waits until the driver has painted; otherwise a caller would time only the giving of
        // orders.
        _gl.Finish();
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
    }
}
