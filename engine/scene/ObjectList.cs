using System.Collections;

namespace Ostrel;

/// <summary>
/// Scene objects in order. Whoever walks over it with "foreach" walks over what it held at the beginning,
/// so children may be moved and destroyed on the way.
/// </summary>
public sealed class ObjectList : IReadOnlyList<SceneObject>
{
    private SceneObject[] _items = [];
    private bool _isWalked;

    public int Count { get; private set; }

    public SceneObject this[int index] => index < Count ? _items[index] : throw new ArgumentOutOfRangeException(nameof(index));

    public Enumerator GetEnumerator()
    {
        _isWalked = true;
        return new Enumerator(_items, Count);
    }

    IEnumerator<SceneObject> IEnumerable<SceneObject>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal int IndexOf(SceneObject item) => Array.IndexOf(_items, item, 0, Count);

    internal void Insert(int index, SceneObject item)
    {
        MakeOwn(Count + 1);
        Array.Copy(_items, index, _items, index + 1, Count - index);
        _items[index] = item;
        Count++;
    }

    internal void Remove(SceneObject item)
    {
        var index = IndexOf(item);
        if (index < 0)
            return;
        MakeOwn(Count);
        Count--;
        Array.Copy(_items, index + 1, _items, index, Count - index);
        _items[Count] = null!;
    }

    /// <summary>Leaves the array to those who walk over it, and makes room.</summary>
    private void MakeOwn(int room)
    {
        if (!_isWalked && room <= _items.Length)
            return;
        var items = new SceneObject[room <= _items.Length ? _items.Length : Math.Max(4, room * 2)];
        Array.Copy(_items, items, Count);
        _items = items;
        _isWalked = false;
    }

    public struct Enumerator : IEnumerator<SceneObject>
    {
        private readonly SceneObject[] _items;
        private readonly int _count;
        private int _next;

        internal Enumerator(SceneObject[] items, int count) => (_items, _count) = (items, count);

        public readonly SceneObject Current => _items[_next - 1];

        readonly object IEnumerator.Current => Current;

        public bool MoveNext() => _next++ < _count;

        public void Reset() => _next = 0;

        public readonly void Dispose() { }
    }
}
