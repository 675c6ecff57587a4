using System.Globalization;
using System.Text.RegularExpressions;
using Ostrel.Service.Media;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Ostrel.SQLite;

namespace Ostrel.Content;

/// <summary>Makes the database that tells which pictures belong to which objects and events. What a server sends comes on top.</summary>
internal static partial class MediaCatalogue
{
    private const string Objects = "catalogs/sky_objects.sqlite", Events = "catalogs/calendar_events.sqlite";

    private sealed class Row
    {
        public int Id { get; set; }
        public string? Name { get; set; }
        public string? Tag { get; set; }

        /// <summary>What else tells pictures apart: the spectral type of a star, the catalogue numbers of a nebula.</summary>
        public string? Kind { get; set; }

        /// <summary>Colour index of a star.</summary>
        public float Bv { get; set; }
    }

    [Step("media", Reads = [MediaPicture.Folder, EventMaps.Folder, Objects, Events], Writes = ["catalogs/media.sqlite"],
        Code = ["tools/content/catalogue/Database.cs", "tools/content/catalogue/Schema.cs", "sky/events/icons/SkyObjectIconLoader.cs",
            "tools/content/catalogue/ShippedPicture.cs", "services/network/ShippedFiles.cs", "sky/data/calendar/EventKinds.cs"])]
    private static void Make(StepFiles files)
    {
        using var db = Database.Create(files.Write("catalogs/media.sqlite"), Schema.Media);
        using var objects = new SQLiteConnection(files.Read(Objects), readOnly: true);
        using var calendar = new SQLiteCalendarEventsDB(files.Read(Events));
        db.RunInTransaction(() =>
        {
            var pictures = AddPictures(db, files.Read(MediaPicture.Folder));
            var shown = new Dictionary<(SkyObjectType, int), string>();
            foreach (var (type, id, names) in ObjectsOf(objects))
                if (names.FirstOrDefault(pictures.Contains) is { } picture && shown.TryAdd((type, id), picture))
                    db.Execute("INSERT INTO object_media VALUES (?, ?, ?, ?)", (int)type, id, (int)SkyObjectMediaType.InfoCard, picture);
            foreach (var (id, place, map) in EventMaps.Pictures(files))
            {
                Add(db, map);
                db.Execute("INSERT INTO event_media VALUES (?, ?, ?)", id, (int)place, map.Id);
            }
            var events = calendar.GetEvents();
            var phases = new MoonPhases(events);
            var sky = new Geocentre();
            foreach (var e in events)
            {
                var look = EventMedia.LookOf(e, sky);
                var ofKind = $"event-{e.Type}{look}";
                if ((pictures.Contains(ofKind) ? ofKind : PictureOf(e, phases, shown)) is { } picture && pictures.Contains(picture))
                    db.Execute("INSERT INTO event_media VALUES (?, ?, ?)", e.Id, (int)CalendarEventMediaType.InfoCard, picture);
                var ofAll = Schemes.Of(e.Type);
                if ((pictures.Contains(ofAll + look) ? ofAll + look : ofAll) is var scheme && pictures.Contains(scheme))
                    db.Execute("INSERT INTO event_media VALUES (?, ?, ?)", e.Id, (int)CalendarEventMediaType.Scheme, scheme);
            }
        });
    }

    /// <summary>All that lie in the folder, each in its sizes.</summary>
    private static HashSet<string> AddPictures(SQLiteConnection db, string folder)
    {
        var ids = new HashSet<string>();
        foreach (var sizes in Directory.EnumerateFiles(folder).Select(static file => (File: file, Name: Size().Match(Path.GetFileName(file))))
            .Where(static it => it.Name.Success).GroupBy(static it => it.Name.Groups[1].Value))
        {
            Add(db, ShippedPicture.Of(sizes.Key, MediaPicture.Folder,
                sizes.Select(static it => int.Parse(it.Name.Groups[2].Value, CultureInfo.InvariantCulture)).Order().Select(width =>
                    (Path.Combine(folder, FormattableString.Invariant($"{sizes.Key}-{width}.jpg")), width, width * MediaPicture.Height / MediaPicture.Width))));
            ids.Add(sizes.Key);
        }
        return ids;
    }

