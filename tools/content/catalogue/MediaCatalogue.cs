using Ostrel.Service.Media;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Makes the database of pictures that belong to objects and events; the program puts into it what a server sends.</summary>
internal static class MediaCatalogue
{
    /// <summary>The language of pictures without words.</summary>
    private const string Language = "en";

    [Step("media", Reads = [EventMaps.Folder], Writes = ["catalogs/media.sqlite"])]
    private static void Make(StepFiles files)
    {
        var path = files.Write("catalogs/media.sqlite");
        Database.Create(path, Schema.Media).Dispose();
        using var store = new SQLiteMediaDB(path);
        foreach (var one in EventMaps.Pictures(files).GroupBy(static it => it.EventId))
            store.UpdateMedia(one.Key, Language, one.GroupBy(static it => it.Type).ToDictionary(static it => it.Key,
                static it => (List<MediaItem<ImageContent>>?)[.. it.Select(static picture => picture.Item)]));
    }
}
