using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>Reads and writes what a photo knows of its sky: a file for each part.</summary>
/// <remarks>Parts that tell of the moment of capture are written once, so every later change can be taken back. Any thread.</remarks>
internal static class MetadataProvider
{
    /// <summary>What isn't there, or can't be read, has the values of a new profile.</summary>
    /// <param name="folder">The photo's.</param>
    public static T Load<T>(string folder) where T : struct, IMetadata<T> =>
        typeof(T) == typeof(FullMetadata) ? (T)(object)LoadAll(folder) : Read<T>(folder);

    /// <exception cref="IOException">The disk is full, or there is another reason that the user should know.</exception>
    /// <exception cref="UnauthorizedAccessException">The folder can't be written to.</exception>
    public static void Save<T>(string folder, T metadata) where T : struct, IMetadata<T>
    {
        if (metadata is FullMetadata all)
            SaveChanges(folder, all, folder);
        else
            Save(folder, metadata, folder);
    }

    /// <summary>Writes what may change into another folder than the photo's.</summary>
    /// <inheritdoc cref="Save{T}(string, T)" path="/exception"/>
    public static void SaveChanges(string folder, in FullMetadata all, string photo)
    {
        Save(folder, all.General, photo);
        Save(folder, all.Constellations, photo);
        Save(folder, all.Sky, photo);
        Save(folder, all.Tools, photo);
        Save(folder, all.Timelapse, photo);
        Save(folder, all.Ar, photo);
        Save(folder, all.Other, photo);
        Save(folder, all.VisibleObjects, photo);
    }

    private static void Save<T>(string folder, T metadata, string photo) where T : struct, IMetadata<T>
    {
        if (!(T.IsOfCapture && File.Exists(PathOf<T>(photo))))
            AtomicFile.Write(PathOf<T>(folder), Json.Serialize(metadata.ToJson()));
    }

    private static FullMetadata LoadAll(string folder) => new(
        Read<GeneralMetadata>(folder), Read<ConstellationsMetadata>(folder), Read<SkyMetadata>(folder), Read<ToolsMetadata>(folder),
        Read<TimelapseMetadata>(folder), Read<ArMetadata>(folder), Read<VisibleObjectsMetadata>(folder), Read<OtherMetadata>(folder));

    private static T Read<T>(string folder) where T : struct, IMetadata<T>
    {
        var hasCamera = File.Exists(Path.Combine(folder, DataHelper.ImageFileName(TextureType.Ar)));
        var (record, path) = (T.Usual(DataHelper.TakenJd(Path.GetFileName(folder)), hasCamera), PathOf<T>(folder));
        if (Utils.ReadAllTextSafe(path) is not { } text)
            return record;
        try
        {
            if (Json.Parse(text) is JsonObject json)
                record.FillFromJson(json);
        }
        catch (Exception e) when (e is System.Text.Json.JsonException or FormatException or ArgumentException)
        {
            Log.Error($"PhotoEditorMetadataProvider.Read(): {path}: {e.Message}");
        }

        return record;
    }

    private static string PathOf<T>(string folder) where T : struct, IMetadata<T> => DataHelper.MetadataPath(folder, T.FileName);
}
