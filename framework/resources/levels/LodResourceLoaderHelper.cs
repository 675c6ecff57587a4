using System.Globalization;

namespace Ostrel;

/// <summary>Makes names, paths and addresses of what a <see cref="LodResourceLoader"/> is asked for, and holds its settings.</summary>
/// <remarks>
/// A path or address is null when the name would lead out of its folder.
/// The kind is the type of the asset: only meshes and templates have folders of their own.
/// </remarks>
public sealed class LodResourceLoaderHelper
{
    private const string MeshFolder = "Mesh";
    private const string TemplateFolder = "Template";

    static LodResourceLoaderHelper() => Engine.OnReset(() => Download = null);

    /// <summary>Fetches an address into a file unless that exists already, and tells on a later frame whether the file is there.</summary>
    /// <remarks>The part of the program that speaks with servers sets it; until then every download fails.</remarks>
    public static Action<string, string, Action<bool>>? Download { get; set; }

    public IReadOnlyList<ResourceSourceType> MeshSourceTypePriorityList { get; set; } =
        [ResourceSourceType.EngineResource, ResourceSourceType.StreamingAssetsAssetBundle, ResourceSourceType.LocalAssetBundle];

    public IReadOnlyList<ResourceSourceType> TextureSourceTypePriorityList { get; set; } =
    [
        ResourceSourceType.EngineResource, ResourceSourceType.StreamingAssetsAssetBundle, ResourceSourceType.StreamingAssetsFile,
        ResourceSourceType.LocalAssetBundle, ResourceSourceType.LocalFile,
    ];

    public ResourceSourceType? DefaultMeshSourceType { get; set; }

    public ResourceSourceType? DefaultTextureSourceType { get; set; }

    /// <summary>Address of the content server; empty where a deployment has none.</summary>
    public string DefaultServerPrefix { get => field ?? Paths.ServerURL; set; }

    public string DefaultTextureFileFormat { get; set; } = "dds";

    /// <summary>Whether lower levels are tried when one is missing.</summary>
    public bool ResourceLODLookupEnabled { get; set; } = true;

    public IReadOnlyList<int> ResourceLookupSortedLODList { get; set; } = [.. Enumerable.Range(0, 17)];

    public IReadOnlyList<string> MaterialTextureNames { get; set; } =
    [
        "Main", "Night", "Clouds", "Bump", "Horizon", "CloudsGlossLight", "Detail", "DetailL", "DetailR", "Shadow", "Flow", "Activity", "FlowActivity",
        "Light",
    ];

    public System.Numerics.Vector2? DefaultMaterialTextureOffset { get; set; }

    public System.Numerics.Vector2? DefaultMaterialTextureScale { get; set; }

    /// <summary>The material property that holds a texture.</summary>
    public static string GetShaderTextureName(string textureName) => $"_{textureName}Tex";

    /// <summary>"A/B" and "Night" give "A/Night/B".</summary>
    public static string InsertItemBeforeLast(string path, string item)
    {
        var last = path.LastIndexOf('/');
        return $"{path[..(last + 1)]}{item}/{Path.GetFileNameWithoutExtension(path)}";
    }

    public static string CombineMaterialTextureName(string name, string textureName) => InsertItemBeforeLast(name, textureName);

    public static string InsertResourceTypeBeforeLastIfNeeded(string path, Type kind) =>
        kind == typeof(Mesh) ? InsertItemBeforeLast(path, MeshFolder) :
        kind == typeof(Template) ? InsertItemBeforeLast(path, TemplateFolder) : path;

    /// <summary>"A/B" at level 2 is "A/B02".</summary>
    public static string CombineNameWithLOD(string name, int? lod) => lod == null ? name : name + lod.Value.ToString("00", CultureInfo.InvariantCulture);

    /// <summary>The edge in pixels at which a texture file is read: 128 at level 0.</summary>
    public static int LODToDesiredSize(int lod) => 1 << (lod + 7);

    public static string GetEngineResourcePath(string name) => name;

    public string? GetFileStreamingAssetsPath(string name, string? format, Type kind) => Utils.ShippedPath(FileName(name, format, kind));

    public string GetFileServerUri(string name, string? format, string? prefix, Type kind) => Join(Prefix(prefix), FileName(name, format, kind));

    public string? GetFileInPersistentDataPath(string name, string? format, Type kind) =>
        Utils.ResolveName(Paths.PersistentDataPath, FileName(name, format, kind));

    public static string? GetAssetBundleStreamingAssetsPath(string name, Type kind) =>
        Utils.GetAssetBundlesPath(InsertResourceTypeBeforeLastIfNeeded(name, kind));

    public string GetAssetBundleServerUri(string name, string? prefix, Type kind) =>
        Join(Join(Prefix(prefix), "AssetBundles"), InsertResourceTypeBeforeLastIfNeeded(name, kind));

    public static string? GetAssetBundleInPersistentDataPath(string name, Type kind) =>
        Utils.ResolveName(Paths.PersistentDataPath, Utils.ChangeExtension(InsertResourceTypeBeforeLastIfNeeded(name, kind), Utils.BundleExtension));

    /// <summary>A whole path that someone has put together: below the shipped files when it is relative, else in one of the program's own folders.</summary>
    internal static string? CheckFullName(string path)
    {
        if (!Path.IsPathRooted(path))
            return Utils.ShippedPath(path);
        if (Utils.IsOwnPath(path))
            return path;
        Log.Error($"\"{path}\" lies in no folder of the program.");
        return null;
    }

    /// <summary>From the wanted level downwards, then without any.</summary>
    public IEnumerable<int?> EnumerateLodsToLookup(int wanted)
    {
        for (var i = ResourceLookupSortedLODList.Count - 1; i >= 0; i--)
        {
            if (ResourceLookupSortedLODList[i] <= wanted)
                yield return ResourceLookupSortedLODList[i];
        }

        yield return null;
    }

    /// <summary>Where a resource of that kind is looked for when nobody says it.</summary>
    internal IReadOnlyList<ResourceSourceType> Sources(Type kind)
    {
        var usual = kind == typeof(Mesh) ? DefaultMeshSourceType : kind == typeof(Texture) ? DefaultTextureSourceType : null;
        return usual != null ? [usual.Value] : kind == typeof(Mesh) ? MeshSourceTypePriorityList : kind == typeof(Texture) ? TextureSourceTypePriorityList : [];
    }

    private string FileName(string name, string? format, Type kind) =>
        Utils.ChangeExtension(InsertResourceTypeBeforeLastIfNeeded(name, kind), string.IsNullOrEmpty(format) ? DefaultTextureFileFormat : format);

    private string Prefix(string? prefix) => string.IsNullOrEmpty(prefix) ? DefaultServerPrefix : prefix;

    private static string Join(string start, string end) => start.Length == 0 || start.EndsWith('/') ? start + end : $"{start}/{end}";
}
