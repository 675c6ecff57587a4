namespace Ostrel.Sky;

/// <summary>The one index of pictures of the program.</summary>
public static class MediaDB
{
    private static readonly SharedDatabase<IMediaDB> _shared = new(() => Create(null));

    public static IMediaDB Instance => _shared.Instance;

    /// <summary>The shipped one without a path.</summary>
    public static IMediaDB Create(string? dbPath) => new SQLiteMediaDB(dbPath);
}
