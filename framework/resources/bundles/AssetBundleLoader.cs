namespace Ostrel;

/// <summary>Gives out the pictures and meshes of bundle files. Each is loaded once, and unloaded when its last holder has given it back.</summary>
/// <remarks>Belongs to the main thread. Answers never come inside the call.</remarks>
public static partial class AssetBundleLoader
{
    private static readonly CompletionMap<Waiter> _waiting = new();
    private static readonly Dictionary<object, AssetBundle> _assetToBundle = [];
    private static IdentifiedRefCounting<string, object> _assets = new();

    static AssetBundleLoader() => Engine.OnReset(() =>
    {
        BundleLoader.Reset();
        _waiting.Clear();
        _assetToBundle.Clear();
        _assets = new();
    });

    private sealed record Waiter(Type Type, Action<object?> Complete);

    public static string CombineAssetId(string bundle, string asset) => $"{bundle}:{asset}";

    /// <param name="path">The full path of the bundle.</param>
    /// <param name="complete">Gets the asset, which it then holds and gives back with <see cref="UnloadAsset"/>, or null.</param>
    public static void LoadAsset<T>(string path, string name, Action<T?>? complete) where T : class
    {
        var id = CombineAssetId(path, name);
        var waiter = new Waiter(typeof(T), asset => complete?.Invoke(asset as T));
        if (_assets.GetCachedObj(id) is T held)
        {
            // Counted now: its last holder might let go before the answer arrives.
            _assets.IncrementRefCount(id, held);
            Dispatcher.Add(() => Answer(waiter, id, held));
            return;
        }

        var isFirst = !_waiting.HasCompletions(id);
        _waiting.AddCompletion(id, waiter);
        if (isFirst)
            BundleLoader.LoadBundle(path, bundle => Dispatcher.Add(() => CallCompletions(id, bundle?.Load<object>(name), bundle)));
    }

    /// <summary>Gives back what one request has got.</summary>
    public static void UnloadAsset<T>(T? asset) where T : class
    {
        if (asset != null && _assets.DecrementRefCount(asset) == 0 && _assetToBundle.Remove(asset, out var bundle))
            BundleLoader.UnloadBundle(bundle);
    }

    internal static void LogError(string message) => Log.Error("AssetBundleLoader: " + message);

    private static void CallCompletions(string id, object? asset, AssetBundle? bundle)
    {
        var waiting = _waiting.GetAndClearCompletions(id) ?? [];
        var isHeld = false;
        foreach (var waiter in waiting)
        {
            if (asset == null || !waiter.Type.IsInstanceOfType(asset))
                continue;
            _assets.IncrementRefCount(id, asset);
            isHeld = true;
        }

        // An asset holds its bundle once, whoever asked for it.
        if (bundle != null && !(isHeld && _assetToBundle.TryAdd(asset!, bundle)))
            BundleLoader.UnloadBundle(bundle);
        foreach (var waiter in waiting)
            Answer(waiter, id, asset);
    }

    private static void Answer(Waiter waiter, string id, object? asset)
    {
        try
        {
            waiter.Complete(asset);
        }
        catch (Exception e)
        {
            LogError($"AssetBundleLoader.LoadAssetRoutine: {id} Exception: {e.Message}\nStackTrace: {e.StackTrace}");
        }
    }
}
