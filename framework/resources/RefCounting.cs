namespace Ostrel;

/// <summary>Counts the holders of objects that need no identifier. The rules are those of <see cref="IdentifiedRefCounting{T, U}"/>.</summary>
public sealed class RefCounting<T> where T : class
{
    private readonly Dictionary<T, int> _counts = [];

    public int IncrementRefCount(T? obj) => obj == null ? int.MinValue : _counts[obj] = _counts.GetValueOrDefault(obj) + 1;

    public int DecrementRefCount(T? obj)
    {
        if (obj == null)
            return int.MinValue;
        if (!_counts.TryGetValue(obj, out var count))
        {
            Log.Error("RefCounting.DecrementRefCount: ref count is already 0 for " + obj);
            return 0;
        }

        if (count == 1)
            _counts.Remove(obj);
        else
            _counts[obj] = count - 1;
        return count - 1;
    }
}
