using Ostrel.Sky;

namespace Ostrel.Service.NewsFeed;

/// <summary>The one store of articles of the program.</summary>
public static class NewsFeedDB
{
    private static readonly SharedDatabase<INewsFeedDB> _shared = new(() => Create(null));

    public static INewsFeedDB Instance => _shared.Instance;

    /// <summary>The English articles among the shipped files.</summary>
    public static string DbFilename => SQLiteNewsFeedDB.DatabaseFile.CombineDbFilename(null);
    public static string CombineInBundleDbPath => SQLiteNewsFeedDB.DatabaseFile.CombineInBundleDbPath();

    /// <summary>This version's own without a path.</summary>
    public static INewsFeedDB Create(string? dbPath) => new SQLiteNewsFeedDB(dbPath);
}
