using System.Reflection;

namespace Ostrel;

/// <summary>
/// Everything that the program ships, by path and type. A path has no ending;
/// it names a <see cref="ResourceAttribute"/> function or a file of the content.
/// </summary>
/// <remarks>The same path gives the same object until it is released. What is missing gives null, and isn't looked for again.</remarks>
public static class Resources
{
    // Of pictures.
    private const int MostBytesThatOutlive = 100_000_000;

    private static readonly Dictionary<(string Path, Type Type), object?> _loaded = [];
    private static readonly Dictionary<(string Path, Type Type), Operation> _loading = [];
    private static readonly Dictionary<(string Path, Type Type), Lazy<object?>> _prepared = [];
    private static readonly HashSet<string> _ofUser = [];
    private static readonly Lazy<Dictionary<string, MethodInfo>> _functions = new(FindFunctions);

    static Resources() => Engine.OnReset(ReleaseAll);

    /// <summary>Built files can't be used. Which ones, the log knows; the user needs only the remedy.</summary>
    public static void TellDamage() =>
        Log.Tell("Some pictures or names are damaged and missing on the screen. \"./run content\" makes them anew.", LogLevel.Error);

    /// <summary>By path. The first question takes a while; any thread may ask it.</summary>
    internal static IReadOnlyDictionary<string, MethodInfo> Functions => _functions.Value;

    /// <summary>How often the disk was asked for a file; tests look at it.</summary>
    internal static int Searches { get; private set; }

    /// <summary>Pictures and meshes that nobody has changed stay for the next program of this process: tests start hundreds of them.</summary>
    internal static bool OutliveReset { get; set; }

    /// <summary>How many of these stay for the next who wants them.</summary>
    internal static int Kept<T>() => _loaded.Values.OfType<T>().Count();

    public static T? Load<T>(string path) where T : class
    {
        var key = Key<T>(path);
        if (_loaded.TryGetValue(key, out var resource))
            return resource as T;

        // What is being read meanwhile comes too late, also when this one is gone by then.
        _loading.Remove(key);
        _loaded[key] = resource = Named(path, Functions.TryGetValue(path, out var function) && !_prepared.ContainsKey(key)
            ? Call(path, function)
            : Find<T>(path)?.Invoke());
        return resource as T;
    }

    /// <summary>Begins on workers with what will soon be loaded, in this order. Whoever loads it before its turn makes it himself.</summary>
    /// <remarks>A function that is named here must not mind on which thread it runs.</remarks>
    public static void Prepare<T>(params ReadOnlySpan<string> paths) where T : class
    {
        foreach (var path in paths)
        {
            var key = Key<T>(path);
            if (_loaded.ContainsKey(key) || _loading.ContainsKey(key) || _prepared.ContainsKey(key))
                continue;
            if ((Functions.TryGetValue(path, out var function) ? () => Call(path, function) : Find<T>(path)) is not { } read)
                continue;
            var ahead = _prepared[key] = new(read);
            ResourceQueue.Add(() => _ = ahead.Value, urgent: false);
        }
    }

    /// <summary>Reads a file on a worker; what a function makes is made on the main thread, in a later frame. Urgent ones go first.</summary>
    public static Operation<T> LoadAsync<T>(string path, bool urgent = false) where T : class
    {
        var key = Key<T>(path);
        if (_loading.TryGetValue(key, out var running) && running is Operation<T> same)
            return same;

        var operation = new Operation<T>();
        if (_loaded.TryGetValue(key, out var known))
        {
            operation.Finish(known as T);
            return operation;
        }

        _loading[key] = operation;
        if (Functions.ContainsKey(path) && !_prepared.ContainsKey(key))
            Engine.MainThread.Post(_ => End(Load<T>(path)), null);
        else if (Find<T>(path) is { } read)
            ResourceQueue.Add(() =>
            {
                // When the program ends meanwhile, nobody takes it.
                var resource = Engine.IsOver ? null : read();
                if (Engine.IsOver)
                    (resource as IDisposable)?.Dispose();
                else
                    Engine.MainThread.Post(_ => End(resource), null);
            }, urgent);
        else
            End(null);
        return operation;

        void End(object? resource)
        {
            // A reset or a direct load may have come first, and another one may be under way by now.
            var isWanted = _loading.TryGetValue(key, out var its) && its == operation;
            if (isWanted)
                _loading.Remove(key);
            if (isWanted && _loaded.TryAdd(key, resource))
                Named(path, resource);
            else if (resource != _loaded.GetValueOrDefault(key))
                (resource as IDisposable)?.Dispose();
            operation.Finish(_loaded.GetValueOrDefault(key) as T);
        }
    }