    private static void Add(SQLiteConnection db, MediaItem<ImageContent> picture) => db.Execute(
        "INSERT INTO image (id, langCode, sourceUrl, copyrights, thumbnails) VALUES (?, ?, ?, ?, ?)",
            picture.Id, picture.Content!.LangCode, picture.Content.SourceUrl,
        Json.Serialize(MediaItemContent.ToJson(picture.Content.Copyrights)), Json.Serialize(MediaItemContent.ToJson(picture.Content.Thumbnails)));

    /// <summary>Each with the pictures that may show it, the best first. What looks like many others and has no name has none.</summary>
    private static IEnumerable<(SkyObjectType Type, int Id, IEnumerable<string> Pictures)> ObjectsOf(SQLiteConnection db)
    {
        foreach (var row in Rows("planet"))
            yield return (SkyObjectType.Planet, row.Id, ["Planets-" + row.Tag]);
        foreach (var row in Rows("dwarf"))
            yield return (SkyObjectType.Dwarf, row.Id, ["Dwarves-" + row.Tag]);
        foreach (var row in Rows("asteroid"))
            yield return (SkyObjectType.Asteroid, row.Id, [$"Asteroids-{row.Tag}", "Asteroids-" + SkyObjectIconLoader.AsteroidFile(row.Id)]);
        foreach (var row in Rows("comet"))
            yield return (SkyObjectType.Comet, row.Id, [$"Comets-{row.Tag}", "Comets-" + SkyObjectIconLoader.CometFile(row.Id)]);
        foreach (var row in Rows("meteor"))
            yield return (SkyObjectType.MeteorShower, row.Id, ["shower-" + row.Tag]);
        foreach (var row in Rows("constellation"))
            yield return (SkyObjectType.Constellation, row.Id, ["figure-" + row.Tag]);
        foreach (var row in Rows("main_star", "bv AS Bv, spectralType").Where(static row => !string.IsNullOrEmpty(row.Tag)))
            yield return (SkyObjectType.Star, row.Id, SkyObjectIconLoader.StarFiles(row.Kind, row.Bv).Select(static file => "Stars-" + file));
        foreach (var row in Rows("satellite", "model"))
            yield return (SkyObjectType.Satellite, row.Id,
                SkyObjectIconLoader.SatelliteFiles(row.Kind, row.Id, row.Name, row.Id).Select(static file => "Satellites-" + file));
        foreach (var row in Rows("satelliteGroup"))
            yield return (SkyObjectType.SatelliteGroup, row.Id, ["SatelliteGroup-" + row.Tag, "SatelliteGroup-Default"]);
        foreach (var row in Rows("deepSpace", "deepSpaceCatalogs"))
            yield return (SkyObjectType.DeepSpace, row.Id, SkyMedia.TagsOf(row.Tag, row.Kind).Select(static tag => "deep-sky-" + tag));

        List<Row> Rows(string table, string kind = "NULL") => db.Query<Row>($"SELECT id AS Id, name AS Name, l10nTag AS Tag, {kind} AS Kind FROM {table}");
    }

    /// <summary>Of what takes part.</summary>
    private static string? PictureOf(CalendarEvent e, MoonPhases phases, Dictionary<(SkyObjectType, int), string> objects) => e.Type switch
    {
        CalendarEventType.Perihelion or CalendarEventType.Aphelion when e.Objects is [var body] && body == CalendarEventObject.Earth => "Planets-Earth",
        _ when e.Objects?.Contains(CalendarEventObject.Moon) == true => $"phase-{phases.At((e.StartDate + e.EndDate) / 2)}",
        _ when EventMedia.PairOf(e) is var (one, other) => $"pair-{one}-{other}",
        _ => e.Objects?.Where(static it => it != CalendarEventObject.Earth && it != CalendarEventObject.Sun)
            .Select(it => objects.GetValueOrDefault((it.Type, it.Number))).FirstOrDefault(static picture => picture != null),
    };

    [GeneratedRegex(@"^(.+)-(\d+)\.jpg$")]
    private static partial Regex Size();
}
