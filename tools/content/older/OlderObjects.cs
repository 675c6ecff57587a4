using System.Text.Json;
using Ostrel.Sky;
using Ostrel.SQLite;
using static Ostrel.AstroConstants;

namespace Ostrel.Content;

/// <summary>Makes the older catalogue from the tables and catalogues of the new ones.</summary>
internal static class OlderObjects
{
    private const int CityCount = 500;
    private const double DaysPerYear = 365.25;

    // Numbers of small bodies have to be their own over all kinds. Asteroids have those of the observatories, and these give no comet one as high as this.
    private const int FirstAsteroid = 2_000_000, FirstComet = 1_900_000;

    /// <summary>After Shapley and Sawyer, 1 for the densest: each with its clusters of Messier, and the one that stands for the last class.</summary>
    private static readonly (int Class, string[] Clusters)[] _classes =
    [
        (1, ["M75"]), (2, ["M2", "M80"]), (3, ["M54"]), (4, ["M15", "M28", "M62", "M92"]), (5, ["M5", "M13", "M30", "M53", "M69", "M70", "M79"]),
        (6, ["M3"]), (7, ["M10", "M22"]), (8, ["M9", "M14", "M19"]), (9, ["M4", "M12", "M72"]), (10, ["M56", "M68", "M107"]), (11, ["M55"]), (12, ["NGC7492"]),
    ];

    // So the body is as bright and as large as the picture that it takes the place of.
    private const double SheetLight = 0.43, BodyScale = 1.1547;

    /// <summary>Those of Messier's that have a body.</summary>
    private static readonly int[] _nebulae = [42, 8, 20, 27, 57];

    [Step("older-objects", Writes = ["catalogs/objects.sqlite"],
        Reads = ["catalogs/sky_objects.sqlite", "catalogs/locations.sqlite", "ids/ids.tsv", "Data/DSO", "tables/galaxies.tsv", "tables/interiors.tsv",
            "tables/spacecraft.tsv", "tables/stars.tsv"],
        Code = ["tools/content/catalogue/Database.cs", "tools/content/catalogue/StarTable.cs", "tools/content/stars/StarEpoch.cs",
            "sky/model/registry/DataExtensions.cs"])]
    private static void Make(StepFiles files)
    {
        using var db = Database.Create(files.Write("catalogs/objects.sqlite"), OlderSchema.Tables);
        using var known = new SQLiteSkyObjectsDB(files.Read("catalogs/sky_objects.sqlite"));
        db.RunInTransaction(() =>
        {
            AddStars(db, known, new StarTable(files.Read("tables/stars.tsv")));
            AddFigures(db, known);
            AddDeepSky(db, known, files);
            foreach (var shower in known.GetMeteorShowers())
                db.Insert(shower.Convert());
            AddBodies(db, known, files);
            AddSmallBodies(db, known);
            foreach (var satellite in known.GetSatellites(false))
                db.Insert(new SatelliteObject { NoradID = satellite.Id, ModelTag = satellite.Model ?? "Default" });
            AddCities(db, files.Read("catalogs/locations.sqlite"));
        });
    }

    /// <summary>Those with a name, and the corners of figures.</summary>
    private static void AddStars(SQLiteConnection db, SQLiteSkyObjectsDB known, StarTable table)
    {
        var (names, rows) = (StarNames.Of(table), table.Stars.ToDictionary(star => star.Id, star => star.Row));
        foreach (var record in known.GetMainStars())
        {
            var name = names.GetValueOrDefault(record.Id);
            if (name == null && record.ConstellationIds == null)
                continue;
            var star = record.Convert();
            (star.Name, star.ConstellationName) = (name ?? star.Name, rows[record.Id].Text("constellation"));
            db.Insert(star);
        }
        foreach (var hip in names.Keys)
            db.Execute("INSERT INTO NamedStar SELECT * FROM Star WHERE id = ?", hip);
    }

