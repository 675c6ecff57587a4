using System.Numerics;
using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>Drawing at once. A null target is the window.</summary>
public static class Gpu
{
    private static readonly List<Place> _stack = [];
    private static readonly Eye _flat = new();
    private static Material? _copying;

    public static int MaxTextureSize => Graphics.MaxTextureSize;

    /// <summary>Whether there is anything to draw on: not in a program without a window.</summary>
    public static bool IsOpen => Graphics.IsOpen;

    /// <summary>Who made the driver, what it draws with, its version and that of its shaders' language; empty without a window.</summary>
    public static (string Vendor, string Device, string Version, string Shaders) Driver => !Graphics.IsOpen ? ("", "", "", "")
        : (Graphics.Gl.GetStringS(StringName.Vendor), Graphics.Gl.GetStringS(StringName.Renderer), Graphics.Gl.GetStringS(StringName.Version),
            Graphics.Gl.GetStringS(StringName.ShadingLanguageVersion));

    /// <summary>Whether the driver also computes without drawing.</summary>
    public static bool HasComputeShaders => Graphics.HasComputeShaders;

    /// <summary>How many places are remembered; who runs foreign code in between comes back to it with <see cref="PopTo"/>.</summary>
    internal static int Depth => _stack.Count;

    /// <summary>What is drawn on now, in pixels of the target.</summary>
    internal static Rect Area => _stack.Count > 0 ? _stack[^1].Area : new(0, 0, Screen.Width, Screen.Height);

    /// <summary>What is drawn into the window leaves no pixels: those are most of the work where the processor draws, and tests look at few pictures.</summary>
    internal static bool SkipsWindow { get; set; }

    /// <summary>Nothing leaves pixels, wherever it is drawn, and what is read back is empty: for tests that look at no picture.</summary>
    internal static bool IsBlind { get; set; }

    private static RenderTarget? Target => _stack.Count > 0 ? _stack[^1].Target : null;

    /// <summary>From now on all is drawn into this target, until <see cref="Pop"/>.</summary>
    public static void Push(RenderTarget? target) => Push(target, Whole(target));

    /// <summary>Back to the target before.</summary>
    public static void Pop()
    {
        _stack.RemoveAt(_stack.Count - 1);
        Bind();
    }

    /// <summary>Empties what is drawn on. A null colour leaves the colours.</summary>
    public static void Clear(Color? color, bool depth = true) => Graphics.Clear(color, depth);

    /// <summary>Whether textures of that format can be drawn; without a window all can be.</summary>
    public static bool Supports(PixelFormat format) => format switch
    {
        PixelFormat.Bc1 or PixelFormat.Bc3 => Graphics.HasBc1To3,
        PixelFormat.Bc7 => Graphics.HasBc7,
        _ => true,
    };

    /// <summary>What the window shows, as far as this frame is drawn.</summary>
    public static unsafe Texture ReadScreen()
    {
        var texture = new Texture(Screen.Width, Screen.Height, PixelFormat.Rgba8) { Name = "screen" };
        var pixels = texture.Pixels();
        Push(null);
        fixed (byte* p = pixels)
        {
            Graphics.Gl.ReadPixels(0, 0, (uint)texture.Width, (uint)texture.Height, Silk.NET.OpenGL.PixelFormat.Rgba, PixelType.UnsignedByte, p);
        }

        Pop();

        // Nothing shows through a window, whatever its alpha holds.
        for (var i = 3; i < pixels.Length; i += 4)
        {
            pixels[i] = 255;
        }

        return texture;
    }

    /// <summary>Draws <paramref name="source"/> over the whole target; it becomes the material's _MainTex.</summary>
    public static void Copy(Texture source, RenderTarget? target, Material? through = null, int pass = 0)
    {
        if (source == target)
            throw new ArgumentException("A target can't be drawn into itself.", nameof(target));
        Push(target);
        CopyHere(source, through, pass);
        Pop();
    }

    /// <summary>Copies the colours that stand in a part of a target by now, in its pixels from the lower left.</summary>
    public static void Fetch(RenderTarget? from, Rect part, RenderTarget into)
    {
        Push(from, part);
        Fetch(into);
        Pop();
    }

    /// <summary>Fills a rectangle of the present target, which the material's texture covers once.</summary>
    public static void Quad(Rect pixels, Material material, int pass = 0) => Quad(pixels, Quads.Unit, material, pass);

    /// <param name="unit">From 0 to 1, with places in the pictures of its own.</param>
    public static void Quad(Rect pixels, Mesh unit, Material material, int pass = 0)
    {
        var area = Area;
        _flat.SetFlat(new(area.Width, area.Height), area.Width, area.Height);
        Painter.Draw(unit, 0, new(material, pass), _flat,
            Matrix4.Place(new(pixels.X, pixels.Y, 0), Quaternion.Identity, new(pixels.Width, pixels.Height, 1)));
    }

    /// <summary>Draws a mesh now, as points with the keyword POINTS. Without an eye the target reaches from 0 to 1.</summary>
    public static void Draw(Mesh mesh, Matrix4 place, Material material, int pass = 0, Camera? eye = null)
    {
        var area = Area;
        if (eye == null)
            _flat.SetFlat(Vector2.One, area.Width, area.Height);
        else
            _flat.Set(eye.Projection, eye.View, eye.WorldPosition, area.Width, area.Height);
        var look = new Look(material, pass);
        if ((look.Keywords & look.File?.Points) > 0)
        {
            Painter.Draw(mesh, 0, look with { AsPoints = true }, _flat, place);
            return;
        }

        for (var group = 0; group < mesh.GroupCount; group++)
        {
            Painter.Draw(mesh, group, look, _flat, place);
        }
    }

    /// <summary>Draws the source over all of the present target's area.</summary>
    /// <param name="over">From 0 to 1, in place of a single rectangle.</param>
    internal static void CopyHere(Texture source, Material? through = null, int pass = 0, Mesh? over = null)
    {
        _flat.SetFlat(Vector2.One, Area.Width, Area.Height);
        Painter.Draw(over ?? Quads.Unit, 0, new(through ?? (_copying ??= Material.ForEngine("copy")), pass) { MainTexture = source }, _flat, Matrix4.Identity);
    }

    internal static void Push(RenderTarget? target, Rect area)
    {
        _stack.Add(new(target, area));
        Bind();
    }

    internal static void PopTo(int depth)
    {
        if (_stack.Count <= depth)
            return;
        _stack.RemoveRange(depth, _stack.Count - depth);
        Bind();
    }

    internal static Rect Whole(RenderTarget? target) => target == null ? new(0, 0, Screen.Width, Screen.Height) : new(0, 0, target.Width, target.Height);

    /// <summary>Copies the colours of the present target's area, as they are.</summary>
    internal static void Fetch(RenderTarget into)
    {
        var gl = Graphics.Gl;
        var area = Area;
        var (x, y) = ((int)area.X, (int)area.Y);
        Graphics.UseFrameBuffer(into.FrameBuffer());
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Target?.FrameBuffer() ?? 0);
        Graphics.Viewport(new(0, 0, into.Width, into.Height), isWhole: true);
        gl.BlitFramebuffer(x, y, x + into.Width, y + into.Height, 0, 0, into.Width, into.Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        Bind();
    }

    private static void Bind()
    {
        var target = Target;
        var name = target?.FrameBuffer() ?? 0;
        Graphics.UseFrameBuffer(name);
        Graphics.Viewport(Area, Area == Whole(target), hasPixels: !IsBlind && (target != null || !SkipsWindow));
    }

    private readonly record struct Place(RenderTarget? Target, Rect Area);
}
