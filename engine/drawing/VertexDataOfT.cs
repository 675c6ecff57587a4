using Silk.NET.OpenGL;

namespace Ostrel;

internal unsafe class VertexData<T>(BufferTargetARB target = BufferTargetARB.ArrayBuffer) : VertexData(target) where T : unmanaged
{
    private T[] _items = [];

    // Less isn't worth a copy.
    private const int FewItems = 1000;

    public ReadOnlySpan<T> Items => Kept().AsSpan(0, Count);

    public override bool IsOnlyAtDriver => Count > 0 && _items.Length == 0;

    protected override int Floats => sizeof(T) / sizeof(float);

    public void Set(ReadOnlySpan<T> values)
    {
        // What changes once may change again.
        IsLeftToDriver = false;
        if (_items.Length == 0)
            _items = GC.AllocateUninitializedArray<T>(values.Length);
        values.CopyTo(Write(values.Length));
    }

    /// <summary>Room for so many, to be filled at once. What it held is lost only when it grows.</summary>
    public Span<T> Write(int count)
    {
        // What changes its length every frame shall not allocate every frame.
        if (Kept().Length < count)
            _items = new T[_items.Length == 0 ? count : Math.Max(count, _items.Length * 3 / 2)];
        Count = count;
        IsChanged = true;
        return _items.AsSpan(0, count);
    }

    public override void Shrink()
    {
        if (_items.Length > 2 * Math.Max(Count, FewItems))
            Array.Resize(ref _items, Count);
    }

    /// <summary>More room behind what is there, to be filled at once.</summary>
    public Span<T> Extend(int more)
    {
        if (Kept().Length < Count + more)
            Array.Resize(ref _items, Math.Max(Count + more, _items.Length * 3 / 2));
        Count += more;
        IsChanged = true;
        return _items.AsSpan(Count - more, more);
    }

    /// <summary>Appends so many items; where there are too few, all are <paramref name="missing"/>.</summary>
    public void Append(ReadOnlySpan<T> values, int count, T missing)
    {
        var room = Extend(count);
        if (values.Length >= count)
            values[..count].CopyTo(room);
        else
            room.Fill(missing);
    }

    protected override void SendItems()
    {
        fixed (T* p = _items)
        {
            SendBytes(p, (nuint)(Count * sizeof(T)));
        }

        if (IsLeftToDriver)
            _items = [];
    }

    // Read for each mesh of each frame.
    private T[] Kept() => _items.Length > 0 || Count == 0 ? _items : Recall();

    private T[] Recall()
    {
        IsLeftToDriver = false;
        _items = new T[Count];
        Fetch<T>(_items);
        return _items;
    }
}
