using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>The depths of all targets of one size: each is drawn to its end before the next one begins.</summary>
internal sealed class DepthBuffer
{
    private static readonly List<DepthBuffer> _living = [];

    private readonly (int Width, int Height) _size;
    private readonly int _context = Graphics.Context;
    private readonly uint _name;
    private int _users;

    private DepthBuffer(int width, int height)
    {
        _size = (width, height);
        var gl = Graphics.Gl;
        _name = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _name);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)width, (uint)height);
    }

    /// <summary>Attaches it to the frame buffer that is bound.</summary>
    public static DepthBuffer Attach(int width, int height)
    {
        var buffer = _living.Find(b => b._size == (width, height) && b._context == Graphics.Context);
        if (buffer == null)
            _living.Add(buffer = new(width, height));
        buffer._users++;
        Graphics.Gl.FramebufferRenderbuffer(
            FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, buffer._name);
        return buffer;
    }

    /// <summary>The last one that leaves frees it.</summary>
    public void Leave()
    {
        if (--_users > 0)
            return;
        _living.Remove(this);
        if (_context == Graphics.Context && Graphics.IsOpen)
            Graphics.Gl.DeleteRenderbuffer(_name);
    }
}
