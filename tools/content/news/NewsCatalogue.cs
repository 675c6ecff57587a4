/*
 * Turns the table of articles and the folder of their texts into one database for each language,
 * with the articles, the sky objects they name and their calendar events. Make checks the folders
 * first, then opens three catalogues read-only and fills one database after another. RowOf builds
 * an article's row from its text and gets picture data through a delegate, while FindObject,
 * FindPicture and HasEvent look up what the table refers to. What can't be resolved ends the step
 * with an exception, except for a missing translation, which falls back to English, and an event
 * from before the calendar, which is left out.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Ostrel.Service.NewsFeed;
using Ostrel.SQLite;

namespace Ostrel.Content;

/// <summary>Makes the databases of the articles that the program brings, one for each language. An article that isn't translated yet stays English.</summary>
internal static partial class NewsCatalogue
{
    public const string Table = Folder + "/articles.tsv";

    private const string Folder = "news", English = "en";
    private const string Objects = "catalogs/sky_objects.sqlite", Events = "catalogs/calendar_events.sqlite", Media = "catalogs/media.sqlite";

    // How much one reads in a minute.
    private const int Words = 200, Ideographs = 450;

    // The kind as a server writes it, and the table that knows the tags.
    private static readonly Dictionary<string, string> _kinds = new()
    {
        ["Planet"] = "planet",
        ["Dwarf"] = "dwarf",
        ["Asteroid"] = "asteroid",
        ["Comet"] = "comet",
        ["Satellite"] = "satellite",
        ["Star"] = "star",
        ["Constellation"] = "constellation",
        ["DeepSpace"] = "deepSpace",
        ["MeteorShower"] = "meteor",
    };

    private sealed class Picture
    {
        public string? SourceUrl { get; set; }
        public string? Copyrights { get; set; }
        public string? Thumbnails { get; set; }
    }

    /// <summary>
    /// Attribute arguments must be constants, so the outputs are spelled out here, while Make
    /// derives its file names from Names.Languages. The two have to be kept in step when a language
    /// is added.
    /// </summary>
    [Step("news", Reads = [Folder, Objects, Events, Media],
        Writes = ["catalogs/news.sqlite", "catalogs/news_de.sqlite", "catalogs/news_es.sqlite", "catalogs/news_fr.sqlite", "catalogs/news_it.sqlite",
            "catalogs/news_ja.sqlite", "catalogs/news_ko.sqlite", "catalogs/news_nl.sqlite", "catalogs/news_pt.sqlite", "catalogs/news_ru.sqlite",
            "catalogs/news_zh-CN.sqlite", "catalogs/news_zh-TW.sqlite"],
        Code = ["sky/data/news", "tools/content/catalogue/Database.cs", "tools/content/catalogue/Schema.cs", "tools/content/catalogue/Sheet.cs"])]
    private static void Make(StepFiles files)
    {
        var languages = Names.Languages.Select(static it => it.Column.Replace('_', '-')).ToList();
        var folder = files.Read(Folder);
        var articles = new Sheet(files.Read(Table)).Rows().ToList();
        // "topics" is a folder of texts without a row in the table, so its name is added by hand.
        // The check runs before any database is created.
        CheckFiles(folder, [.. articles.Select(static it => it["id"]), "topics"], languages);

        using var objects = new SQLiteConnection(files.Read(Objects), readOnly: true);
        using var calendar = new SQLiteConnection(files.Read(Events), readOnly: true);
        using var media = new SQLiteConnection(files.Read(Media), readOnly: true);
        foreach (var language in languages)
        {
            var topics = new NewsTopics(Translated(folder, "topics", language, out _));
            using var db = Database.Create(files.Write(language == English ? "catalogs/news.sqlite" : $"catalogs/news_{language}.sqlite"), Schema.News);
            db.Execute("INSERT INTO feed_params VALUES ('cursor', ''), ('whole', ''), ('language', ?)", language);
            foreach (var article in articles)
            {
                var id = article["id"];
                // The delegate carries the open catalogue and the article's id, so RowOf needs no
                // connection and a missing picture is still reported with its article.
                db.Insert(RowOf(article, folder, language, topics, picture => FindPicture(media, picture, id)));
                // "Star:sirius" gives the type Star and the tag sirius. Empty entries aren't
                // removed here, unlike for the events below: an empty cell or a doubled space
                // gives an empty type, which FindObject rejects, so an article needs at least one
                // object.
                foreach (var (type, tag) in article["objects"].Split(' ').Select(static it => it.Split(':')).Select(static it => (it[0], it[^1])))
                    db.Execute("INSERT INTO news_objects VALUES (?, ?, ?)", id, type, FindObject(objects, type, tag, id));
                foreach (var e in article["events"].Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(it => HasEvent(calendar, it, id)))
                    db.Execute("INSERT INTO news_events VALUES (?, ?)", id, e);
            }
        }
    }

    private static NewsFeedRow RowOf(Sheet.Row article, string folder, string language, NewsTopics topics, Func<string, JsonObject> pictureOf)
    {
        var id = article["id"];
        var text = Read(Translated(folder, id, language, out var written));
        // The head picture comes from the table and the others from the text, so one that is in
        // both would be given twice.
        if (Pictures().Matches(text.Body).Any(match => match.Groups[1].Value == article["picture"]))
            throw new StepException($"{Folder}/{id} ({written}): the picture at its head stands in the text too");
        // Topics, buttons and pictures are columns of JSON text. EnTitle comes from the English
        // file whatever the language, and the date becomes midnight UTC.
        return new()
        {
            Id = id,
            Title = text["title"],
            EnTitle = Read(Translated(folder, id, English, out _))["title"],
            Preview = text["preview"],
            Description = text.Body,
            ContentTitle = topics.Contents,
            ReadingTime = ReadingTime(text.Body, written).ToString(CultureInfo.InvariantCulture),
            Date = article["date"] + "T00:00:00Z",
            Topics = Json.Serialize(new JsonArray(topics[article["topic"]])),
            Buttons = Json.Serialize(new JsonArray(new JsonObject
            {
                ["id"] = "source",
                ["title"] = text["source"],
                ["iconName"] = "Web",
                ["url"] = article["source"],
            })),
            Image = Json.Serialize(pictureOf(article["picture"])),
            TextImages = Json.Serialize(new JsonArray([.. Pictures().Matches(text.Body).Select(match =>
            {
                // This must be a new object at each call: a JsonNode can have only one parent, and
                // the description set next belongs to this text alone.
                var picture = pictureOf(match.Groups[1].Value);
                // The line "picture <id>: ..." is optional. Find gives null without it, and the
                // description is then null.
                picture["content"]!["description"] = text.Find("picture " + match.Groups[1].Value);
                return picture;
            })])),
        };

        // The space at the end of "picture " makes NewsText accept any name that begins so; the
        // other three must match exactly.
        static NewsText Read(string path) => NewsText.Read(path, "title", "preview", "source", "picture ");
    }

    /// <summary>
    /// RowOf passes the language the text was found in, not the one asked for, so an English text
    /// in the Japanese database is still counted by words.
    /// </summary>
    private static int ReadingTime(string text, string language)
    {
        // Chinese and Japanese don't put spaces between words, so their letters are counted
        // instead. 900 letters give 2 minutes; 401 words give 2.005, which is rounded up to 3. The
        // cast to double keeps that fraction.
        var minutes = language is "ja" or "zh-CN" or "zh-TW"
            ? text.Count(char.IsLetter) / (double)Ideographs
            : text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Length / (double)Words;
        return Math.Max(1, (int)Math.Ceiling(minutes));
    }

    /// <param name="written">The language of the text that was found.</param>
    private static string Translated(string folder, string name, string language, out string written)
    {
        var path = Path.Combine(folder, name, language + ".md");
        written = File.Exists(path) ? language : English;
        return written == language ? path : Path.Combine(folder, name, English + ".md");
    }

    /// <summary>
    /// Compares in both directions: a folder without a row is reported here, and a name without a
    /// folder makes EnumerateFiles throw.
    /// </summary>
    private static void CheckFiles(string folder, HashSet<string> names, List<string> languages)
    {
        foreach (var article in Directory.EnumerateDirectories(folder))
            if (!names.Contains(Path.GetFileName(article)))
                throw new StepException($"{article} has no row in {Table}");
        foreach (var name in names)
        {
            var written = Directory.EnumerateFiles(Path.Combine(folder, name), "*.md").Select(static file => Path.GetFileName(file)).ToList();
            // Without this check a misnamed translation would go unnoticed, since Translated would
            // just fall back to English.
            if (written.Find(file => !languages.Exists(language => file == language + ".md")) is { } unknown)
                throw new StepException($"{Folder}/{name}/{unknown} isn't in a language of the program: {string.Join(", ", languages)}");
            // Translated returns the English path without looking whether it exists, so the file
            // has to be there.
            if (!written.Contains(English + ".md"))
                throw new StepException($"{Folder}/{name} has no English text");
        }
    }

    private static JsonObject FindPicture(SQLiteConnection media, string picture, string article) =>
        media.Query<Picture>("SELECT sourceUrl AS SourceUrl, copyrights AS Copyrights, thumbnails AS Thumbnails FROM image WHERE id = ?", picture)
            is [var found, ..]
            ? new()
            {
                ["id"] = picture,
                ["content"] = new JsonObject
                {
                    ["sourceUrl"] = found.SourceUrl,
                    ["copyrights"] = Json.Parse(found.Copyrights!),
                    ["thumbnails"] = Json.Parse(found.Thumbnails!),
                },
            }
            : throw new StepException($"{Folder}/{article}: there is no picture \"{picture}\"");

    /// <summary>
    /// A table name can't be an SQL parameter, so it is taken from _kinds and never from the
    /// article's cell. Where several rows share a tag, min(id) makes the choice the same on every
    /// run.
    /// </summary>
    private static string FindObject(SQLiteConnection objects, string type, string tag, string article) =>
        _kinds.TryGetValue(type, out var table) && objects.ExecuteScalar<string>($"SELECT min(id) FROM {table} WHERE l10nTag = ?", tag) is { } id
            ? id
            : throw new StepException($"{Table}: {article}: nothing in the catalogue is \"{type}:{tag}\"");

    /// <summary>False for one that is too old for the calendar. Its id ends in its day.</summary>
    private static bool HasEvent(SQLiteConnection calendar, string id, string article)
    {
        if (calendar.ExecuteScalar<int>("SELECT count(*) FROM events WHERE eventId = ?", id) > 0)
            return true;
        // The last ten characters are compared as text, which works for days written year first.
        // If the calendar begins at 2025-01-01, a missing event of 2024-12-31 is skipped, but a
        // missing one of 2025-03-01 throws.
        var first = calendar.ExecuteScalar<string>("SELECT min(substr(eventId, -10)) FROM events");
        return id.Length > 10 && string.CompareOrdinal(id[^10..], first) < 0
            ? false
            : throw new StepException($"{Table}: {article}: the calendar has no event \"{id}\"");
    }

    [GeneratedRegex(@"!\[image\]\(\s*(\S+?)\s*\)")]
    private static partial Regex Pictures();
}
