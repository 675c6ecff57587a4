namespace Ostrel;

/// <summary>Loads meshes, textures, materials and templates at the level of detail that is wanted, or at the next lower one that exists.</summary>
/// <remarks>
/// Belongs to the main thread. What somebody holds already is there at once; see <see cref="LodResourceLoadWork{T}"/> for how results arrive.
/// The "Enqueue" forms load one thing at a time, so that large pictures don't come in the same frame.
/// </remarks>
public sealed partial class LodResourceLoader
{
    private readonly AsyncWorkQueue _queue = new();

    static LodResourceLoader() => Engine.OnReset(() =>
    {
        MainLoader = new LodResourceLoader();
        foreach (var material in _madeMaterials)
            material.Dispose();
        _madeMaterials.Clear();
    });

    /// <summary>Ends in every case with a call of <paramref name="done"/>, inside the call or later, unless the work is called off.</summary>
    private delegate void Load<T>(LodResourceLoadWork<T> work, Action<T?> done) where T : class;

    public static LodResourceLoader MainLoader { get; private set; } = new();

    public LodResourceLoaderHelper Helper { get; set; } = new();

    public bool IsProcessingEnqueuedLoads => _queue.IsProcessing();

    /// <summary>Drops what hasn't begun. Its callbacks are never called.</summary>
    public void ClearLoadQueue() => _queue.Clear();

    public LodResourceLoadWork<LodResource<Mesh>> LoadMeshAsync(
        string? name, int? lod, Action<LodResource<Mesh>?>? callback = null, ResourceSourceType? sourceType = null, LodMeshLoadParams? loadParams = null) =>
        LoadSimple(Fill(loadParams, name, lod, sourceType), callback, isQueued: false);

    public LodResourceLoadWork<LodResource<Texture>> LoadTextureAsync(
        string? name, int? lod, Action<LodResource<Texture>?>? callback = null,
        ResourceSourceType? sourceType = null, LodTextureLoadParams? loadParams = null) =>
        LoadSimple(Fill(loadParams, name, lod, sourceType), callback, isQueued: false);

    public LodResourceLoadWork<LodResource<Template>> LoadTemplateAsync(
        string? name, int? lod, Action<LodResource<Template>?>? callback = null,
        ResourceSourceType? sourceType = null, LodTemplateLoadParams? loadParams = null) =>
        LoadSimple(Fill(loadParams, name, lod, sourceType), callback, isQueued: false);

    public LodResourceLoadWork<LodResource<Mesh>> EnqueueLoadMeshAsync(
        string? name, int? lod, Action<LodResource<Mesh>?>? callback = null, ResourceSourceType? sourceType = null, LodMeshLoadParams? loadParams = null) =>
        LoadSimple(Fill(loadParams, name, lod, sourceType), callback, isQueued: true);

    public LodResourceLoadWork<LodResource<Texture>> EnqueueLoadTextureAsync(
        string? name, int? lod, Action<LodResource<Texture>?>? callback = null,
        ResourceSourceType? sourceType = null, LodTextureLoadParams? loadParams = null) =>
        LoadSimple(Fill(loadParams, name, lod, sourceType), callback, isQueued: true);

    public LodResourceLoadWork<LodResource<Template>> EnqueueLoadTemplateAsync(
        string? name, int? lod, Action<LodResource<Template>?>? callback = null,
        ResourceSourceType? sourceType = null, LodTemplateLoadParams? loadParams = null) =>
        LoadSimple(Fill(loadParams, name, lod, sourceType), callback, isQueued: true);

    private LodResourceLoadWork<LodResource<T>> LoadSimple<T>(LodSimpleResourceLoadParams wanted,
        Action<LodResource<T>?>? callback, bool isQueued) where T : class =>
        isQueued && !LodResourceCache.HasResource<T>(wanted.Name, wanted.Lod)
            ? Enqueue<LodResource<T>>(callback, (work, done) => Find(wanted, work, done))
            : Begin<LodResource<T>>(callback, (work, done) => Find(wanted, work, done));

    /// <summary>What the caller has set, completed from the arguments of the call. A copy: the caller may use its own again for another level.</summary>
    private static TParams Fill<TParams>(TParams? given, string? name, int? lod, ResourceSourceType? sourceType) where TParams : LodResourceLoadParams, new()
    {
        LodResourceLoadParams filled = given ?? new TParams();
        filled = filled with { Lod = filled.Lod ?? lod, SourceType = filled.SourceType ?? sourceType };
        if (string.IsNullOrEmpty(filled.Name))
            filled.Name = name;

        // Names that were joined as paths have the system's separators.
        filled.Name = filled.Name?.Replace('\\', '/');
        return (TParams)filled;
    }

    private static LodResourceLoadWork<T> Begin<T>(Action<T?>? callback, Load<T> load) where T : class, IDisposable
    {
        // Answers come by it, and the first load may be the first who needs it.
        Dispatcher.Instance?.Ensure();
        var work = new LodResourceLoadWork<T>();
        var isLater = false;
        load(work, resource =>
        {
            if (work.IsCanceled || work.IsCompleted)
            {
                resource?.Dispose();
                return;
            }

            work.Complete(resource);
            if (isLater)
                callback?.Invoke(resource);
        });
        isLater = true;
        return work;
    }

    private LodResourceLoadWork<T> Enqueue<T>(Action<T?>? callback, Load<T> load) where T : class, IDisposable => Begin<T>(callback, (work, done) =>
    {
        var entry = _queue.EnqueueWork(end =>
        {
            // Whoever calls it off lets the next one begin.
            work.AddDependency(new CallActionCancelable(end));
            load(work, resource =>
            {
                try
                {
                    done(resource);
                }
                catch (Exception e)
                {
                    Log.Error("LodResourceLoader.EnqueueLoadResource: callback crash: " + e.Message + "\n" + e.StackTrace);
                }

                end();
            });
        });
        work.AddDependency(entry);
    });

    /// <summary>Looks among what is held, then at the sources: all of them at the wanted level, then at each lower one.</summary>
    private void Find<T>(LodSimpleResourceLoadParams wanted, ICancelable work, Action<LodResource<T>?> done) where T : class
    {
        if (LodResourceCache.GetResource<T>(wanted.Name, wanted.Lod) is { } known)
        {
            done(known);
            return;
        }

        var attempts = Attempts(wanted, typeof(T)).GetEnumerator();
        Next(null);

        void Next(LodAsset<T>? loaded)
        {
            if (loaded != null)
                done(LodResourceCache.Register(loaded, wanted.Lod));
            else if (work.IsCanceled || !attempts.MoveNext())
                done(null);
            else
                LoadFromSource<T>(attempts.Current, Next);
        }
    }

    private IEnumerable<LodSimpleResourceLoadParams> Attempts(LodSimpleResourceLoadParams wanted, Type kind)
    {
        var isFixed = !Helper.ResourceLODLookupEnabled || wanted.Lod == null || !string.IsNullOrEmpty(wanted.CustomFullName);
        foreach (var lod in isFixed ? [wanted.Lod] : Helper.EnumerateLodsToLookup(wanted.Lod!.Value))
        {
            foreach (var source in wanted.SourceType is { } only ? [only] : Helper.Sources(kind))
                yield return wanted with { Lod = lod, SourceType = source };
        }
    }
}
