using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>One kind of data for each vertex of a mesh: as an array, and once drawn as a buffer of the driver. Triangles are kept in the same way.</summary>
internal abstract unsafe class VertexData(BufferTargetARB target)
{
    // The places that all shaders read them from.
    public const uint Position = 0;
    public const uint Normal = 1;
    public const uint Tangent = 2;
    public const uint Color = 3;
    public const uint Uv0 = 4;
    public const uint Uv1 = 5;
    public const uint Uv2 = 6;

    private uint _buffer;
    private nuint _capacity;

    public int Count { get; protected set; }

    public bool IsChanged { get; protected set; }

    /// <summary>Whether the mesh's vertex arrays read it.</summary>
    public bool IsConnectable { get; set; }

    /// <summary>Once the driver has it, only the driver keeps it. Whoever asks for it later gets it back, and a copy that stays.</summary>
    public bool IsLeftToDriver { get; set; }

    /// <summary>There is no other copy.</summary>
    public abstract bool IsOnlyAtDriver { get; }

    /// <summary>Gives up room that it needed only for a while.</summary>
    public abstract void Shrink();

    protected abstract int Floats { get; }

    public void Empty() => (Count, IsChanged) = (0, true);

    /// <summary>What is there counts as unchanged.</summary>
    public void Settle() => IsChanged = false;

    /// <summary>Brings changes to the driver and points the vertex array in use at them; <paramref name="step"/> 4 reads every fourth vertex.</summary>
    public void Connect(uint location, int step)
    {
        var gl = Graphics.Gl;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        gl.VertexAttribPointer(location, Floats, VertexAttribPointerType.Float, false, (uint)(Floats * sizeof(float) * step), null);
        gl.EnableVertexAttribArray(location);
    }

    public void Send()
    {
        IsChanged = false;
        if (_buffer == 0)
            _buffer = Graphics.Gl.GenBuffer();
        Bind();
        SendItems();
    }

    /// <summary>The driver's copy is gone, or belongs to a context that is gone.</summary>
    public void Lose(bool free)
    {
        if (free && _buffer != 0)
            Graphics.Gl.DeleteBuffer(_buffer);
        (_buffer, _capacity, IsChanged) = (0, 0, Count > 0);
    }

    protected abstract void SendItems();

    protected void Bind() => Graphics.Gl.BindBuffer(target, _buffer);

    /// <summary>Fills items that only the driver has; zeros when it is gone.</summary>
    protected void Fetch<T>(Span<T> into) where T : unmanaged
    {
        if (_buffer == 0 || !Graphics.IsOpen)
            return;
        Graphics.Gl.BindBuffer(BufferTargetARB.CopyReadBuffer, _buffer);
        var bytes = MemoryMarshal.AsBytes(into);
        fixed (byte* p = bytes)
        {
            Graphics.Gl.GetBufferSubData(BufferTargetARB.CopyReadBuffer, 0, (nuint)bytes.Length, p);
        }
    }

    protected void SendBytes(void* data, nuint bytes)
    {
        if (bytes <= _capacity)
        {
            Graphics.Gl.BufferSubData(target, 0, bytes, data);
            return;
        }

        // What is written again is moving, and may go on growing: new memory for it in every frame would cost more than the copy.
        var isMoving = _capacity > 0;
        _capacity = isMoving ? bytes * 3 / 2 : bytes;
        Graphics.Gl.BufferData(target, _capacity, isMoving ? null : data, isMoving ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw);
        if (isMoving)
            Graphics.Gl.BufferSubData(target, 0, bytes, data);
    }
}
