using System.Collections;

namespace Ostrel;

/// <summary>Makes textures of picture files and addresses, and one texture of a series of numbered pictures.</summary>
/// <remarks>A texture given to a completion belongs to it. Requests may come from any thread; completions run on the main one.</remarks>
public sealed class TextureLoader : Component
{
    private static readonly Lock _gate = new();
    private static TextureLoader? _instance;
    private static List<PathObject> _actions = [];

    static TextureLoader() => Engine.OnReset(() =>
    {
        (_instance, Fetch) = (null, null);
        lock (_gate)
            _actions = [];
    });

    public delegate void CompleteDelegate(Texture? texture);

    public delegate void CompleteBundleDelegate(Texture? texture, AssetBundle? bundle);

    /// <summary>Gets what isn't a file. The part of the program that speaks with servers sets it; until then such an address gives nothing.</summary>
    public static Func<string, Task<byte[]?>>? Fetch { get; set; }

    private readonly record struct PathObject(string Path, string? Name, CompleteDelegate? Complete, CompleteBundleDelegate? CompleteBundle);

    /// <param name="path">An address, "file://" for a file.</param>
    public static void LoadTextureDirect(string path, CompleteDelegate complete)
    {
        Instantiate();
        Add(path, complete);
    }

    /// <summary>Answers with null inside the call when there is no such file.</summary>
    public static void LoadTexture(string path, CompleteDelegate complete)
    {
        if (Utils.IsFileExists(path, () => complete(null)) != false)
            LoadTextureDirect(Utils.AddAssetBundlePrefix(path), complete);
    }

    /// <summary>The bundle belongs to the completion too, and the texture lives as long as it.</summary>
    public static void LoadTextureFromBundle(string path, string name, CompleteBundleDelegate complete)
    {
        if (Utils.IsFileExists(path, () => complete(null, null)) == false)
            return;
        Instantiate();
        Add(Utils.AddAssetBundlePrefix(path), name, complete);
    }

    /// <summary>
    /// One texture whose levels are the resources "0" (the smallest), "1" and so on below the prefix; null, and a line in the log, without "0".
    /// </summary>
    public static Texture? LoadMipMappedTexture(string pathPrefix)
    {
        var images = new List<Texture>();
        while (Resources.Load<Texture>($"{pathPrefix}{images.Count}") is { } image)
            images.Add(image);
        if (images.Count == 0)
        {
            Log.Error($"There are no numbered pictures at \"{pathPrefix}\".");
            return null;
        }

        var largest = images[^1];
        var texture = new Texture(largest.Width, largest.Height, PixelFormat.Rgba8, mips: true) { Name = pathPrefix.TrimEnd('/'), Filter = Filter.Trilinear };
        for (var level = 0; level < Math.Min(images.Count, texture.Levels); level++)
        {
            // The engine shows the levels up to the first that nobody has written.
            var image = images[^(level + 1)];
            if (image.Width != Math.Max(1, largest.Width >> level) || image.Height != Math.Max(1, largest.Height >> level))
            {
                Log.Error($"\"{pathPrefix}{images.Count - 1 - level}\" isn't half as large as the picture after it.");
                break;
            }

            image.Pixels().CopyTo(texture.Pixels(level));
        }

        texture.Upload();
        foreach (var image in images)
            Resources.Release(image);
        return texture;
    }

    /// <summary>Makes the loader's object when there is none. Main thread.</summary>
    public static void Instantiate()
    {
        if (_instance.IsAlive())
            return;
        lock (_gate)
            _actions = [];

        // Whoever asked must get an answer, also when the scene of the first one who did is gone.
        new SceneObject("[TextureLoader]") { SurvivesScenes = true }.Add<TextureLoader>(loader => _instance = loader);
    }

    public static void Add(string path, CompleteDelegate complete)
    {
        lock (_gate)
            _actions.Add(new PathObject(path, null, complete, null));
    }

    public static void Add(string path, string name, CompleteBundleDelegate complete)
    {
        lock (_gate)
            _actions.Add(new PathObject(path, name, null, complete));
    }

    protected override void OnUpdate()
    {
        List<PathObject> actions;
        lock (_gate)
        {
            if (_actions.Count == 0)
                return;
            (actions, _actions) = (_actions, []);
        }

        foreach (var action in actions)
            Run(action.Name == null ? Load(action) : LoadFromBundle(action));
    }

    private static IEnumerator Load(PathObject request)
    {
        var fetching = BackgroundReading.Start(async () => await Read(request.Path).ConfigureAwait(false) is { } file ? Texture.Decode(file) : null);
        yield return fetching;
        request.Complete!(Result(fetching, request.Path));
    }

    private static IEnumerator LoadFromBundle(PathObject request)
    {
        var reading = BackgroundReading.Start(() => AssetBundle.Read(request.Path));
        yield return reading;
        var bundle = Result(reading, request.Path);
        request.CompleteBundle!(bundle?.Load<Texture>(request.Name!), bundle);
    }

    private static T? Result<T>(Task<T?> task, string path) where T : class
    {
        BackgroundReading.Take(task);
        if (task.IsCompletedSuccessfully)
            return task.Result;
        Log.Error($"{path} can't be loaded: {task.Exception?.InnerException?.Message}");
        return null;
    }

    private static async Task<byte[]?> Read(string address)
    {
        if (Utils.IsFilePath(address) || !address.Contains("://", StringComparison.Ordinal))
        {
            using var file = EngineRawLoader.TextureFile.Open(address);
            var bytes = new byte[file.Length];
            await file.ReadExactlyAsync(bytes).ConfigureAwait(false);
            return bytes;
        }

        return Fetch == null ? null : await Fetch(address).ConfigureAwait(false);
    }
}