    private static void AddFigures(SQLiteConnection db, SQLiteSkyObjectsDB known)
    {
        foreach (var figure in known.GetConstellations()!)
        {
            db.Insert(figure.Convert());
            foreach (var (from, to) in figure.StarPairs ?? [])
                db.Insert(new StarsPair { ConstellationID = figure.Id, Star1 = from, Star2 = to });
        }
    }

    private static void AddDeepSky(SQLiteConnection db, SQLiteSkyObjectsDB known, StepFiles files)
    {
        var records = known.GetDeepSpaceObjects().ToDictionary(record => record.Id);
        var ids = new Ids(files.Read("ids/ids.tsv"));
        var galaxies = Galaxies.Read(files.Read("tables/galaxies.tsv"));
        foreach (var name in galaxies.Keys.Union(GalaxyTypes.Known.Keys))
        {
            var record = records[ids.Of("deepSpace", name)];
            var galaxy = galaxies.GetValueOrDefault(name) ?? new("", null);
            db.Execute("INSERT INTO DSOGalaxyInfo VALUES (?, ?)", record.Id,
                GalaxyTypes.Of(name, galaxy.Type, (record.MinorSize ?? 1) / (record.MajorSize ?? 1)));

            // Models lie as the axes tell: here they are those of the disc.
            if (galaxy.TiltDegrees is { } tilt)
                record.MinorSize = Math.Round(record.MajorSize!.Value * GalaxyTypes.AxisRatio(tilt), 2);
        }
        foreach (var record in records.Values)
            db.Insert(record.Convert());
        foreach (var (number, clusters) in _classes)
            foreach (var cluster in clusters)
                db.Execute("INSERT INTO DSOGlobularInfo VALUES (?, ?, ?)", Find(cluster).Id, (13 - number) / 12f, number);
        foreach (var nebula in _nebulae.Select(messier => Find($"M{messier}")))
        {
            // The body is turned about the line of sight as the picture is.
            using var picture = JsonDocument.Parse(File.ReadAllText(files.Read($"Data/DSO/{nebula.L10nTag}.json")));
            db.Execute("INSERT INTO DSONebulaInfo VALUES (?, ?, ?, ?, 0, 0, 1)", nebula.Id, SheetLight, BodyScale,
                picture.RootElement.GetProperty("angle").GetDouble());
        }

        Ostrel.Sky.Data.DeepSpace Find(string name) => records.Values.Single(record =>
            name == $"M{record.Catalogs.M}" || (name == $"NGC{record.Catalogs.NGC}" && record.Catalogs.M == null));
    }

    private static void AddBodies(SQLiteConnection db, SQLiteSkyObjectsDB known, StepFiles files)
    {
        var bodies = known.GetPlanets()!.ToDictionary(body => body.Name!);
        var craft = new Sheet(files.Read("tables/spacecraft.tsv")).Rows().ToList();
        foreach (var body in bodies.Values)
            db.Insert(new PlanetObject
            {
                Id = body.Id,
                Name = body.Name!,
                ParentID = body.ParentId ?? 0,
                Radius = (float)body.Radius,
                FakeRadiusScale = 1,
                Selectable = body.Selectable,
                HasMissions = craft.Exists(row => row["planet"] == body.Name),
                Albedo = (float)body.Albedo,
            });
        foreach (var shells in new Sheet(files.Read("tables/interiors.tsv")).Rows().GroupBy(row => row["planet"]))
            foreach (var (layer, shell) in shells.Index())
                db.Insert(new InteriorObject
                {
                    Name = shell["shell"],
                    ParentID = bodies[shells.Key].Id,
                    Layer = layer,
                    Radius = (float)shell.NeededNumber("radius_km")
                });
        foreach (var (i, row) in craft.Index())
            AddCraft(db, i + 1, row, bodies[row["planet"]]);
    }

