namespace Ostrel;

/// <summary>The running components that have one frame hook, in the order in which it is called.</summary>
/// <remarks>
/// Hooks create, switch and destroy components while the list is being walked. So nothing is moved during a walk: newcomers join
/// before the next one, and who stopped running stays listed until then and is passed over.
/// </remarks>
internal sealed class HookList(Hooks hook)
{
    private readonly List<Component> _new = [];
    private Component[] _items = new Component[16];
    private int _count;
    private int _walks;
    private bool _hasStopped;

    public void Add(Component component)
    {
        if ((component.Listed & hook) != 0)
            return;
        component.Listed |= hook;
        _new.Add(component);
    }

    /// <summary>Some listed component doesn't run any more.</summary>
    public void MarkStopped() => _hasStopped = true;

    /// <summary>Who is on the list now; pass over those that don't run. Every call needs its <see cref="EndWalk"/>.</summary>
    public ReadOnlySpan<Component> BeginWalk()
    {
        if (_walks++ == 0)
            Settle();
        return _items.AsSpan(0, _count);
    }

    public void EndWalk() => _walks--;

    public void Clear()
    {
        Array.Clear(_items);
        _new.Clear();
        _count = 0;
        _hasStopped = false;
    }

    private void Settle()
    {
        if (_hasStopped)
        {
            _hasStopped = false;
            var kept = 0;
            for (var i = 0; i < _count; i++)
            {
                if (_items[i].IsAwake)
                    _items[kept++] = _items[i];
                else
                    _items[i].Listed &= ~hook;
            }

            Array.Clear(_items, kept, _count - kept);
            _count = kept;
        }

        if (_new.Count > 0)
            Merge();
    }

    private void Merge()
    {
        _new.Sort(Component.ByOrder);
        if (_items.Length < _count + _new.Count)
            Array.Resize(ref _items, Math.Max(_items.Length * 2, _count + _new.Count));

        // From the back, so that both sorted rows become one without a copy.
        var old = _count - 1;
        _count += _new.Count;
        for (int to = _count - 1, next = _new.Count - 1; next >= 0; to--)
        {
            if (old >= 0 && Component.ByOrder(_items[old], _new[next]) > 0)
                _items[to] = _items[old--];
            else
                _items[to] = _new[next--];
        }

        _new.Clear();
    }
}
