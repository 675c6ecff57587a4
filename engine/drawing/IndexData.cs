using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>One triangle group of a mesh.</summary>
internal sealed unsafe class IndexData
{
    private int[] _items = [];
    private uint _buffer;
    private nuint _capacity;

    public int Count { get; private set; }

    public bool IsChanged { get; private set; }

    /// <summary>As for <see cref="VertexData"/>.</summary>
    public bool IsLeftToDriver { get; set; }

    public ReadOnlySpan<int> Items => Kept().AsSpan(0, Count);

    public void Set(ReadOnlySpan<int> values)
    {
        // What changes once may change again.
        IsLeftToDriver = false;
        if (_items.Length == 0)
            _items = GC.AllocateUninitializedArray<int>(values.Length);
        values.CopyTo(Write(values.Length));
    }

    public Span<int> Write(int count)
    {
        if (Kept().Length < count)
            _items = new int[_items.Length == 0 ? count : Math.Max(count, _items.Length * 3 / 2)];
        Count = count;
        IsChanged = true;
        return _items.AsSpan(0, count);
    }

    public Span<int> Extend(int more)
    {
        if (Kept().Length < Count + more)
            Array.Resize(ref _items, Math.Max(Count + more, _items.Length * 3 / 2));
        Count += more;
        IsChanged = true;
        return _items.AsSpan(Count - more, more);
    }

    /// <summary>Makes it the index buffer of the vertex array in use.</summary>
    public void Use()
    {
        if (_buffer == 0)
            _buffer = Graphics.Gl.GenBuffer();
        Graphics.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _buffer);
        if (!IsChanged)
            return;
        IsChanged = false;
        fixed (int* p = _items)
        {
            VertexData.SendBytes(p, (nuint)(Count * sizeof(int)), BufferTargetARB.ElementArrayBuffer, ref _capacity);
        }

        if (IsLeftToDriver)
            _items = [];
    }

    public void Lose(bool free)
    {
        if (free && _buffer != 0)
            Graphics.Gl.DeleteBuffer(_buffer);
        (_buffer, _capacity, IsChanged) = (0, 0, Count > 0);
    }

    // Read for each mesh of each frame.
    private int[] Kept() => _items.Length > 0 || Count == 0 ? _items : Recall();

    private int[] Recall()
    {
        IsLeftToDriver = false;
        _items = new int[Count];
        VertexData.FetchBytes(_buffer, MemoryMarshal.AsBytes(_items.AsSpan()));
        return _items;
    }
}
