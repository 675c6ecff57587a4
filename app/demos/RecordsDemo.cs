using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Ostrel.SQLite;

namespace Ostrel;

/// <summary>What the catalogues hold: how many records of each kind, and a few of them with all they say.</summary>
internal static class RecordsDemo
{
    // The lists take the left of this area, which stands in the middle of the window; the right is for pictures.
    private const int Width = 1280, Height = 800, ColumnWidth = 215, FontSize = 11, LettersInLine = 34;

    [Scene("Data")]
    private static IEnumerator Build(Scene scene)
    {
        var camera = new SceneObject("Camera Records").Add<Camera>();
        camera.Layers.Add(Layer.Named("Records"));
        camera.Background = new Color(0.02f, 0.04f, 0.1f);
        camera.SceneObject.Add<PixelView>();

        var (db, cities) = (SkyObjectsDB.Instance, LocationsDB.Instance);
        var counts = Counts(db, cities);
        Put("Counts", 0, 20, counts);
        Put("Older tables", 0, 20 + ((counts.Count(letter => letter == '\n') + 3) * (FontSize + 3)), OlderCounts());
        yield return null;
        (string, object?)[][] columns =
        [
            [("Sirius", db.GetStar(32349)), ("1P/Halley", db.GetComets(true).Find(comet => comet.Name == "1P/Halley"))],
            [("M 31", db.GetDeepSpaceObjects().Find(one => one.Catalogs.M == 31)),
                ("The Moon", db.GetPlanet(31)), ("City 2643743", cities.GetLocation(2643743, "ja"))],
            [("Orion", db.GetConstellations()?.Find(figure => figure.Name == "Ori")), ("Satellite 25544", db.GetSatellite(25544, true))],
        ];
        for (var column = 0; column < columns.Length; column++)
        {
            var y = 20;
            foreach (var (title, record) in columns[column])
            {
                var text = Describe(record);
                Put(title, column + 1, y, text);
                y += (text.Count(letter => letter == '\n') + 3) * (FontSize + 3);
            }
        }
    }

    private static string Counts(ISkyObjectsDB db, ILocationsDB cities)
    {
        var (figures, deepSky, places) = (db.GetConstellations() ?? [], db.GetDeepSpaceObjects(), cities.GetLocations());
        (string, int)[] counts =
        [
            ("stars", db.GetStars().Count), ("main stars", db.GetMainStars().Count),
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
        return string.Join('\n', db.Query<Table>("SELECT name FROM sqlite_schema WHERE type = 'table' ORDER BY name")
            .Select(table => string.Create(CultureInfo.InvariantCulture, $"{db.ExecuteScalar<int>($"SELECT count(*) FROM {table.name}"):N0} {table.name}")));
    }

    /// <summary>Each member that has a value.</summary>
    private static string Describe(object? record)
    {
        var text = new StringBuilder();
        foreach (var property in record?.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public) ?? [])
        {
            if (property.Name is "Type" or nameof(DeepSpace.Catalogs) || property.GetValue(record) is not { } value)
                continue;
            var line = property.Name + ":";
            foreach (var word in Value(value).Split(' '))
            {
                if (line.Length + word.Length >= LettersInLine)
                {
                    text.Append(line).Append('\n');
                    line = " ";
                }
                line += " " + word;
            }
            text.Append(line).Append('\n');
        }
        return text.Length > 0 ? text.ToString(0, text.Length - 1) : "none";
    }

    private static string Value(object value) => value switch
    {
        string text => text.Replace(",\"", ", \"", StringComparison.Ordinal),
        IEnumerable list => string.Join(' ', list.Cast<object>()).Replace(", ", "-", StringComparison.Ordinal),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    private static void Put(string title, int column, int y, string text)
    {
        Write(title, 0, new Color(1, 0.85f, 0.5f));
        Write(text, FontSize + 5, new Color(0.8f, 0.87f, 1));

        void Write(string words, int down, Color color)
        {
            var place = new SceneObject(title)
            {
                LocalPosition = new Vector3(20 + (column * ColumnWidth) - (Width / 2), (Height / 2) - y - down, 0),
                Layer = Layer.Named("Records")
            };
            var mesh = place.Add<TextMesh>();
            (mesh.Text, mesh.Style, mesh.Color) = (words, new TextStyle(Font.Find("main+ja"), FontSize), color);
        }
    }

    private sealed class Table
    {
        public string name { get; set; } = "";
    }
}
