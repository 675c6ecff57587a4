using System.Text.Json.Nodes;
using Ostrel.Network;
using Ostrel.Service.Media;

namespace Ostrel.Service.Gallery;

/// <summary>The picture gallery of the server: which pictures there are, what they show, and their files, all kept on the disk.</summary>
/// <remarks>Belongs to the main thread. Whatever can't be had is answered with none; without a server that is all, and nobody is told.</remarks>
public sealed partial class GalleryProvider
{
    private const string DatabaseName = "ostrel-gallery-v2", FolderPrefix = "folder_2_";

    private static GalleryProvider? _instance;

    private readonly Dictionary<string, string> _tags = [];
    private readonly List<GalleryFolderData> _folders = [];
    private readonly Dictionary<string, List<string>> _folderMedia = [];
    private readonly Requests<bool> _views = new();

    static GalleryProvider() => Engine.OnReset(() => _instance = null);

    private GalleryProvider() => Directory.CreateDirectory(GalleryDir);

    public static GalleryProvider Instance => _instance ??= new();
    public static string GalleryDir => Path.Combine(Paths.TemporaryCachePath, "Gallery");

    /// <summary>Views and documents lie right behind it.</summary>
    public static string NewServerUrl => Edition.Address("couchServerURL") + "/-/";

    /// <summary>The files of the pictures lie below it.</summary>
    public static string CDNUrl => RemoteConfig.Instance?.GetValue<string>("gallery_cdn") is { Length: > 0 } address
        ? address.TrimEnd('/') : $"{Edition.Address("couchServerURL")}/{DatabaseName}";

    public bool HasTags => _tags.Count > 0;
    public string? GetFolderId(string tag) => _tags.GetValueOrDefault(tag);
    public List<string>? GetFolderMedia(string folderId) => _folderMedia.GetValueOrDefault(folderId);

    /// <param name="tagsUpdated">Gets the folder of each tag.</param>
    public void RequestGalleryTags(Action<Dictionary<string, string>> tagsUpdated) => RequestView("tags/", "tags", () => HasTags, rows =>
    {
        foreach (var row in rows)
            _tags[Text(row, "key")] = FolderId(row);
    }, "Gallery provider: can't parse tags", () => tagsUpdated(_tags));

    public void RequestGalleryFolders(Action<List<GalleryFolderData>> foldersUpdated) => RequestView("folders", "folders", () => _folders.Count > 0, rows =>
    {
        foreach (var row in rows)
            _folders.Add(new(FolderId(row), Text(row, "key"), Text(row, "value")));
    }, "Gallery provider: can't parse tags", () => foldersUpdated(_folders));

    /// <param name="folderUpdated">Gets the ids of its pictures, in order.</param>
    public void RequestGalleryFolderMedia(string folderId, Action<List<string>> folderUpdated) => RequestView("folders/" + folderId, folderId,
        () => _folderMedia.ContainsKey(folderId), rows =>
        {
            var media = _folderMedia[folderId] = [];
            foreach (var row in rows)
                media.Add(Text(row, "id"));
        }, "Gallery provider: can't parse folder json", () => folderUpdated(_folderMedia.GetValueOrDefault(folderId) ?? []));

    /// <summary>The local file of something that the server knows by an id.</summary>
    public static string FolderPath(string id) => Path.Combine(GalleryDir, CacheName.Of(id));

    /// <summary>Asks once in a run whether a view has changed. Without a network the last one counts.</summary>
    private void RequestView(string address, string file, Func<bool> isThere, Action<JsonArray> read, string error, Action callback)
    {
        if (isThere())
        {
            callback();
            return;
        }
        if (!_views.Add(address, _ => callback()))
            return;
        var path = FolderPath(file);
        DownloadFile.LoadWithEtag(NewServerUrl + address, path, _ =>
        {
            if (!isThere() && Utils.ReadAllTextSafe(path) is { } text)
            {
                try
                {
                    read((JsonHelper.ParseToJsonTree(text) as JsonObject)?["rows"] as JsonArray ?? throw new FormatException("There are no rows"));
                }
                catch (FormatException)
                {
                    Log.Error(error);
                    Utils.DeleteFileSafe(path);
                }
            }
            _views.Answer(address, true);
        });
    }

    private static string FolderId(JsonNode? row)
    {
        var id = Text(row, "id");
        return Uri.EscapeDataString(id.StartsWith(FolderPrefix, StringComparison.Ordinal) ? id[FolderPrefix.Length..] : id);
    }

    private static string Text(JsonNode? row, string key) =>
        JsonHelper.ParseString((row as JsonObject)?[key]) ?? throw new FormatException($"A row has no \"{key}\"");
}
