using System.Diagnostics.CodeAnalysis;
using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>The one graphics context, and what it is set to: nothing is told to the driver twice.</summary>
internal static unsafe class Graphics
{
    public const int MaxTextures = 16;

    // Telling the driver to begin costs a little each time.
    private const int VerticesToBegin = 24_000;

    private static readonly uint[] _textures = new uint[MaxTextures];
    private static GL? _gl;
    private static GL? _last;
    private static uint _program;
    private static uint _vertices;
    private static uint _frameBuffer;
    private static int _unit;
    private static Switches _switches;
    private static (float Near, float Far) _depths;
    private static int _untoldVertices;
    private static bool _isPainting;

    /// <summary>Number of the present context. Names that an earlier one gave mean nothing in it.</summary>
    public static int Context { get; private set; }

    [MemberNotNullWhen(true, nameof(_gl))]
    public static bool IsOpen => _gl != null;

    public static GL Gl => _gl ?? throw new InvalidOperationException("Nothing can be drawn without a window.");

    public static int MaxTextureSize { get; private set; } = 16384;

    public static bool HasBc1To3 { get; private set; } = true;

    public static bool HasBc7 { get; private set; } = true;

    public static bool HasComputeShaders { get; private set; }

    /// <summary>Draw calls since the meter last asked.</summary>
    public static int DrawCalls { get; set; }

    /// <summary>How many pictures, and parts of them, the driver was given to paint since the last frame was done.</summary>
    public static int Paintings { get; set; }

    [Flags]
    private enum Switches
    {
        None = 0,
        Blend = 1,
        DepthTest = 2,
        DepthWrite = 4,
        Cull = 8,
        CullFront = 16,
        Clamp = 32,
        Scissor = 64,
        Discard = 128,
    }

    /// <summary>Begins or goes on with a context: what is in it stays there while it is closed.</summary>
    public static void Open(GL gl)
    {
        _gl = gl;
        if (gl == _last)
            return;
        _last = gl;
        Context++;
        _program = _vertices = 0;
        _unit = 0;
        _frameBuffer = 0;
        Array.Clear(_textures);
        PaintedParts.Open(gl.GetStringS(StringName.Renderer));
        MaxTextureSize = gl.GetInteger(GetPName.MaxTextureSize);

        var extensions = new HashSet<string>();
        for (var i = 0u; i < gl.GetInteger(GetPName.NumExtensions); i++)
        {
            extensions.Add(gl.GetStringS(StringName.Extensions, i));
        }

        HasBc1To3 = extensions.Contains("GL_EXT_texture_compression_s3tc");
        HasComputeShaders = extensions.Contains("GL_ARB_compute_shader");
        HasBc7 = extensions.Contains("GL_ARB_texture_compression_bptc") || extensions.Contains("GL_EXT_texture_compression_bptc");

        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        gl.Enable(EnableCap.ProgramPointSize);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(false);
        _switches = Switches.None;
        _depths = (0, 1);

        // What a mesh doesn't have reads as zero, and white for colours.
        gl.VertexAttrib4(VertexData.Color, 1f, 1f, 1f, 1f);
    }

    public static void Close() => _gl = null;

    /// <summary>After each draw call.</summary>
    public static void Drew(int vertices)
    {
        DrawCalls++;
        Paint();
        _untoldVertices += vertices;
        if (_untoldVertices >= VerticesToBegin)
            Begin();
    }

    /// <summary>A driver that paints on the processor does so beside our own work, but only once it is told to begin.</summary>
    public static void Begin()
    {
        _untoldVertices = 0;
        _isPainting = false;
        Gl.Flush();
        PaintedParts.End();
    }

