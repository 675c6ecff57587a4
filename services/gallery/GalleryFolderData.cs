namespace Ostrel.Service.Gallery;

/// <summary>A folder of pictures.</summary>
/// <param name="id">Escaped, as it stands in addresses.</param>
public sealed class GalleryFolderData(string id, string sortOrderValue, string name)
{
    public string Id { get; } = id;
    public string SortOrderValue { get; } = sortOrderValue;
    public string Name { get; } = name;

    /// <summary>The names on the way to it.</summary>
    public List<string> PathComponents { get; } = [.. Uri.UnescapeDataString(id).Split('/')];
    public GalleryFolderData? ParentFolder { get; set; }
    public List<GalleryFolderData> SubFolders { get; } = [];
}
