using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel.Service.Media;

/// <summary>A stored file of a media item, such as the picture in one size.</summary>
/// <param name="Id">The item's. Files are equal without regard to it.</param>
/// <param name="Width">Pixels.</param>
/// <param name="Height">Pixels.</param>
/// <param name="Length">Bytes.</param>
public sealed record MediaFile(string Id, string FileName, string Etag, int Width, int Height, int Length, string ContentType)
{
    /// <exception cref="FormatException">Something is missing; the message names it.</exception>
    public static MediaFile Parse(string id, JsonNode? node)
    {
        var file = node as JsonObject;
        return new(id, Text("fileName", nameof(FileName)), Text("etag", nameof(Etag)), Number("width", nameof(Width)), Number("height", nameof(Height)),
            Number("length", nameof(Length)), Text("contentType", nameof(ContentType)));

        string Text(string key, string name) =>
            JsonHelper.ParseString(file?[key]) is { Length: > 0 } text ? text : throw new FormatException(name + " is null");
        int Number(string key, string name) =>
            file?[key] is { } value && value.GetValueKind() == JsonValueKind.Number && JsonHelper.ParseInt(value) is { } number
                ? number
                : throw new FormatException(name + " is null");
    }

    public JsonObject ToJson() => new()
    {
        ["fileName"] = FileName,
        ["etag"] = Etag,
        ["width"] = Width,
        ["height"] = Height,
        ["length"] = Length,
        ["contentType"] = ContentType,
    };

    public bool Equals(MediaFile? other) => other != null &&
        (FileName, Etag, Width, Height, Length, ContentType) == (other.FileName, other.Etag, other.Width, other.Height, other.Length, other.ContentType);

    public override int GetHashCode() => HashCode.Combine(FileName, Etag, Width, Height, Length, ContentType);
}
