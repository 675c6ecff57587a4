using System.Globalization;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>Where a photo's files are. Each photo has a folder of its own, named by its id, which begins with the time at which it was taken.</summary>
public static class DataHelper
{
    public const string IdPrefix = "photo_";
    private const string TimeFormat = "yyyyMMddHHmmssfffffff";

    public static string RootFolderPath => Path.Combine(Folders.PersistentOfUser, "PhotoEditor");

    public static string CreateId() =>
        string.Create(CultureInfo.InvariantCulture, $"{IdPrefix}{WallClock.Utc.ToString(TimeFormat, CultureInfo.InvariantCulture)}_{Guid.NewGuid():D}");

    /// <summary>Ids become names of folders that are also deleted: none may lead out of the photos' own, or to all of them.</summary>
    public static bool IsId(string? id) => id is { Length: > 6 and < 128 } && id.StartsWith(IdPrefix, StringComparison.Ordinal)
        && id.AsSpan().IndexOfAnyExcept(Letters) < 0;

    /// <summary>By its id; 0 when that has another form.</summary>
    public static double TakenJd(string id) => id.Length > IdPrefix.Length + TimeFormat.Length && DateTime.TryParseExact(
        id.AsSpan(IdPrefix.Length, TimeFormat.Length), TimeFormat, CultureInfo.InvariantCulture,
        DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal,
        out var taken) ? AstroDate.Convert(taken)?.Jd ?? 0 : 0;

    /// <summary>It has a picture; whatever else is missing has usual values.</summary>
    public static bool IsPhotoValid(string? id) => IsId(id) && File.Exists(ImagePath(id!, TextureType.Image));

    /// <exception cref="ArgumentException">This is no id.</exception>
    public static string PhotoFolderPath(string id) =>
        IsId(id) ? Path.Combine(RootFolderPath, id) : throw new ArgumentException("This is no photo's id", nameof(id));

    public static string ImagePath(string id, TextureType type) => Path.Combine(PhotoFolderPath(id), ImageFileName(type));

    // The others are asked with the folder: that of a new photo doesn't have its name yet.
    public static string ThumbnailFolderPath(string folder) => Path.Combine(folder, "Thumbnails");

    /// <param name="width">Pixels.</param>
    public static string ThumbnailPath(string folder, int width, int height) =>
        Path.Combine(ThumbnailFolderPath(folder), string.Create(CultureInfo.InvariantCulture, $"thumbnail_{width}_{height}.png"));

    public static string MetadataPath(string folder, string? metaName) => Path.Combine(folder, "Metadata", metaName + ".json");

    public static string ImageFileName(TextureType type) => "image" + ImageFilePostfix(type) + ".png";

    public static string ImageFilePostfix(TextureType type) => type switch
    {
        TextureType.Ar => "_ar",
        TextureType.SkyMask => "_sky_mask",
        TextureType.AiSkyMask => "_ai_sky_mask",
        _ => "",
    };

    private static System.Buffers.SearchValues<char> Letters { get; } =
        System.Buffers.SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-");
}
