using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>The cities in their database file. Without the file there are none.</summary>
public sealed class SQLiteLocationsDB(string? dbPath) : ILocationsDB
{
    private const string English = "en";
    private const string Columns = "l.id, l.Search, l.TimeZone, l.Country, l.Latitude, l.Longitude, l.Altitude, l.Population, l.AirportType";

    private static readonly CatalogueFile DatabaseFile = new("SQLiteLocationsDB", "locations", copiedOnlyByNewVersions: false);

    private readonly SQLiteConnection? _dbConnection = DatabaseFile.Open(dbPath);
    private List<string>? _languages;

    public void Dispose() => _dbConnection?.Dispose();

    public List<Location>? GetLocations(string language)
    {
        var column = LocationLanguageFix(language);
        if (column == English) return Read($"SELECT {Columns}, l.Name FROM Location l ORDER BY l.Search");
        return GetLanguages().Contains(column) ? Read(
            $"SELECT {Columns}, t.{column} AS Name FROM Location l JOIN LocationTranslations t ON t.id = l.id JOIN LocationTranslationsSortIds s ON s.id = l.id ORDER BY s.{column}") : null;
    }

    public Location? GetLocation(int id, string language)
    {
        var column = LocationLanguageFix(language);
        try
        {
            // Only names that the file has come into the statement.
            return (column != English && GetLanguages().Contains(column)
                ? Read($"SELECT {Columns}, t.{column} AS Name FROM Location l JOIN LocationTranslations t ON t.id = l.id WHERE l.id = ?", id)
                : Read($"SELECT {Columns}, l.Name FROM Location l WHERE l.id = ?", id)).FirstOrDefault();
        }
        catch (Microsoft.Data.Sqlite.SqliteException)
        {
            return null;
        }
    }

    public List<string> GetLanguages() => _languages ??= _dbConnection?.Query<LanguageName>("SELECT name FROM pragma_table_info('LocationTranslations');")
        .Select(row => row.name ?? "").Where(name => name is not ("" or "id")).ToList() ?? [];

    /// <summary>The column of a language: all but the two kinds of Chinese go by their first two letters.</summary>
    internal static string LocationLanguageFix(string language) => language is "zh_CN" or "zh_TW" ? language : language.Length < 2 ? English : language[..2] is var code && code == "zh" ? "zh_TW" : code;

    private List<Location> Read(string query, params ReadOnlySpan<object?> args) => _dbConnection?.Query<Row>(query, args).ConvertAll(static row =>
        new Location(row.id, row.Name, row.Search, row.TimeZone, row.Country, row.Latitude, row.Longitude, row.Altitude, row.Population, row.AirportType)) ?? [];

    private sealed class LanguageName
    {
        public string? name { get; set; }
    }

    private sealed class Row
    {
        public int id { get; set; }
        public string? Name { get; set; }
        public string? Search { get; set; }
        public string? TimeZone { get; set; }
        public string? Country { get; set; }
        public double Latitude { get; set; }
        public double Longitude { get; set; }
        public double Altitude { get; set; }
        public int Population { get; set; }
        public int AirportType { get; set; }
    }
}
