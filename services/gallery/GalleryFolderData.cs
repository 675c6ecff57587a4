namespace Ostrel.Service.Gallery;

/// <summary>A folder of pictures.</summary>
/// <param name="id">Escaped, as it stands in addresses.</param>
public sealed class GalleryFolderData(string id, string sortOrderValue, string name)
{
    public string id { get; } = id;
    public string sortOrderValue { get; } = sortOrderValue;
    public string name { get; } = name;

    /// <summary>The names on the way to it.</summary>
    public List<string> pathComponents { get; } = [.. Uri.UnescapeDataString(id).Split('/')];
    public GalleryFolderData? parentFolder { get; set; }
    public List<GalleryFolderData> subFolders { get; } = [];
}
