using Ostrel.SQLite;

namespace Ostrel.Content;

internal static class Database
{
    public static SQLiteConnection Create(string path, IEnumerable<string> schema)
    {
        var db = new SQLiteConnection(path);
        db.Execute("PRAGMA journal_mode = OFF");
        db.Execute("PRAGMA synchronous = OFF");
        foreach (var statement in schema)
            db.Execute(statement);
        return db;
    }
}
