using System.Globalization;
using Ostrel.Astronomy.Satellites;
using Ostrel.Sky;
using Ostrel.SQLite;

namespace Ostrel.Content;

/// <summary>Makes the database of all sky objects from our tables.</summary>
internal static class SkyCatalogue
{
    private const double MainMagnitude = 6;

    /// <summary>Thousandths of a second of arc. Below it Hipparcos mostly measured its own errors.</summary>
    private const double LeastParallax = 1;
    private const double ParsecsPerLightYear = AstroConstants.AuPerLy / AstroConstants.AuPerParsec;
    private const string Tables = "tables/";

    /// <summary>The English name without what would disturb a key or a file name.</summary>
    public static string Tag(string name) => string.Concat(name.Where(char.IsLetterOrDigit));

    [Step("catalogue", Reads = ["tables", "ids"], Writes = ["catalogs/sky_objects.sqlite", "catalogs/sky_objects.txt"], Packages = ["d3-celestial"],
        Code = ["tools/content/stars/StarEpoch.cs"])]
    private static void Make(StepFiles files)
    {
        var ids = new Ids(files.Read("ids/ids.tsv"));
        using var db = Database.Create(files.Write("catalogs/sky_objects.sqlite"), Schema.SkyObjects);
        db.RunInTransaction(() =>
        {
            var stars = new StarTable(files.Read(Tables + "stars.tsv"));
            var figures = Figures.Read(files.Package("d3-celestial"), stars, files.Read(Tables + "constellation-names.tsv"), ids).ToList();
            var corners = figures.SelectMany(figure => figure.StarIds!).ToHashSet();
            var names = StarNames.Of(stars);
            var far = new Sheet(files.Read(Tables + "star-distances.tsv")).Rows()
                .ToDictionary(static row => StarTable.NeededId(row, "star"), static row => row.NeededNumber("light_years") * ParsecsPerLightYear);
            foreach (var star in stars.Stars)
                Add(db, star, names.GetValueOrDefault(star.Id), corners, far);

            // Deep sky before showers: both are written as the server's changes will be.
            var records = new Dictionary<(SkyObjectType, int), Ostrel.Sky.Data.SkyObject?>();
            void Take(IEnumerable<Ostrel.Sky.Data.SkyObject> more)
            {
                foreach (var record in more)
                    if (!records.TryAdd((record.Type, record.Id), record))
                        throw new StepException($"{record.Name} stands in the tables twice");
            }
            Take(figures);
            Take(Planets(files.Read(Tables + "planets.tsv")));
            Take(DeepSky.Read(files.Read(Tables + "deep-sky.tsv"), files.Read(Tables + "deep-sky-distances.tsv"), ids));
            Take(Showers(files.Read(Tables + "meteor-showers.tsv"), stars, ids));
            var bodies = SmallBodies.Read(files.Read(Tables + "small-bodies.tsv"))
                .Concat(SmallBodies.ReadComets(files.Read(Tables + "comets.tsv"), ids)).ToList();
            Take(bodies);
            var satellites = Satellites(files.Read(Tables + "satellites.tle")).ToList();
            Take(satellites);
            var stations = satellites.Where(satellite => satellite.Id is 25544 or 48274).Select(satellite => satellite.Id).ToList();
            Take([new Ostrel.Sky.Data.SatelliteGroup { Id = ids.Of("satelliteGroup", "Stations"),
                Name = "Stations", L10nTag = "Stations", SatelliteIds = stations }]);

            using var store = new SQLiteSkyObjectsDB(db);
            store.ApplySkyObjectsChangesFeed(records, null);
            store.UpdateEphemeris(bodies.ToDictionary(body => (body.Type, body.Id), body => ((IHasEphemeris)body).Ephemeris!.Value));
            store.UpdateTle(satellites.ToDictionary(satellite => satellite.Id, satellite => satellite.Tle!.Value));
        });
        db.Execute("ANALYZE");
        // The licence of the deep-sky tables asks that their notices stay with what is made from them.
        File.WriteAllLines(files.Write("catalogs/sky_objects.txt"), new[] { "deep-sky.tsv", "deep-sky-distances.tsv" }.SelectMany(table =>
            File.ReadLines(files.Read(Tables + table)).TakeWhile(line => line.StartsWith('#')).Select(line => line[1..].Trim())));
        ids.Save();
    }

