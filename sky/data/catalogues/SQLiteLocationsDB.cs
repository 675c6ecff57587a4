/*
 * Reads and stores cities, their translated names and their sort positions in a SQLite file. A
 * language is first shortened to a column name and checked against the columns of
 * LocationTranslations; then a query joins the three tables, and each Row found becomes a
 * Location. A language without a column takes the plain queries on Location instead. Without a
 * connection reads come back empty or null, and updates do nothing.
 */
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>The cities in their database file. Without the file there are none, and in a language that it lacks they are English.</summary>
public sealed class SQLiteLocationsDB(string? dbPath) : ILocationsDB
{
    /// <summary>
    /// The three tables named here are those that the translated queries join.
    /// </summary>
    internal static readonly CatalogueFile DatabaseFile = new("SQLiteLocationsDB", "locations",
        CatalogueFile.Has("Location", "LocationTranslations", "LocationTranslationsSortIds"));

    private readonly SQLiteConnection? _dbConnection = DatabaseFile.Open(dbPath);
    /// <summary>
    /// Filled by the first GetLanguages and kept from then on, even when empty, so a column added
    /// later is not noticed by this object.
    /// </summary>
    private List<string>? _languages;

    public void Dispose() => _dbConnection?.Dispose();

    /// <summary>An apostrophe before a name is no letter.</summary>
    public List<Location> GetLocations() => Read("SELECT * FROM Location ORDER BY ltrim(Search, '‘’ʻʼ`''');");

    /// <summary>
    /// "fr-CA" is cut to "fr"; if that is a column, the cities come in the order of its sort ids,
    /// otherwise in the order of Search.
    /// </summary>
    public List<Location> GetLocations(string language) => ColumnOf(language) is { } column ? Read(SortedTranslatedLocationsQuery(column)) : GetLocations();

    /// <summary>
    /// The most populous city of the zone comes first.
    /// </summary>
    public List<Location> GetLocationsOfZone(string timeZone) => Read("SELECT * FROM Location WHERE TimeZone = ? ORDER BY Population DESC;", timeZone);

    public Location? GetLocation(int id) => ReadOne(
        "SELECT Location.id, Location.Name, Location.Search, Location.TimeZone, Location.Country, " +
        "Location.Latitude, Location.Longitude, Location.Altitude, Location.Population, Location.AirportType, Location.Region " +
        "FROM Location WHERE Location.id = ?", id);

    /// <summary>
    /// The shared query already ends in a WHERE clause, so the id is added with AND.
    /// </summary>
    public Location? GetLocation(int id, string language) =>
        ColumnOf(language) is { } column ? ReadOne(TranslatedLocationsQuery(column) + " AND Location.id = ? ;", id) : GetLocation(id);

    /// <summary>
    /// The row is replaced as a whole, so the info must hold the names in all languages, not just a
    /// changed one.
    /// </summary>
    public void UpdateLocationTranslations(LocationTranslations info) => _dbConnection?.InsertOrReplace(info);
    public void UpdateLocation(Location location) => _dbConnection?.InsertOrReplace(Row.Of(location));
    public void UpdateLocationTranslationsSortIds(LocationTranslationsSortIds info) => _dbConnection?.InsertOrReplace(info);

    /// <summary>
    /// The table's own columns tell the languages: id, de and zh_CN give "de" and "zh_CN".
    /// </summary>
    public List<string> GetLanguages() => _languages ??= _dbConnection?.Query<LanguageName>("SELECT name FROM pragma_table_info('LocationTranslations');")
        .Select(row => row.Name ?? "").Where(name => name is not ("" or "id")).ToList() ?? [];

    /// <summary>All but the two kinds of Chinese go by their first two letters.</summary>
    public static string LocationLanguageFix(string language) => language switch
    {
        "zh_CN" or "zh_TW" or { Length: < 2 } => language,
        _ when language.StartsWith("zh", StringComparison.Ordinal) => "zh_TW",
        _ => language[..2],
    };

    // Null stands for English. The column becomes part of the statement: only names that the file itself has may come there.
    private string? ColumnOf(string language) => LocationLanguageFix(language) is var column && GetLanguages().Contains(column) ? column : null;

    /// <summary>
    /// These are inner joins: a city comes out only if it has a row in all three tables.
    /// </summary>
    private static string TranslatedLocationsQuery(string column) =>
        "SELECT Location.Search, Location.TimeZone,Location.Country, Location.Latitude, " +
        "Location.Longitude, Location.Altitude,Location.Population, Location.AirportType, Location.Region, " +
        $"LocationTranslations.{column} as Name, LocationTranslations.id FROM Location,LocationTranslations,LocationTranslationsSortIds " +
        "WHERE Location.id = LocationTranslations.id AND Location.id = LocationTranslationsSortIds.id";

    private static string SortedTranslatedLocationsQuery(string column) => $"{TranslatedLocationsQuery(column)} ORDER BY LocationTranslationsSortIds.{column}";

    /// <summary>
    /// The list and single reads all end here, so a missing connection becomes an empty list in one
    /// place.
    /// </summary>
    private List<Location> Read(string query, params ReadOnlySpan<object?> args) =>
        _dbConnection?.Query<Row>(query, args).ConvertAll(static row => row.ToLocation()) ?? [];

    /// <summary>
    /// No matching row gives null. The lambda ignores its argument because Read uses the same
    /// connection from the field.
    /// </summary>
    private Location? ReadOne(string query, int id) => _dbConnection?.Try(_ => Read(query, id).FirstOrDefault());

    private sealed class LanguageName
    {
        public string? Name { get; set; }
    }

    /// <summary>
    /// The attribute ties this class to the Location table. A further column has to be added to Of,
    /// to ToLocation and to both queries that list their columns.
    /// </summary>
    [Table("Location")]
    private sealed class Row
    {
        [PrimaryKey]
        public int Id { get; set; }
        public string? Name { get; set; }
        public string? Search { get; set; }
        public string? TimeZone { get; set; }
        public string? Country { get; set; }
        public double Latitude { get; set; }
        public double Longitude { get; set; }
        public double Altitude { get; set; }
        public int Population { get; set; }
        public int AirportType { get; set; }
        public string? Region { get; set; }

        public static Row Of(Location location) => new()
        {
            Id = location.Id,
            Name = location.Name,
            Search = location.Search,
            TimeZone = location.TimeZone,
            Country = location.Country,
            Latitude = location.Latitude,
            Longitude = location.Longitude,
            Altitude = location.Altitude,
            Population = location.Population,
            AirportType = location.AirportType,
            Region = location.Region,
        };

        /// <summary>
        /// Region is not among the constructor's arguments here, so it is set afterwards.
        /// </summary>
        public Location ToLocation() => new(Id, Name, Search, TimeZone, Country, Latitude, Longitude, Altitude, Population, AirportType) { Region = Region };
    }
}
