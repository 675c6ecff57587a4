/*
 * Turns one attempt, a name with a level and a source, into an asset. LoadFromSource picks the
 * place by SourceType, works out a path or address and passes it to the loader for engine
 * resources, bundles or texture files; downloads go through Fetch first and then on as local
 * files. Each asset carries the action that gives it back to where it came from. A null answer
 * makes Find go on to its next attempt.
 */
namespace Ostrel;

// The seven places from which a mesh, a texture or a template comes. Each answers once, with null when it doesn't have it.
public sealed partial class LodResourceLoader
{
    private void LoadFromSource<T>(LodSimpleResourceLoadParams wanted, Action<LodAsset<T>?> done) where T : class
    {
        // This name, made with the level, serves engine resources and bundles. The file cases take
        // wanted.Name instead, as one file serves all levels.
        var name = LodResourceLoaderHelper.CombineNameWithLOD(wanted.Name ?? "", wanted.Lod);
        if (name.Length == 0 && string.IsNullOrEmpty(wanted.CustomFullName))
        {
            done(null);
            return;
        }

        switch (wanted.SourceType)
        {
            case ResourceSourceType.EngineResource:
                LoadAssetAsEngineResourceAsync(wanted, name, done);
                break;
            case ResourceSourceType.StreamingAssetsAssetBundle:
                LoadBundle(wanted, FullName(wanted) ?? LodResourceLoaderHelper.GetAssetBundleStreamingAssetsPath(name, typeof(T)), done);
                break;
            case ResourceSourceType.LocalAssetBundle:
                LoadAssetAsLocalAssetBundleAsync(wanted, name, done);
                break;
            case ResourceSourceType.DownloadableAssetBundle:
                // The custom name is only the address here. The bundle is stored under the path
                // made from name and level, and once it is there it is loaded without a download.
                Fetch(
                    wanted.CustomFullName ?? Helper.GetAssetBundleServerUri(name, null, typeof(T)),
                    LodResourceLoaderHelper.GetAssetBundleInPersistentDataPath(name, typeof(T)),
                    path => LoadBundle(wanted, path, done));
                break;
            // Only textures can come from plain files; a mesh or template with a file source falls
            // to the default and gets null.
            case ResourceSourceType.StreamingAssetsFile when typeof(T) == typeof(Texture):
                LoadTextureFile(wanted, FullName(wanted) ?? Helper.GetFileStreamingAssetsPath(wanted.Name!, Format(wanted), typeof(T)), done);
                break;
            case ResourceSourceType.LocalFile when typeof(T) == typeof(Texture):
                LoadTextureFile(wanted, FullName(wanted) ?? Helper.GetFileInPersistentDataPath(wanted.Name!, Format(wanted), typeof(T)), done);
                break;
            // Needs a name even beside a custom address, because the local path is made from it.
            case ResourceSourceType.DownloadableFile when typeof(T) == typeof(Texture) && !string.IsNullOrEmpty(wanted.Name):
                Fetch(
                    wanted.CustomFullName ?? Helper.GetFileServerUri(wanted.Name, Format(wanted), null, typeof(T)),
                    Helper.GetFileInPersistentDataPath(wanted.Name, Format(wanted), typeof(T)),
                    path => LoadTextureFile(wanted, path, done));
                break;
            default:
                done(null);
                break;
        }
    }

    /// <summary>
    /// wanted.Lod is the level of this attempt, so the asset tells the level that was really found,
    /// which may be lower than the one asked for.
    /// </summary>
    private static void LoadAssetAsEngineResourceAsync<T>(LodSimpleResourceLoadParams wanted, string name, Action<LodAsset<T>?> done) where T : class =>
        EngineResourcesLoader.LoadAsync<T>(wanted.CustomFullName ?? LodResourceLoaderHelper.GetEngineResourcePath(name), resource =>
            done(resource == null ? null : new LodAsset<T>(resource, wanted.Name, wanted.Lod, () => EngineResourcesLoader.Unload(resource))));