    private static void Add(SQLiteConnection db, StarTable.Entry star, string? name, HashSet<int> corners, Dictionary<int, double> far)
    {
        var (row, tycho) = (star.Row, Ostrel.Sky.Data.TychoNumber.Of(star.Id));
        db.Insert(new Ostrel.Sky.Data.Star
        {
            Id = star.Id,
            Name = row.Text("bayer") ?? row.Text("flamsteed"),
            L10nTag = name == null ? null : Tag(name),
            Ra = star.Ra / 15,
            Dec = star.Dec,
            Magnitude = star.Magnitude,
            Bv = star.Bv,
            Distance = far.TryGetValue(star.Id, out var published) ? published : star.Parallax >= LeastParallax ? 1000 / star.Parallax : null,
            SpectralType = WholeSpectralType(row.Text("spectral_type")),
            Hr = row.Text("hr"),
            Hd = row.Text("hd"),
            Hip = tycho == null ? star.Id.ToString(CultureInfo.InvariantCulture) : null,
            Tycho2 = tycho?.ToString(),
        });
        // Whatever has a name, a letter or a number of its own can be searched for.
        if (star.Magnitude <= MainMagnitude || name != null || row.Text("bayer") != null || row.Text("flamsteed") != null || corners.Contains(star.Id))
            db.Execute("INSERT INTO main_star_ids VALUES (?)", star.Id);
    }

    /// <summary>Dots stand where the source had no room for the rest, such as a companion's class behind "+".</summary>
    private static string? WholeSpectralType(string? text) => text?.EndsWith("..", StringComparison.Ordinal) == true ? text.TrimEnd('.').TrimEnd('+') : text;

    private static IEnumerable<Ostrel.Sky.Data.Planet> Planets(string table) => new Sheet(table).Rows().Select(row => new Ostrel.Sky.Data.Planet
    {
        Id = row.NeededWhole("id"),
        Name = row["name"],
        L10nTag = row["name"],
        ParentId = row.Whole("parent"),
        Radius = row.NeededNumber("radius_km"),
        Albedo = row.NeededNumber("albedo"),
        // Pluto's and Charon's centre of mass is no body to look at.
        Selectable = row.Whole("id") != BodyId.PlutoCentre,
        HasModel = false,
    });

    private static IEnumerable<Ostrel.Sky.Data.MeteorShower> Showers(string table, StarTable stars, Ids ids)
    {
        foreach (var row in new Sheet(table).Rows())
        {
            var (ra, dec) = (row.NeededNumber("radiant_ra_deg"), row.NeededNumber("radiant_dec_deg"));
            var radiant = new StarTable.Entry(0, ra, dec, 0, 0, null, row).Direction;
            var nearest = stars.Stars.MaxBy(star => System.Numerics.Vector3.Dot(star.Direction, radiant))!;
            var rate = row.Whole("zhr_per_h") ?? 0;
            yield return new()
            {
                Id = row.NeededWhole("iau_number"),
                Name = row["name"],
                L10nTag = Tag(row["name"]),
                Ra = ra / 15,
                Dec = dec,
                ConstellationId = ids.Of("constellation", row.Text("constellation") ?? nearest.Row["constellation"]),
                Speed = row.NeededNumber("speed_km_per_s"),
                SolarLongitude = row.NeededNumber("peak_solar_longitude_deg"),
                Zhr = rate,
                Rating = rate switch { >= 80 => 5, >= 20 => 4, >= 10 => 3, >= 5 => 2, _ => 1 },
                StartDay = Day(row["start_mm_dd"]),
                FinishDay = Day(row["end_mm_dd"]),
                PeakDay = Day(row["peak_mm_dd"]),
            };
        }

        // From 0 for the first of January, in a year of 365 days.
        static int Day(string monthAndDay) => DateTime.ParseExact("2025-" + monthAndDay, "yyyy-MM-dd", CultureInfo.InvariantCulture).DayOfYear - 1;
    }

    private static IEnumerable<Ostrel.Sky.Data.Satellite> Satellites(string file)
    {
        foreach (var lines in File.ReadLines(file).Where(line => line.Length > 0 && line[0] != '#').Chunk(3))
        {
            var number = int.Parse(lines[1].AsSpan(2, 5), CultureInfo.InvariantCulture);
            var name = number switch { 25544 => "ISS", 20580 => "Hubble Space Telescope", 48274 => "Tiangong", _ => lines[0].Trim() };
            var elements = ElementSet.Parse(lines[0], lines[1], lines[2]);
            yield return new()
            {
                Id = number,
                Name = name,
                // Rocket stages share theirs.
                L10nTag = name.EndsWith("R/B") ? null : Tag(name),
                NoradId = number.ToString(CultureInfo.InvariantCulture),
                CosparId = Cospar(lines[1][9..17].Trim()),
                // Nearly all of them were listed because they are bright; few have a published figure.
                IntrinsicMagnitude = number switch { 25544 => -0.5, 48274 => 0.5, 20580 => 2.2, _ => 4 },
                Model = number == 25544 ? "ISS" : null,
                Tle = new Ostrel.Sky.Data.Tle(lines[1], lines[2], elements.EpochJdUtc - elements.TrustedDays, elements.EpochJdUtc + elements.TrustedDays),
            };
        }

        static string Cospar(string designation) => $"{(int.Parse(designation.AsSpan(0, 2)) < 57 ? "20" : "19")}{designation[..2]}-{designation[2..]}";
    }
}
