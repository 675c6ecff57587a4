using System.Text.Json.Nodes;
using Ostrel.SQLite;

namespace Ostrel.Content;

/// <summary>
/// Makes what the search offers where no server says it, in the form of a server's answer: a list for each month, and words in each language.
/// </summary>
internal static class Featured
{
    private const string Catalogue = "catalogs/sky_objects.sqlite", Table = "tables/featured.tsv";

    // What people look for first. Each finds something in every language, since it is a name there.
    private static readonly string[] _words =
        ["name_Moon", "name_Mars", "name_Jupiter", "name_Ori", "name_Sirius", "name_Pleiades", "name_Perseids", "shortname_ISS"];

    // The kind as a server writes it, and the table that knows the tags.
    private static readonly (string Column, string Type, string Table)[] _columns = [("Constellation", "Constellation", "constellation"),
        ("Star", "Star", "star"), ("cluster", "DeepSpace", "deepSpace"), ("nebula", "DeepSpace", "deepSpace"), ("MeteorShower", "MeteorShower", "meteor")];

    [Step("featured",
        Reads = [Table, Catalogue, NewsCatalogue.Table, "Localization/de_name.strings", "Localization/en_name.strings", "Localization/es_name.strings",
            "Localization/fr_name.strings", "Localization/it_name.strings", "Localization/ja_name.strings", "Localization/ko_name.strings",
            "Localization/nl_name.strings", "Localization/pt_name.strings", "Localization/ru_name.strings", "Localization/zh_name.strings",
            "Localization/zh_CN_name.strings"], Writes = ["catalogs/featured.json"])]
    private static void Make(StepFiles files)
    {
        using var db = new SQLiteConnection(files.Read(Catalogue), readOnly: true);
        var always = new List<JsonObject>();

        // Those that the program brings stay fresh, however old they are.
        var articles = new Sheet(files.Read(NewsCatalogue.Table)).Rows().Select(row => row["id"]).ToList();
        var months = new JsonArray();
        foreach (var row in new Sheet(files.Read(Table)).Rows().OrderByDescending(row => row["month"] == "always"))
        {
            if (row["month"] == "always")
            {
                always.AddRange(_columns.Select(column =>
                    row[column.Column] is var tag && tag == "ISS" ? Node("Satellite", "satellite", tag) : Node("Planet", "planet", tag)));
                continue;
            }
            List<JsonObject> nodes = [.. _columns.Select(column => Node(column.Type, column.Table, row[column.Column])),
                .. always.Select(node => (JsonObject)node.DeepClone())];
            months.Add(new JsonObject
            {
                ["featuredNodes"] = new JsonArray([.. nodes]),
                ["visibleTonightSkyObjects"] = new JsonArray([.. nodes.Select(node => node.DeepClone())]),
                ["evergreenNews"] = new JsonArray([.. articles.Select(static id => new JsonObject { ["id"] = id })]),
            });
        }
        var words = new JsonObject();
        foreach (var (language, _) in Names.Languages)
        {
            var names = StringList.Read(File.ReadAllText(files.Read($"Localization/{language}_name.strings")));
            words[language] = new JsonArray([.. _words.Select(key => JsonValue.Create(names[key] ?? throw new StepException($"{language} has no {key}")))]);
        }
        File.WriteAllText(files.Write("catalogs/featured.json"),
            Json.Serialize(new JsonObject { ["popularSearchQueries"] = words, ["months"] = months }, indented: true));

        JsonObject Node(string type, string table, string tag) =>
            db.ExecuteScalar<int?>($"SELECT min(id) FROM {table} WHERE l10nTag = ?", tag) is { } id
                ? new() { ["__typename"] = type, ["id"] = id }
                : throw new StepException($"{Table}: nothing in the catalogue is called {tag}");
    }
}