    /// <summary>What is drawn into from now on; 0 is the window.</summary>
    public static void UseFrameBuffer(uint name)
    {
        if (_frameBuffer != name)
        {
            _isPainting = false;
            PaintedParts.End();
        }

        _frameBuffer = name;
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, name);
    }

    public static void Use(uint program)
    {
        if (_program == program)
            return;
        _program = program;
        Gl.UseProgram(program);
    }

    public static void UseVertices(uint vertexArray)
    {
        if (_vertices == vertexArray)
            return;
        _vertices = vertexArray;
        Gl.BindVertexArray(vertexArray);
    }

    public static void UseTexture(int unit, uint texture)
    {
        if (_textures[unit] == texture)
            return;
        Activate(unit);
        _textures[unit] = texture;
        Gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    /// <summary>The unit whose texture the next commands change.</summary>
    public static void Activate(int unit)
    {
        if (_unit == unit)
            return;
        _unit = unit;
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
    }

    /// <summary>After the driver has freed it, the same name may come back for something new.</summary>
    public static void Forget(uint texture = 0, uint vertexArray = 0, uint program = 0)
    {
        for (var i = 0; texture != 0 && i < MaxTextures; i++)
        {
            if (_textures[i] == texture)
                _textures[i] = 0;
        }

        if (vertexArray != 0 && _vertices == vertexArray)
            _vertices = 0;
        if (program != 0 && _program == program)
            _program = 0;
    }

    /// <param name="isClamped">Near and far cut nothing: what lies beyond gets their depth.</param>
    public static void SetUp(bool blend, DepthUse depth, Cull cull, bool isClamped)
    {
        var wanted = _switches & (Switches.Scissor | Switches.Discard);
        if (blend)
            wanted |= Switches.Blend;
        if (depth != DepthUse.None)
            wanted |= Switches.DepthTest;
        if (depth == DepthUse.Write)
            wanted |= Switches.DepthWrite;
        if (cull != Cull.Off)
            wanted |= Switches.Cull;
        if (cull == Cull.Front)
            wanted |= Switches.CullFront;
        if (isClamped)
            wanted |= Switches.Clamp;
        Apply(wanted);
    }

    public static void Viewport(in Rect area, bool isWhole, bool hasPixels = true)
    {
        Gl.Viewport((int)area.X, (int)area.Y, (uint)area.Width, (uint)area.Height);
        Apply((_switches & ~(Switches.Scissor | Switches.Discard)) | (isWhole ? Switches.None : Switches.Scissor)
            | (hasPixels ? Switches.None : Switches.Discard));
        if (!isWhole)
            Gl.Scissor((int)area.X, (int)area.Y, (uint)area.Width, (uint)area.Height);
    }

    /// <summary>The share of the depth buffer that is written from now on.</summary>
    public static void UseDepths(float near, float far)
    {
        if (_depths == (near, far))
            return;
        _depths = (near, far);
        Gl.DepthRange(near, far);
    }

    public static void Clear(Color? color, bool depth)
    {
        var what = ClearBufferMask.None;
        if (color is { } c)
        {
            // Targets hold colours that are multiplied by their alpha.
            Gl.ClearColor(c.R * c.A, c.G * c.A, c.B * c.A, c.A);
            what |= ClearBufferMask.ColorBufferBit;
        }

        if (depth)
        {
            Apply(_switches | Switches.DepthWrite);
            what |= ClearBufferMask.DepthBufferBit;
        }

        if (what != ClearBufferMask.None)
        {
            Gl.Clear(what);
            Paint();
        }
    }

    private static void Paint()
    {
        if (!_isPainting)
            Paintings++;
        _isPainting = true;
    }

    private static void Apply(Switches wanted)
    {
        var changed = wanted ^ _switches;
        if (changed == Switches.None)
            return;
        _switches = wanted;
        Switch(EnableCap.Blend, Switches.Blend);
        Switch(EnableCap.DepthTest, Switches.DepthTest);
        Switch(EnableCap.CullFace, Switches.Cull);
        Switch(EnableCap.DepthClamp, Switches.Clamp);
        Switch(EnableCap.ScissorTest, Switches.Scissor);
        Switch(EnableCap.RasterizerDiscard, Switches.Discard);
        if ((changed & Switches.DepthWrite) != 0)
            Gl.DepthMask((wanted & Switches.DepthWrite) != 0);
        if ((changed & Switches.CullFront) != 0)
            Gl.CullFace((wanted & Switches.CullFront) != 0 ? TriangleFace.Front : TriangleFace.Back);

        void Switch(EnableCap capability, Switches flag)
        {
            if ((changed & flag) == 0)
                return;
            if ((wanted & flag) != 0)
                Gl.Enable(capability);
            else
                Gl.Disable(capability);
        }
    }
}
