using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>A picture that cameras draw into, taken from a pool. It holds old contents until cleared.</summary>
public sealed class RenderTarget : Texture
{
    // In frames, for a window that is being resized.
    private const int Patience = 60;

    // While it isn't, some of its shape wait for the next panel: new memory takes longer than drawing. Bytes for each pixel of the window.
    private const long MostKept = 14;

    private static readonly List<RenderTarget> _free = [];
    private static readonly List<RenderTarget> _taken = [];

    // One without depths and one with them: the same target serves both in every frame.
    private uint _flat, _deep;
    private DepthBuffer? _depths;
    private bool _hasDepths;
    private int _context;
    private int _returned;
    private (int, int) _screen;

    private RenderTarget(int width, int height, PixelFormat format) : base(width, height, format, false, null) { }

    /// <summary>How many are taken and not yet returned.</summary>
    public static int InUse => _taken.Count;

    internal override bool IsTarget => true;

    public static RenderTarget Take(int width, int height, int depthBits = 24, PixelFormat format = PixelFormat.Rgba8)
    {
        var index = _free.Count - 1;
        while (index >= 0 && !_free[index].Is(width, height, format))
            index--;
        var target = index < 0 ? new RenderTarget(width, height, format) : _free[index];
        if (index >= 0)
            _free.RemoveAt(index);
        (target._hasDepths, target.Wrap, target.Filter, target.Name) = (depthBits > 0, Wrap.Clamp, Filter.Linear, "");
        _taken.Add(target);
        return target;
    }

    /// <summary>Gives it back. What may still be shown in this frame is given back in the next.</summary>
    public void Return()
    {
        if (!_taken.Remove(this))
            return;
        (_returned, _screen) = (Clock.Frame, (Screen.Width, Screen.Height));
        _free.Add(this);
    }

    /// <summary>A copy of its pixels as plain data.</summary>
    public unsafe Texture Read(PixelFormat format)
    {
        var layout = PixelLayout.Of(format);
        if (layout.IsCompressed)
            throw new ArgumentException("Pictures can't be read back compressed.", nameof(format));
        var texture = new Texture(Width, Height, format) { Name = Name };
        if (Gpu.IsBlind)
            return texture;
        Gpu.Push(this);
        fixed (byte* p = texture.Pixels())
        {
            Graphics.Gl.ReadPixels(0, 0, (uint)Width, (uint)Height, layout.Channels, layout.Type, p);
        }

        Gpu.Pop();
        return texture;
    }

    /// <summary>One line for each that somebody forgot.</summary>
    internal static IEnumerable<string> Forgotten() => _taken.Select(t => $"target \"{t.Name}\", {t.Width} x {t.Height}");

    /// <summary>Once a frame: frees those that nobody has wanted for a while, the oldest first.</summary>
    internal static void Tidy()
    {
        var (size, kept, most) = ((Screen.Width, Screen.Height), 0L, MostKept * Screen.Width * Screen.Height);
        for (var i = _free.Count - 1; i >= 0; i--)
        {
            kept += _free[i].Bytes;
            if (Clock.Frame - _free[i]._returned is >= 0 and < Patience || (kept <= most && _free[i]._screen == size && _free[i].IsForWindow()))
                continue;
            _free[i].End();
            _free.RemoveAt(i);
        }
    }

    /// <summary>Frees all that wait, at a time when nothing opens.</summary>
    internal static void GiveBack()
    {
        foreach (var target in _free)
        {
            target.End();
        }

        _free.Clear();
    }

    /// <summary>Forgets all, also those that are taken.</summary>
    internal static void Reset()
    {
        foreach (var target in (RenderTarget[])[.. _free, .. _taken])
        {
            target.End();
        }

        _free.Clear();
        _taken.Clear();
    }

    internal uint FrameBuffer()
    {
        if (_context != Graphics.Context)
            EndFrameBuffers();
        ref var name = ref _hasDepths ? ref _deep : ref _flat;
        if (name != 0)
            return name;
        var texture = DeviceName();
        var gl = Graphics.Gl;
        _context = Graphics.Context;
        name = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, name);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        if (_hasDepths)
            _depths = DepthBuffer.Attach(Width, Height);
        return name;
    }

    private long Bytes => (long)Width * Height * PixelLayout.Of(Format).BytesPerBlock;

    /// <summary>Has a side or the shape of the window, unlike pictures with a size of their own: those come back too rarely to wait for.</summary>
    private bool IsForWindow() => Width == Screen.Width || Height == Screen.Height
        || Math.Abs((Width * Screen.Height) - (Height * Screen.Width)) <= Math.Max(Screen.Width, Screen.Height);

    private bool Is(int width, int height, PixelFormat format) => Width == width && Height == height && Format == format;

    /// <summary>To dispose a target is to return it.</summary>
    protected override void Dispose(bool disposing) => Return();

    private void End()
    {
        EndFrameBuffers();
        base.Dispose(true);
    }

    private void EndFrameBuffers()
    {
        foreach (var name in (ReadOnlySpan<uint>)[_flat, _deep])
        {
            if (name != 0 && _context == Graphics.Context && Graphics.IsOpen)
                Graphics.Gl.DeleteFramebuffer(name);
        }

        _depths?.Leave();
        (_flat, _deep, _depths) = (0, 0, null);
    }
}
