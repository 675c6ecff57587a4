namespace Ostrel;

/// <summary>A queue with two ends whose elements keep their index while others come and go: a sliding window over numbered samples.</summary>
public sealed class IndexedDeque<T>
{
    // A ring: its length is a power of two, element p stands at (_start + p) modulo that length.
    private T[] _ring = new T[16];
    private int _start;

    /// <summary>Writing it renumbers all elements.</summary>
    public int FirstIndex { get; set; }

    /// <summary>One less than <see cref="FirstIndex"/> when there are no elements.</summary>
    public int LastIndex => FirstIndex + Count - 1;

    public int Count { get; private set; }

    public T First => this[FirstIndex];

    public T Last => this[LastIndex];

    public T this[int index]
    {
        get
        {
            var position = index - FirstIndex;
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)position, (uint)Count, nameof(index));
            return _ring[(_start + position) & (_ring.Length - 1)];
        }
    }

    /// <summary>Takes the index before the first, or <see cref="FirstIndex"/> itself when there are no elements.</summary>
    public void AddFirst(T item)
    {
        if (Count == 0)
        {
            AddLast(item);
            return;
        }

        MakeRoom();
        _start = (_start - 1) & (_ring.Length - 1);
        _ring[_start] = item;
        Count++;
        FirstIndex--;
    }

    public void AddLast(T item)
    {
        MakeRoom();
        _ring[(_start + Count) & (_ring.Length - 1)] = item;
        Count++;
    }

    public void RemoveFirst()
    {
        Forget(0);
        _start = (_start + 1) & (_ring.Length - 1);
        FirstIndex++;
    }

    public void RemoveLast() => Forget(Count - 1);

    /// <summary>The next element has the index 0 again.</summary>
    public void Clear()
    {
        Array.Clear(_ring);
        (_start, Count, FirstIndex) = (0, 0, 0);
    }

    private void Forget(int position)
    {
        if (Count == 0)
        {
            throw new InvalidOperationException("The deque is empty.");
        }

        _ring[(_start + position) & (_ring.Length - 1)] = default!;
        Count--;
    }

    private void MakeRoom()
    {
        if (Count < _ring.Length)
        {
            return;
        }

        var larger = new T[_ring.Length * 2];
        _ring.AsSpan(_start).CopyTo(larger);
        _ring.AsSpan(0, _start).CopyTo(larger.AsSpan(_ring.Length - _start));
        (_ring, _start) = (larger, 0);
    }
}
