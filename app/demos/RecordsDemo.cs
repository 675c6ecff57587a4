/*
 * Lays out what the catalogues hold as a page of cards. Build starts Read on a pool thread; Fill
 * waits for its pairs of title and text and makes a card from each. Describe turns a record into
 * wrapped lines by reflection, while Counts and OlderCounts give one line for each number. Fill
 * reckons the height of a card from the line breaks in its text, so the wrapping, the line height
 * and the missing last line break belong together.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Ostrel.SQLite;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>What the catalogues hold: how many records of each kind, and a few of them with all they say.</summary>
internal static class RecordsDemo
{
    /// <summary>
    /// Names the panel, is its LayerName and picks the layer for SetLayer, so the three stay equal.
    /// </summary>
    private const string Page = "Records";
    private const float ColumnWidth = 190, LineHeight = 13.5f, PlanetsWide = 84, PlanetsTall = 176;
    /// <summary>
    /// Describe wraps by counting characters, so LettersInLine has to suit FontSize and
    /// ColumnWidth.
    /// </summary>
    private const int FontSize = 11, LettersInLine = 34;

    [Scene("Data", "What the catalogues hold")]
    private static IEnumerator Build(Scene scene)
    {
        // Read while the room is built.
        var pages = Task.Run(Read);
        return SampleRoom.Build("Data", room => Fill(room, pages));
    }

    private static void Fill(SampleRoom room, Task<List<(string Title, string Text)>> pages)
    {
        room.Widen();
        var panel = room.Middle.AddFilling<ClippingPanel>(Page, it => it.LayerName = Page);
        var cards = panel.SceneObject.AddFilling<CardGrid>("cards", it => (it.WantedWidth, it.MouseControl) = (ColumnWidth, true)).SceneObject;
        // Blocks until Read is done. GetResult throws what Read threw as it is, not wrapped in an
        // AggregateException.
        foreach (var (title, text) in pages.GetAwaiter().GetResult())
        {
            // One line more than the text has, for the title: a text of five lines has 4 line
            // breaks, so the card is (4 + 2) * 13.5 = 81 high.
            var card = new SceneObject(title, cards).Add<Control>(it =>
                (it.Anchor, it.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(ColumnWidth, (text.Count(letter => letter == '\n') + 2) * LineHeight)));
            Write(card.SceneObject, title, "AccentColor", 0);
            Write(card.SceneObject, text, "TextColor", LineHeight);
        }

        panel.SceneObject.SetLayer(Layer.Named(Page));
        GlobeDemo.AddTo(room, (size, moon) =>
        {
            var isWide = size.X > size.Y;
            // The division brings the moon's pixels into the panel's units. In a tall window, with
            // a moon 300 high and a PixelScale of 2, BorderMin.Y is 176 + 150 = 326; in a wide one
            // BorderMax.X keeps the moon's width free instead.
            panel.BorderMin = new(0, isWide ? PlanetsWide : PlanetsTall + (moon.Y / panel.PixelScale));
            panel.BorderMax = new(isWide ? moon.X / panel.PixelScale : 0, 0);
        });
    }

    private static List<(string Title, string Text)> Read()
    {
        var (db, cities) = (SkyObjectsDB.Instance, LocationsDB.Instance);

        // The longest first, so that all columns end at about the same height.
        return
        [
            ("Orion", Describe(db.GetConstellations()?.Find(figure => figure.Name == "Ori"))), ("Counts", Counts(db, cities)), ("Older tables", OlderCounts()),
            ("Sirius", Describe(db.GetStar(32349))), ("1P/Halley", Describe(db.GetComets(true).Find(comet => comet.Name == "1P/Halley"))),
            ("Satellite 25544", Describe(db.GetSatellite(25544, true))), ("M 31", Describe(db.GetDeepSpaceObjects().Find(one => one.Catalogs.M == 31))),
            ("City 2643743", Describe(cities.GetLocation(2643743, "ja"))), ("The Moon", Describe(db.GetPlanet(31))),
        ];
    }

    private static string Counts(ISkyObjectsDB db, ILocationsDB cities)
    {
        var (figures, deepSky, places) = (db.GetConstellations() ?? [], db.GetDeepSpaceObjects(), cities.GetLocations());
        (string, int)[] counts =
        [
            ("stars", db.CountStars()), ("main stars", db.GetMainStars().Count),
            ("records of 88 constellations", figures.Count(figure => figure.ConstellationType == ConstellationType.Regular)),
            ("asterisms", figures.Count(figure => figure.ConstellationType == ConstellationType.Asterism)),
            ("deep-sky objects", deepSky.Count), ("of Messier", deepSky.Count(one => one.Catalogs.M != null)),
            ("of Caldwell", deepSky.Count(one => one.Catalogs.C != null)),
            ("meteor showers", db.GetMeteorShowers().Count), ("Sun, planets and moons", db.GetPlanets()?.Count ?? 0),
            ("asteroids and dwarf planets", db.GetAsteroids(true).Count + db.GetDwarfs(true).Count),
            ("comets", db.GetComets(true).Count), ("satellites", db.GetSatellites(true).Count),
            ("events", CalendarEventsDB.Instance.GetEvents().Count),
            ("pictures of M 31", MediaDB.Instance.GetMedia((SkyObjectType.DeepSpace, 31), "en")?.Count ?? 0),
            ("cities", places.Count), ("countries", places.Select(place => place.Country).Distinct().Count()), ("languages", cities.GetLanguages().Count + 1),
        ];
        return string.Join('\n', counts.Select(count => string.Create(CultureInfo.InvariantCulture, $"{count.Item2:N0} {count.Item1}")));
    }

    /// <summary>How many rows each table of the older catalogue has.</summary>
    private static string OlderCounts()
    {
        // Opened once, it is there to be counted.
        _ = ObjectsDB.Database;
        using var db = new SQLiteConnection(Path.Combine(Paths.PersistentDataPath, "objects.sqlite"), readOnly: true);
        // The Select is lazy and string.Join runs it here, while db is still open; handing back
        // the sequence itself would query a closed connection. A table name can't be bound as a
        // parameter, so it is written into the statement.
        return string.Join('\n', db.Query<Table>("SELECT name FROM sqlite_schema WHERE type = 'table' ORDER BY name")
            .Select(table => string.Create(CultureInfo.InvariantCulture, $"{db.ExecuteScalar<int>($"SELECT count(*) FROM {table.Name}"):N0} {table.Name}")));
    }

    /// <summary>Each member that has a value.</summary>
    private static string Describe(object? record)
    {
        var text = new StringBuilder();
        // A null record gives no properties, and the card then says "none".
        foreach (var property in record?.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public) ?? [])
        {
            if (property.Name is "Type" or nameof(DeepSpace.Catalogs) || property.GetValue(record) is not { } value)
                continue;
            var line = property.Name + ":";
            foreach (var word in Value(value).Split(' '))
            {
                // The space before the word counts too, so a line of 28 takes a word of 5 and is
                // 34 long, but not one of 6. A word too long for any line isn't cut and gets a
                // line of its own.
                if (line.Length + word.Length >= LettersInLine)
                {
                    text.Append(line).Append('\n');
                    line = " ";
                }
                line += " " + word;
            }
            text.Append(line).Append('\n');
        }
        // Cuts the last line break, which Fill would count as one more line of the card.
        return text.Length > 0 ? text.ToString(0, text.Length - 1) : "none";
    }

    /// <summary>
    /// string stands first because it is an IEnumerable too and would fall apart into letters.
    /// Describe breaks lines at spaces: a plain text gets one between a comma and a quotation mark,
    /// while in a list an item such as (1, 2) becomes (1-2) and stays one word.
    /// </summary>
    private static string Value(object value) => value switch
    {
        string text => text.Replace(",\"", ", \"", StringComparison.Ordinal),
        IEnumerable list => string.Join(' ', list.Cast<object>()).Replace(", ", "-", StringComparison.Ordinal),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    private static void Write(SceneObject card, string words, string colorTag, float down) => card.AddText("text", words, colorTag, "", text =>
    {
        (text.Font, text.BaseCharacterSize, text.Multiline) = (new(Font.Find("main+ja")), FontSize, true);
        (text.Anchor, text.BorderMax, text.HasVerticalLimit) = ([BOTH_SIDE, MAX_SIDE], new(0, down), false);
    });

    private sealed class Table
    {
        public string Name { get; set; } = "";
    }
}
