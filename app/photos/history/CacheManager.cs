namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>States in the order in which they came, and which of them is shown: undo and redo walk through them.</summary>
public class CacheManager<T>
{
    private readonly List<T> _cache = [];
    private int _currentIteration;

    public bool IsUndoable => _currentIteration > 0;
    public bool IsRedoable => _currentIteration < _cache.Count - 1;
    public bool IsChanged => _currentIteration > 0;

    /// <summary>None as long as there is no state.</summary>
    public T? Current => _cache.Count > 0 ? _cache[_currentIteration] : default;

    /// <summary>What led to the current state, without it.</summary>
    public virtual IReadOnlyList<T> AllCacheUpToCurrent => _cache[.._currentIteration];

    public virtual int CurrentIteration
    {
        get => _currentIteration;
        protected set => _currentIteration = value;
    }

    /// <summary>The new current state. What was undone before can't come back.</summary>
    public void Add(T value)
    {
        RemoveExcess();
        _cache.Add(value);
        CurrentIteration = _cache.Count - 1;
    }

    public T? Undo()
    {
        if (IsUndoable)
            CurrentIteration--;
        return Current;
    }

    public T? Redo()
    {
        if (IsRedoable)
            CurrentIteration++;
        return Current;
    }

    /// <summary>Forgets what is behind the current state.</summary>
    public void RemoveExcess() => Remove(_currentIteration + 1);

    /// <summary>Forgets all states from a place on.</summary>
    public void Remove(int minIteration)
    {
        var first = Math.Max(minIteration, 0);
        if (first >= _cache.Count)
            return;
        _cache.RemoveRange(first, _cache.Count - first);
        if (_currentIteration >= first)
            _currentIteration = Math.Max(first - 1, 0);
    }

    public virtual void Clear()
    {
        _cache.Clear();
        _currentIteration = 0;
    }
}