    /// <summary>The names, without the folder, of all resources that lie directly in a folder.</summary>
    public static IReadOnlyList<string> Names(string folder)
    {
        folder = folder.TrimEnd('/');
        var names = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var path in Functions.Keys)
            if (path.LastIndexOf('/') is var slash && path[..Math.Max(slash, 0)] == folder)
                names.Add(path[(slash + 1)..]);
        if (Folders.IsInside(folder))
            foreach (var root in new[] { Folders.Content, Folders.BuiltContent })
                if (Path.Combine(root, folder) is var full && Directory.Exists(full))
                    names.UnionWith(Directory.EnumerateFiles(full).Select(file => ResourceKind.NameOf(Path.GetFileName(file))).OfType<string>());
        return [.. names];
    }

    /// <summary>Ends a resource that was loaded here; the next load makes a new one. Anything else is left alone.</summary>
    public static void Release(object? resource)
    {
        if (resource == null)
            return;
        foreach (var (key, known) in _loaded)
        {
            if (known != resource)
                continue;
            _loaded.Remove(key);
            End(resource);
            return;
        }
    }

    private static void ReleaseAll()
    {
        var all = _loaded.Concat(_prepared.Select(static one => KeyValuePair.Create(one.Key, one.Value.Value))).ToList();
        _loaded.Clear();
        _prepared.Clear();
        _loading.Clear();
        var room = OutliveReset ? MostBytesThatOutlive : 0;
        foreach (var (key, resource) in all)
        {
            var bytes = resource switch
            {
                _ when _ofUser.Contains(key.Path) => int.MaxValue,
                Texture { IsAsLoaded: true } texture => texture.BytesHeld,
                // Small beside pictures.
                Mesh { IsAsLoaded: true } => 0,
                _ => int.MaxValue,
            };
            if (bytes <= room)
            {
                room -= bytes;
                _prepared.Add(key, new(resource));
            }
            else
                End(resource);
        }
    }

    private static void End(object? resource)
    {
        (resource as Template)?.Forget();
        (resource as IDisposable)?.Dispose();
    }

    /// <summary>What reads the file, or null when there is none.</summary>
    private static Func<object?>? Find<T>(string path)
    {
        if (_prepared.Remove(Key<T>(path), out var ahead))
            return () => ahead.Value;
        Searches++;
        return ResourceKind.Of(typeof(T)) is { } kind && kind.Find(path) is { } file ? () => kind.ReadFile(file) : null;
    }

    private static object? Call(string path, MethodInfo function) => function.GetParameters().Length == 0
        ? function.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null)
        : new Template(LastPart(path), function.CreateDelegate<Action<SceneObject>>());

    /// <summary>One file may be read as several types; a function makes one thing, whatever it is asked for as.</summary>
    private static (string Path, Type Type) Key<T>(string path) => (path, Functions.ContainsKey(path) ? typeof(object) : typeof(T));

    private static object? Named(string path, object? resource)
    {
        var name = LastPart(path);
        if (OutliveReset)
        {
            (resource as Texture)?.Settle();
            (resource as Mesh)?.Settle();
        }

        switch (resource)
        {
            case Texture { Name: "" } texture:
                texture.Name = name;
                break;
            case Mesh { Name: "" } mesh:
                mesh.Name = name;
                break;
            case Material { Name: "" } material:
                material.Name = name;
                break;
            case SoundClip { Name: "" } clip:
                clip.Name = name;
                break;
        }
        return resource;
    }

    private static string LastPart(string path) => path[(path.LastIndexOf('/') + 1)..];

    private static Dictionary<string, MethodInfo> FindFunctions()
    {
        var functions = new Dictionary<string, MethodInfo>();
        foreach (var (mark, method) in Registered.Methods<ResourceAttribute>())
        {
            if (!functions.TryAdd(mark.Path, method))
                Log.Error($"The resource \"{mark.Path}\" has two functions: {functions[mark.Path].Name} and {method.Name}");
            if (mark.IsOfUser)
                _ofUser.Add(mark.Path);
        }

        return functions;
    }
}
