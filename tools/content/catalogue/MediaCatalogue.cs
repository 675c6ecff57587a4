namespace Ostrel.Content;

/// <summary>Makes the database of pictures that belong to objects: an empty one, into which the program puts what a server sends.</summary>
internal static class MediaCatalogue
{
    [Step("media", Writes = ["catalogs/media.sqlite"])]
    private static void Make(StepFiles files) => Database.Create(files.Write("catalogs/media.sqlite"), Schema.Media).Dispose();
}