    private static void AddCraft(SQLiteConnection db, int id, Sheet.Row row, Ostrel.Sky.Data.Planet body)
    {
        if (row.Number("inclination_deg") is { } inclination)
        {
            var (lowest, highest) = (body.Radius + row.NeededNumber("lowest_km"), body.Radius + row.NeededNumber("highest_km"));
            var axis = (lowest + highest) / 2;
            db.Insert(Named(new OrbitMissionObject
            {
                Epoch = AstroConstants.J2000,
                Period = 2 * Math.PI * Math.Sqrt(axis * axis * axis / Gravity(body.Name!)) / (DaysPerYear * SecondsPerDay),
                SemiMajorAxis = axis / AstroConstants.KmPerAu,
                Eccentricity = (highest - lowest) / (highest + lowest),
                Inclination = inclination,
                AscendingNode = id * 67 % 360,
                MeanAnomaly = id * 131 % 360,
            }));
            return;
        }
        var (latitude, longitude) = (row.NeededNumber("latitude_deg"), row.NeededNumber("longitude_deg"));
        if (row.Number("lowest_km") is { } height)
            db.Insert(Named(new PassingMissionObject { Latitude = latitude, Longitude = longitude, Orbit = 1 + (height / body.Radius) }));
        else
            db.Insert(Named(new LandingMissionObject { Latitude = latitude, Longitude = longitude }));

        T Named<T>(T craft) where T : MissionObject
        {
            (craft.Id, craft.Parent, craft.Name, craft.ModelTag) = (id, body.Id, row["name"], row["model"]);
            return craft;
        }

        // Its constant times the mass, km³/s².
        static double Gravity(string body) => body switch
        {
            "Moon" => 4902.8,
            "Mars" => 42828.4,
            _ => throw new StepException($"tables/spacecraft.tsv: how strongly {body} attracts is unknown"),
        };
    }

    private static void AddSmallBodies(SQLiteConnection db, SQLiteSkyObjectsDB known)
    {
        foreach (var record in known.GetAsteroids(true).Concat<Ostrel.Sky.Data.SkyObject>(known.GetDwarfs(true)).Concat(known.GetComets(true)))
        {
            var elements = ((IHasEphemeris)record).Ephemeris!.Value;
            var (radius, albedo) = record switch
            {
                Ostrel.Sky.Data.Asteroid asteroid => (asteroid.Radius, asteroid.Albedo),
                Ostrel.Sky.Data.Dwarf dwarf => (dwarf.Radius, dwarf.Albedo),
                _ => default((double?, double?)),
            };
            db.Insert(new EllipticalObject
            {
                Id = record.Id + (record.Type == SkyObjectType.Comet ? FirstComet : FirstAsteroid),
                Type = record.Type,
                Name = record.Name!,
                Epoch = elements.JD,
                Period = elements.PR / DaysPerYear,
                SemiMajorAxis = elements.A,
                Eccentricity = elements.EC,
                Inclination = elements.IN,
                AscendingNode = elements.OM,
                ArgOfPericenter = elements.W,
                MeanAnomaly = elements.MA,
                PericenterDistance = elements.QR,
                TimeOfPericenter = elements.Tp,
                MeanMotion = elements.N,
                TrueAnomaly = elements.TA,
                ApocenterDistance = elements.AD,
                Radius = (float)(radius ?? 0),
                Albedo = (float)(albedo ?? 0),
                FakeRadiusScale = 1,
            });
        }
    }

    /// <summary>The largest, with their names and their places in the alphabets.</summary>
    private static void AddCities(SQLiteConnection db, string catalogue)
    {
        using var cities = new SQLiteConnection(catalogue, readOnly: true);
        var largest = $"id IN (SELECT id FROM Location ORDER BY Population DESC LIMIT {CityCount})";
        foreach (var city in cities.Query<ProxyLocation>($"SELECT * FROM Location WHERE {largest}"))
            db.Execute("INSERT INTO Location VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
                city.Id, city.Name, city.Search, city.TimeZone, city.Country, city.Latitude, city.Longitude, city.Altitude);
        foreach (var names in cities.Query<LocationTranslations>($"SELECT * FROM LocationTranslations WHERE {largest}"))
            db.Insert(names);
        foreach (var places in cities.Query<LocationTranslationsSortIds>($"SELECT * FROM LocationTranslationsSortIds WHERE {largest}"))
            db.Insert(places);
    }
}
