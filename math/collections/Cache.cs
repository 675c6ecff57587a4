namespace Ostrel;

/// <summary>Remembers the last result of a function for as long as the key stays the same, such as the number of the frame.</summary>
/// <remarks>
/// The object is handed on but isn't part of the key: each object has a cache of its own. The key of an empty cache is its type's default value, so the
/// key 0 finds the default result. Main thread only.
/// </remarks>
public sealed class Cache<O, T, R>(Func<O, T, R> func) : ICacheData<O, T, R>
{
    private T _eqParam = default!;
    private R _result = default!;

    public R CachedData(O obj, T param) => EqualityComparer<T>.Default.Equals(param, _eqParam) ? _result : Compute(obj, param);

    public R Data(O obj, T param) => func(obj, param);

    public bool IsNew(O obj, T param)
    {
        var value = func(obj, param);
        if (EqualityComparer<R>.Default.Equals(value, _result))
        {
            return false;
        }

        _result = value;
        return true;
    }

    /// <summary>The next key computes, unless it is the default value.</summary>
    public void Invalidate() => _eqParam = default!;

    private R Compute(O obj, T param)
    {
        // The key is there first, so that a function that asks its own cache gets the old result and no endless descent.
        var before = _eqParam;
        _eqParam = param;
        try
        {
            return _result = func(obj, param);
        }
        catch
        {
            _eqParam = before;
            throw;
        }
    }
}
