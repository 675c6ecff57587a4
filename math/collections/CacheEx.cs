namespace Ostrel;

/// <summary>As <see cref="Cache{O,T,R}"/>, with one result for each object. All are forgotten when the key changes.</summary>
public sealed class CacheEx<O, T, R>(Func<O, T, R> func)
    where O : notnull
{
    private readonly Dictionary<O, R> _results = [];
    private T _eqParam = default!;

    public R CachedData(O obj, T param)
    {
        if (!EqualityComparer<T>.Default.Equals(param, _eqParam))
        {
            _eqParam = param;
            _results.Clear();
        }

        if (!_results.TryGetValue(obj, out var result))
        {
            _results.Add(obj, result = func(obj, param));
        }

        return result;
    }

    public R Data(O obj, T param) => func(obj, param);

    /// <summary>Whatever the key: it is neither compared nor changed.</summary>
    public bool IsNew(O obj, T param)
    {
        var value = func(obj, param);
        if (_results.TryGetValue(obj, out var result) && EqualityComparer<R>.Default.Equals(value, result))
        {
            return false;
        }

        _results[obj] = value;
        return true;
    }

    public void Invalidate() => _results.Clear();
}
