namespace Ostrel;

/// <summary>One holder's hand on a shared value: the last one to let go frees it. Letting go twice is harmless.</summary>
public sealed class Shared<T> : IDisposable where T : class
{
    private sealed class Count { public int Holders = 1; }

    private readonly Count _count;
    private readonly Action<T>? _free;
    private bool _done;

    public Shared(T value, Action<T>? free = null) : this(value, free, new Count()) { }

    private Shared(T value, Action<T>? free, Count count) => (Value, _free, _count) = (value, free, count);

    public T Value { get; }

    public Shared<T> Again()
    {
        ObjectDisposedException.ThrowIf(_done, this);
        _count.Holders++;
        return new Shared<T>(Value, _free, _count);
    }

    public void Dispose()
    {
        if (_done)
            return;
        _done = true;
        if (--_count.Holders > 0)
            return;
        if (_free != null)
            _free(Value);
        else
            (Value as IDisposable)?.Dispose();
    }
}
