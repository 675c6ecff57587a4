using Ostrel.Network;
using Ostrel.Service.Media;

namespace Ostrel.Content;

/// <summary>Describes a picture of our own that lies in the built content, in one or more sizes.</summary>
internal static class ShippedPicture
{
    private static readonly Copyright[] _credit = [new("Tavoro", null)];

    /// <param name="folder">Of the content.</param>
    /// <param name="files">With their widths and heights.</param>
    public static MediaItem<ImageContent> Of(string id, string folder, IEnumerable<(string File, int Width, int Height)> files) =>
        new(id, new("en", null, null, _credit, $"{ShippedFiles.Address}{folder}/",
            [.. files.Select(it => Describe(id, it.File, it.Width, it.Height))], null, null));

    private static MediaFile Describe(string id, string file, int width, int height)
    {
        var bytes = File.ReadAllBytes(file);
        var name = Path.GetFileName(file);
        return new(id, name, ShippedFiles.Etag(bytes), width, height, bytes.Length, ShippedFiles.ContentType(name));
    }
}
