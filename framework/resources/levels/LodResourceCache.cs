namespace Ostrel;

/// <summary>Finds what somebody holds already, by name, level and kind.</summary>
/// <remarks>Belongs to the main thread. It holds nothing itself but the persistent resources.</remarks>
public static class LodResourceCache
{
    private static readonly Dictionary<CacheId, object> _known = [];
    private static readonly Dictionary<CacheId, IDisposable> _persistent = [];

    static LodResourceCache() => Engine.OnReset(() =>
    {
        _known.Clear();
        _persistent.Clear();
    });

    private readonly record struct CacheId(string Name, int? Lod, Type Type);

    public static bool HasResource<T>(string? name, int? lod) where T : class => Find<T>(name, lod) != null;

    /// <summary>A new holder of it, or null.</summary>
    public static LodResource<T>? GetResource<T>(string? name, int? lod) where T : class => Find<T>(name, lod) is { } known ? new LodResource<T>(known) : null;

    /// <summary>Keeps a resource loaded for the rest of the run, with a holder of its own. False when it is kept already.</summary>
    public static bool AddPersistentResource<T>(LodResource<T>? resource) where T : class
    {
        if (string.IsNullOrEmpty(resource?.Name) || resource.Loaded == null || !_persistent.TryAdd(Id<T>(resource.Name, resource.Lod), resource))
            return false;
        _persistent[Id<T>(resource.Name, resource.Lod)] = resource.Again();

        // Materials are found only while they are kept here.
        _known.TryAdd(Id<T>(resource.Name, resource.Lod), resource.Loaded);
        return true;
    }

    public static bool RemovePersistentResource<T>(LodResource<T>? resource) where T : class => RemovePersistentResource<T>(resource?.Name, resource?.Lod);

    public static bool RemovePersistentResource<T>(string? name, int? lod) where T : class
    {
        if (string.IsNullOrEmpty(name) || !_persistent.Remove(Id<T>(name, lod), out var kept))
            return false;
        kept.Dispose();
        return true;
    }

    /// <summary>Lets go of all persistent resources. What nobody else holds is freed.</summary>
    public static void RemoveAndDisposeUnusedPersistentResources()
    {
        foreach (var resource in _persistent.Values)
            resource.Dispose();
        _persistent.Clear();
    }

    /// <summary>Makes a loaded asset known under its own level and under the one that was asked for; gives the first holder.</summary>
    /// <remarks>When the same was loaded twice at a time, the first one stays.</remarks>
    internal static LodResource<T> Register<T>(LodAsset<T> loaded, int? askedLod) where T : class
    {
        if (string.IsNullOrEmpty(loaded.Name))
            return new LodResource<T>(loaded);
        var shared = Find<T>(loaded.Name, loaded.Lod) ?? loaded;
        _known.TryAdd(Id<T>(loaded.Name, loaded.Lod), shared);
        _known.TryAdd(Id<T>(loaded.Name, askedLod), shared);
        var resource = new LodResource<T>(shared);
        if (shared != loaded)
            new LodResource<T>(loaded).Dispose();
        return resource;
    }

    internal static void Forget<T>(LodAsset<T> loaded) where T : class
    {
        // There are few entries, and one that is asked for at a level that it lacks stands under several.
        foreach (var (id, known) in _known)
        {
            if (known == loaded)
                _known.Remove(id);
        }
    }

    private static LodAsset<T>? Find<T>(string? name, int? lod) where T : class =>
        string.IsNullOrEmpty(name) ? null : _known.GetValueOrDefault(Id<T>(name, lod)) as LodAsset<T>;

    private static CacheId Id<T>(string name, int? lod) => new(name, lod, typeof(T));
}
