namespace Ostrel.Sky;

/// <summary>The one object of a kind of database: opened when it is first asked for, by any thread, and closed when the program ends.</summary>
internal sealed class SharedDatabase<T> where T : class, IDisposable
{
    private readonly Lock _gate = new();
    private readonly Func<T> _create;
    private T? _instance;

    public SharedDatabase(Func<T> create)
    {
        _create = create;
        Engine.OnReset(Close);
    }

    /// <summary>A failure to open it is thrown to who asks; the next one tries again.</summary>
    public T Instance
    {
        get { lock (_gate) return _instance ??= _create(); }
    }

    private void Close()
    {
        lock (_gate)
        {
            _instance?.Dispose();
            _instance = null;
        }
    }
}