    /// <summary>A bundle of the user's folder may be named by a path without its level and ending.</summary>
    private static void LoadAssetAsLocalAssetBundleAsync<T>(LodSimpleResourceLoadParams wanted, string name, Action<LodAsset<T>?> done) where T : class
    {
        if (wanted.CustomFullName is not { Length: > 0 } custom)
        {
            LoadBundle(wanted, LodResourceLoaderHelper.GetAssetBundleInPersistentDataPath(name, typeof(T)), done);
            return;
        }

        // The ending is cut before the level is added, so that the level stands before the bundle
        // ending and not after the one given.
        custom = $"{LodResourceLoaderHelper.CombineNameWithLOD(Path.ChangeExtension(custom, null), wanted.Lod)}.{Utils.BundleExtension}";
        // A relative path is taken from the persistent data folder; a rooted one has to pass
        // CheckFullName, and null from there ends as a miss in LoadBundle.
        LoadBundle(wanted, Path.IsPathRooted(custom)
            ? LodResourceLoaderHelper.CheckFullName(custom)
            : Utils.ResolveName(Paths.PersistentDataPath, custom), done);
    }

    private static void LoadBundle<T>(LodSimpleResourceLoadParams wanted, string? path, Action<LodAsset<T>?> done) where T : class
    {
        // Asked here, a missing level costs no frame.
        if (path == null || !File.Exists(path))
        {
            done(null);
            return;
        }

        // The asset is looked up by the file's own name: a bundle at "packs/rock" with any ending
        // must hold an asset called "rock".
        AssetBundleLoader.LoadAsset<T>(path, Path.GetFileNameWithoutExtension(path), asset =>
            done(asset == null ? null : new LodAsset<T>(asset, wanted.Name, wanted.Lod, () => AssetBundleLoader.UnloadAsset(asset))));
    }

    /// <summary>Texture files hold all levels, so they are read at one.</summary>
    private static void LoadTextureFile<T>(LodSimpleResourceLoadParams wanted, string? path, Action<LodAsset<T>?> done) where T : class
    {
        // Without a level there is no size to read at, so the answer is null.
        if (path == null || wanted.Lod == null || !TextureManager.Instance.FileExists(path))
        {
            done(null);
            return;
        }

        var name = Path.ChangeExtension(path, null);
        var size = LodResourceLoaderHelper.LODToDesiredSize(wanted.Lod.Value);
        TextureManager.Instance.GetTexture(name, size, texture =>
        {
            // The reference is taken at once, not in the delayed call below, so the picture is
            // held while the answer waits. RemoveRef must get the same name and size.
            if (texture != null)
                TextureManager.Instance.AddRef(name, size, texture);
            Dispatcher.Add(() =>
                done(texture == null
                    ? null
                    : new LodAsset<T>((T)(object)texture, wanted.Name, wanted.Lod, () => TextureManager.Instance.RemoveRef(name, size))));
        });
    }

    /// <summary>Goes on with the local file once it is there, or with null.</summary>
    private static void Fetch(string address, string? path, Action<string?> next)
    {
        // A null path or a file that is there goes on inside the call. Otherwise the download
        // decides, and with no download set null follows through the Dispatcher.
        if (path == null || File.Exists(path))
            next(path);
        else if (LodResourceLoaderHelper.Download is { } download)
            download(address, path, isThere => next(isThere ? path : null));
        else
            Dispatcher.Add(() => next(null));
    }

    /// <summary>
    /// Null means that no custom name was given, and the standard path is used. A refused one
    /// becomes "", which keeps ?? from falling back to that path.
    /// </summary>
    private static string? FullName(LodSimpleResourceLoadParams wanted) =>
        string.IsNullOrEmpty(wanted.CustomFullName) ? null : LodResourceLoaderHelper.CheckFullName(wanted.CustomFullName) ?? "";

    private static string? Format(LodSimpleResourceLoadParams wanted) => (wanted as LodTextureLoadParams)?.TextureFormat;
}
