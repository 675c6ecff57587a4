namespace Ostrel;

/// <summary>Counts the holders of objects that are known by an identifier. Whoever owns the cache unloads an object when its count comes back as 0.</summary>
/// <remarks>Belongs to the main thread. A missing argument gives the smallest number there is.</remarks>
public sealed class IdentifiedRefCounting<T, U> where T : notnull where U : class
{
    /// <summary>The answer to a null, or to an identifier that says nothing.</summary>
    public const int NotCounted = int.MinValue;

    private readonly Dictionary<T, ObjRefCount> _idToObjRefCount = [];
    private readonly Dictionary<U, T> _objToId = [];

    private readonly record struct ObjRefCount(U Obj, int RefCount);

    public IEnumerable<U> All => _idToObjRefCount.Values.Select(entry => entry.Obj);

    public U? GetCachedObj(T? id) => !IsNothing(id) && _idToObjRefCount.TryGetValue(id!, out var entry) ? entry.Obj : null;

    /// <summary>The object of the first reference stays for as long as the identifier is counted.</summary>
    public int IncrementRefCount(T? id, U? obj)
    {
        if (IsNothing(id))
            return NotCounted;
        if (!_idToObjRefCount.TryGetValue(id!, out var entry))
        {
            if (obj == null)
            {
                Log.Error("IdentifiedRefCounting.IncrementRefCount: null obj for the first ref increment: " + id);
                return 0;
            }

            entry = new ObjRefCount(obj, 0);
            _objToId[obj] = id!;
        }

        _idToObjRefCount[id!] = entry = entry with { RefCount = entry.RefCount + 1 };
        return entry.RefCount;
    }

    public int DecrementRefCount(U? obj) => obj != null && _objToId.TryGetValue(obj, out var id) ? DecrementRefCount(id) : NotCounted;

    public int DecrementRefCount(T? id)
    {
        if (IsNothing(id))
            return NotCounted;
        if (!_idToObjRefCount.TryGetValue(id!, out var entry))
        {
            Log.Error("IdentifiedRefCounting.DecrementRefCount: ref count is already 0 for " + id);
            return 0;
        }

        if (entry.RefCount > 1)
        {
            _idToObjRefCount[id!] = entry with { RefCount = entry.RefCount - 1 };
            return entry.RefCount - 1;
        }

        _idToObjRefCount.Remove(id!);
        _objToId.Remove(entry.Obj);
        return 0;
    }

    private static bool IsNothing(T? id) => EqualityComparer<T>.Default.Equals(id, default);
}
