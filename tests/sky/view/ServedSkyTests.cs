/*
 * Runs a sky against a local test server and checks how satellites, new objects and photographs
 * that arrive from it, or from a list in the profile, enter the running program. The constructor
 * fills the server with answers before Start creates the sky, because the sky asks on its own as
 * soon as it runs. Tests then change the answers, move WallClock past a waiting time and step the
 * stage until the result shows. Each test has its own server and sky; the sky is disposed first,
 * while the server it talks to still exists.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Service.Media;
using Ostrel.Sky;
using Ostrel.Sky.Media;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What a content server sends while the sky runs, on 24 November 2026 over Greenwich.</summary>
public sealed class ServedSkyTests : IDisposable
{
    // Just after the space station has passed the zenith.
    private const double Evening = 2461368.5 + (((16 * 60) + 50) / 1440.0);
    /// <summary>
    /// It has to have five digits, since it is put into the five columns of the satellite number in
    /// element lines.
    /// </summary>
    private const int New = 99999;

    /// <summary>
    /// Not readonly: one test replaces it by another on the same port.
    /// </summary>
    private TestServer _server = new();
    /// <summary>
    /// Read when a request comes in, so what a test adds after the start is served too.
    /// </summary>
    private readonly ChangesFeed _changes = new();
    private RunningSky? _sky;

    public ServedSkyTests() => Serve();

    public void Dispose()
    {
        // Null if a test failed before or within Start.
        _sky?.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void Fresh_elements_bring_all_satellites_back_and_outlive_the_server()
    {
        Start();
        // Made a list at once, so the counts and the answers built from it rest on the same
        // objects.
        var before = Satellites().ToList();
        // Before the update, the elements that come with the program hold for only 6 of the 160 on
        // this evening.
        Assert.Equal((160, 6), (before.Count, before.Count(IsInTheSky)));

        // The element lines stay as they are; what changes is the interval in which they count.
        ServeElements([.. before.Select(one => Elements(one.Id, one.Tle1, one.Tle2, "2026-11-20T00:00:00Z", "2026-12-01T00:00:00Z"))]);
        UpdateAfterAnHour();
        Assert.True(_sky!.Stage.StepUntil(() => Satellites().Count(IsInTheSky) == 160));

        // What the next start reads, whether anybody answers then or not.
        var stored = Path.Combine(Paths.PersistentDataPath, "copy.sqlite");
        // A copy is opened, since the running sky may still hold the file. Single also demands
        // that there is just one such database.
        File.Copy(Directory.GetFiles(Paths.PersistentDataPath, "sky_objects*.sqlite").Single(), stored);
        using var db = SkyObjectsDB.Create(stored);
        // The interval served above as Julian days: from four days before the midnight that begins
        // this day to seven days after it.
        Assert.Equal(160, db.GetSatellites(true).Count(one => one.Tle is { MinJd: 2461364.5, MaxJd: 2461375.5 }));
    }

    /// <summary>Two days before Christmas the shipped elements are out of date. The list has them all anew, under other names.</summary>
    [Fact]
    public void A_public_list_renews_all_satellites_once_somebody_looks_for_one()
    {
        const double Christmas = 2461397.5;
        var today = new DateTime(2026, 12, 23, 12, 0, 0, DateTimeKind.Utc);
        // Three lines are one satellite: its name and two element lines. This short file must
        // survive the download unchanged.
        var own = string.Join('\n', File.ReadLines(Path.Combine(Folders.Content, "tables/satellites.tle")).Take(3));
        // With an empty main endpoint the server hears of nothing but the list, so its requests
        // can be counted.
        Start(now: today, edition: $$"""{"satelliteElements": "{{_server.Address}}/list", "mainEndpoint": ""}""", list: own);
        var (station, all) = (_sky!.Objects.SkyObject<Satellite>(SkyObjectType.Satellite, 25544)!, Satellites().ToList());
        // No interval holds for the present moment, which is the state that the list has to mend.
        Assert.Null(station.ValidInterval(_sky.Time.NowJd));
        Assert.InRange(all.Count(IsKnownNow), 0, 6);
        var (name, magnitude, model) = (station.Name, station.StdMagnitude, station.ModelId);
        // Columns 19 to 32 of the first line hold the epoch: year 26, day 356.5, a day before the
        // clock of this test. The changed digits need a new checksum.
        var list = string.Concat(all.Select(one => $"SOMETHING\r\n{Checked(one.Tle1[..18] + "26356.50000000" + one.Tle1[32..])}\r\n{one.Tle2}\r\n"));
        // The broken entry at the end must not spoil the good ones before it.
        _server.Files["/list"] = new(System.Text.Encoding.ASCII.GetBytes(list + "BROKEN\r\n1 25544U\r\n"), "text/plain");
        _sky.Stage.Step(30);
        // A start alone asks for nothing here, even with outdated elements.
        Assert.Empty(_server.Requests);

        var selection = SceneObject.FindAny<SelectionScript>()!;
        selection.SelectedObject = station;
        // Choosing a satellite sets off the download, which ends some frames later.
        Assert.True(_sky.Stage.StepUntil(() => Satellites().Count(IsKnownNow) > 145));
        // The list called it SOMETHING, but only the elements are taken from there.
        Assert.Equal((name, magnitude, model), (station.Name, station.StdMagnitude, station.ModelId));

        // One question a day, and the catalogue's old elements don't come back.
        selection.SelectedObject = null;
        selection.SelectedObject = station;
        WallClock.Utc = today.AddHours(1.1);
        // Takes in the catalogue again, which could bring the old elements back over the new ones.
        _sky.Objects.TakeIn(null);
        _sky.Stage.Step(30);
        Assert.Single(_server.Requests);
        // The same bound as above, more than 145, so nothing was lost by it.
        Assert.InRange(Satellites().Count(IsKnownNow), 146, 160);

        // Whoever uses the program for minutes only gets new ones too: the next day's start asks.
        WallClock.Utc = today.AddDays(1.1);
        _sky.Objects.SatellitesLoader!.InitialLoad();
        Assert.True(_sky.Stage.StepUntil(() => _server.Requests.Count == 2));
        Assert.Equal(own, File.ReadAllText(Path.Combine(Paths.PersistentDataPath, "satellites.tle")));

        // Having an interval isn't enough: the position computed from the elements has to be a
        // number too.
        bool IsKnownNow(Satellite one) => one.ValidInterval(_sky!.Time.NowJd) != null && double.IsFinite(one.GetPosition(Christmas, _sky.Core.Navigator).X);
    }

    [Fact]
    public void Whoever_didnt_answer_is_asked_again_after_an_hour()
    {
        (_server.Fault, _server.Files["/list"]) = (Fault.CutShort, new("SOMETHING"u8.ToArray(), "text/plain"));
        Start(edition: $$"""{"satelliteElements": "{{_server.Address}}/list", "mainEndpoint": ""}""");
        var (selection, station) = (SceneObject.FindAny<SelectionScript>()!, _sky!.Objects.SkyObject<Satellite>(SkyObjectType.Satellite, 25544)!);
        // The total of requests expected in each round. The refusal is set at the end of the round
        // with 2, so it meets the third request; the last round stays at 3, since a refusal counts
        // as an answer.
        foreach (var count in new[] { 1, 2, 3, 3 })
        {
            // Choosing the same object again would be no change, so it is let go first.
            selection.SelectedObject = null;
            selection.SelectedObject = station;
            Assert.True(_sky.Stage.StepUntil(() => _server.Requests.Count == count));
            _sky.Stage.Step(30);
            // The second time it refuses, and that is an answer for a day.
            (_server.Fault, _server.Code) = (count == 2 ? Fault.Code : Fault.CutShort, 403);
            // Does what a new start of the program does.
            _sky.Objects.SatellitesLoader!.InitialLoad();
            // Gives a request too many the time to arrive before the next round counts.
            _sky.Stage.Step(30);
        }
    }

    /// <summary>A computer without a network, two days before Christmas. The list has a satellite that nobody knows yet.</summary>
    [Fact]
    public void A_list_put_into_the_profile_by_hand_brings_all_satellites_back()
    {
        var lines = File.ReadAllLines(Path.Combine(Folders.Content, "tables/satellites.tle"));
        // Of each three lines the second, at index 1, 4, 7 and so on, holds the epoch.
        for (var i = 1; i < lines.Length; i += 3)
            lines[i] = Checked(lines[i][..18] + "26356.50000000" + lines[i][32..]);
        // The first satellite again under an unknown number. Both lines need it, and each a new
        // checksum; no name line goes with them.
        var newcomer = new[] { lines[1], lines[2] }.Select(line => Checked($"{line[..2]}{New}{line[7..]}"));
        Start(now: new DateTime(2026, 12, 23, 12, 0, 0, DateTimeKind.Utc), edition: """{"satelliteElements": "", "mainEndpoint": ""}""",
            list: string.Join('\n', lines.Concat(newcomer)));
        Assert.True(_sky!.Stage.StepUntil(() => Satellites().Any(one => one.Id == New)));
        // Up to 161: the 160 of the catalogue and the newcomer.
        Assert.InRange(Satellites().Count(one => one.ValidInterval(_sky!.Time.NowJd) != null), 146, 161);
        var station = _sky!.Objects.SkyObject<Satellite>(SkyObjectType.Satellite, 25544)!;
        Assert.Equal("ISS", station.Name);
        // The list tells no brightness, so a satellite that the catalogue lacks gets this one.
        Assert.Equal(4, Satellites().Single(one => one.Id == New).StdMagnitude);
        // Both addresses are empty, so the file alone has done it.
        Assert.Empty(_server.Requests);
    }

    [Fact]
    public void A_satellite_that_the_catalogue_lacks_is_drawn_named_and_chosen()
    {
        Start(draw: true);
        // The feed brings the name and the brightness, the elements below bring the orbit; the
        // satellite needs both to be drawn under its name.
        _changes.Add(new() { ["__typename"] = "Satellite", ["id"] = New, ["name"] = "Newcomer", ["noradId"] = $"{New}", ["intrinsicMagnitude"] = -2 });
        // The space station, an eighth of a turn ahead of itself.
        var station = _sky!.Objects.SkyObject<Satellite>(SkyObjectType.Satellite, 25544)!;
        // Columns 44 to 51 of the second line are the mean anomaly in degrees. Five more put the
        // newcomer ahead on the same orbit, and the remainder keeps it below 360: 358 becomes 3.
        var anomaly = (double.Parse(station.Tle2.AsSpan(43, 8), CultureInfo.InvariantCulture) + 5) % 360;
        ServeElements([Elements(New, Line(station.Tle1, ""), Line(station.Tle2, $"{anomaly,8:0.0000}"), null, null)]);
        UpdateAfterAnHour();
        Assert.True(_sky.Stage.StepUntil(() => Satellites().Any(one => one.Id == New)));

        var newcomer = _sky.Objects.SkyObject(SkyObjectType.Satellite, New)!;
        _sky.Viewer.LookAt(newcomer.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 40;
        // Time enough for the view to settle and the name to appear.
        _sky.Stage.Step(200);
        _sky.Save("newcomer");
        Assert.True(SceneObject.FindAny<SatellitesScript>()!.GetSceneObject(New) is { SceneObject.Active: true, Point.SceneObject.Active: true });
        var names = new List<SkyObjectCaption>();
        SceneObject.FindAll(names);
        Assert.Contains(names, name => name.CaptionedObject == newcomer && name.Text == "Newcomer");

        var selection = SceneObject.FindAny<SelectionScript>()!;
        var place = _sky.OnScreen(newcomer);
        selection.OnClick((float)place.X + 640, (float)place.Y + 400);
        Assert.Same(newcomer, selection.SelectedObject);

        // Puts in the new number and, if one is given, the anomaly, which has to fill its eight
        // columns exactly. The old checksum is cut off, and the 0 only holds its place, as Checked
        // replaces the last character.
        static string Line(string line, string anomaly)
        {
            var text = $"{line[..2]}{New}{line[7..^1]}";
            if (anomaly.Length > 0)
                text = text[..43] + anomaly + text[51..];
            return Checked(text + "0");
        }
    }

    /// <summary>But not what the picture of a larger neighbour shows already: it would lie over that.</summary>
    [Fact]
    public void What_has_no_picture_gets_a_photograph()
    {
        // The media services have to be registered while the sky is being set up, before anything
        // asks for them.
        Start(services: static () =>
        {
            ServiceInitializer.RegisterInstance<IMediaDataProvider>(new MediaDataProvider());
            ServiceInitializer.RegisterInstance<ISkyMediaProvider>(new SkyMediaProvider { SkyObjectMediaTypes = [SkyObjectMediaType.Sky] });
        });
        // The odd size of 6 is the mark by which the test knows its photograph again.
        using var photograph = new Texture(6, 6, PixelFormat.Rgba8);
        _server.Files["/photo.png"] = new(photograph.Encode(PictureFormat.Png), "image/png");
        var file = new MediaFile("photo", "photo.png", _server.Files["/photo.png"].Etag, 6, 6, 99, "image/png").ToJson();
        var content = new JsonObject { ["langCode"] = "en", ["sourceUrl"] = _server.Address + "/", ["thumbnails"] = new JsonArray(file) };
        var answer = new JsonObject { ["skyMediaItems"] = new JsonArray(new JsonObject { ["id"] = "photo", ["content"] = content }) };
        // The same answer for whatever object is asked for. A JSON node can have only one parent,
        // so each answer gets a copy.
        _server.Data("getSkyObjectMediaItems", _ => new() { ["skyObject"] = answer.DeepClone() });

        var names = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();
        // The largest object without a picture file of its own.
        var dso = _sky!.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace)
            .Where(one => Folders.Locate($"Search/DSO/{names.GetMainTag(one)}.png") == null)
            .MaxBy(static one => one.AngularDiameter)!;
        // The largest of those that IsHeld picks out, for which no photograph may be asked.
        var held = _sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Where(DSOScript.IsHeld).MaxBy(static one => one.AngularDiameter)!;
        var layer = SceneObject.FindAny<DSOScript>()!.SceneObject;
        Look(held);
        // Waits until it is drawn, so that a request for it would have had its chance.
        Assert.True(_sky.Stage.StepUntil(() => Drawing(held) != null));
        Look(dso);
        // The drawing may first exist without a material or with another texture, so each of these
        // is checked in every frame.
        Assert.True(_sky.Stage.StepUntil(() =>
            Drawing(dso)?.MeshRenderer is { Enabled: true, Material: { } seen } && seen.Texture("_MainTex") is { Width: 6 }));
        // Once the photograph is there, the ellipse that marks the place has to go.
        Assert.False(Drawing(dso)!.EllipseMeshRenderer!.SceneObject.Active);
        Assert.Equal((true, false), (IsAskedFor(dso), IsAskedFor(held)));

        void Look(DeepSpaceObject at)
        {
            _sky!.Selected = at;
            _sky.Viewer.LookAt(at.Direction);
            _sky.Viewer.UniversalFieldOfView = 10;
        }

        // Looked up anew at each call, and null as long as the layer has no drawing of it.
        NxProDeepSpaceImageSceneObject? Drawing(DeepSpaceObject of) =>
            layer.Children.Select(static one => one.Get<NxProDeepSpaceImageSceneObject>()).FirstOrDefault(one => one?.Dso == of);
        // The query stands escaped in the address. The quotation marks around the number keep 5
        // from matching 57.
        bool IsAskedFor(DeepSpaceObject its) =>
            _server.Requests.Any(asked => Uri.UnescapeDataString(asked.Target).Contains($"\"id\":\"{its.Id}\"", StringComparison.Ordinal));
    }

    [Fact]
    public void A_server_that_was_away_is_heard_again()
    {
        Start();
        UpdateAfterAnHour();
        // Kept before the server goes, because the sky goes on asking at this port.
        var port = new Uri(_server.Address).Port;
        _server.Dispose();
        // Past the hour between two updates, so that the next one really tries the server.
        WallClock.Utc += TimeSpan.FromMinutes(61);
        var told = new List<bool>();
        Sky.Data.SkyObjectsDataDownloader.Instance.DownloadAndSaveAll((saved, _, _) => told.Add(saved));
        Assert.True(_sky!.Stage.StepUntil(() => told.Count == 1));
        // Told once, and told that nothing was saved.
        Assert.False(told[0]);

        _server = new(port);
        // The new server knows no answers yet.
        Serve();
        _changes.Add(new() { ["__typename"] = "Star", ["id"] = New, ["name"] = "Newcomer", ["ra"] = 1.5, ["dec"] = 2.5, ["magnitude"] = 3 });
        // A failure isn't followed by an hour of silence.
        _sky.Objects.RequestUpdate();
        // The clock hasn't moved since the failure, so the update went out without a wait.
        Assert.True(_sky.Stage.StepUntil(() => _sky.Objects.SkyObject(SkyObjectType.Star, New) != null));
    }

    private void Serve()
    {
        // The page is made at each request from what the feed holds by then.
        _server.Data("GetSkyObjectsChangesFeed", variables => new() { ["skyObjectsChangesFeed"] = _changes.Page(variables) });
        ServeElements([]);
    }

    /// <summary>An element line with the checksum that it needs.</summary>
    private static string Checked(string line) => line[..^1] + (line[..^1].Sum(sign => char.IsAsciiDigit(sign) ? sign - '0' : sign == '-' ? 1 : 0) % 10);

    /// <summary>Lets the start's own update end, and asks again when that is allowed.</summary>
    private void UpdateAfterAnHour()
    {
        var isOver = false;
        // The callback comes whether or not anything was saved; only the end matters here.
        Sky.Data.SkyObjectsDataDownloader.Instance.DownloadAndSaveAll((_, _, _) => isOver = true);
        Assert.True(_sky!.Stage.StepUntil(() => isOver));
        // One minute more than the hour for which a further update is held back.
        WallClock.Utc += TimeSpan.FromMinutes(61);
        _sky.Objects.RequestUpdate();
    }

    /// <summary>
    /// A missing bound is sent as a JSON null.
    /// </summary>
    private static JsonObject Elements(int id, string line1, string line2, string? min, string? max) =>
        new() { ["id"] = id, ["elements"] = new JsonObject { ["tle1"] = line1, ["tle2"] = line2, ["min"] = min, ["max"] = max } };

    /// <summary>
    /// Replaces the earlier answer. The nodes are copied at each request, since they can't belong
    /// to two arrays; the other kinds are sent as empty lists.
    /// </summary>
    private void ServeElements(JsonObject[] satellites) => _server.Data("GetTleAndEphemeris", _ => new()
    {
        ["satellites"] = new JsonArray([.. satellites.Select(one => one.DeepClone())]),
        ["dwarfs"] = new JsonArray(),
        ["asteroids"] = new JsonArray(),
        ["comets"] = new JsonArray(),
    });

    /// <summary>
    /// Creates the sky with the clock at the given time or that afternoon. The callback writes the
    /// list and the edition into the profile during the setup, so they are there when the loaders
    /// read them.
    /// </summary>
    private void Start(bool draw = false, DateTime? now = null, string? edition = null, string? list = null, Action? services = null) =>
        _sky = new(Evening, draw: draw, now: now ?? new(2026, 11, 24, 16, 0, 0, DateTimeKind.Utc), services: () =>
    {
        Dispatcher.Instance!.Ensure();
        if (list != null)
            File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "satellites.tle"), list);
        // By default the main endpoint is the test server; a test that counts requests for a list
        // passes an edition without one.
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), edition ?? $$"""{"mainEndpoint": "{{_server.Address}}"}""");
        ServiceInitializer.RegisterInstance<IServiceStates>(new StatesProvider());
        services?.Invoke();
    });

    /// <summary>
    /// A fresh query at each use, so satellites that join later are counted.
    /// </summary>
    private IEnumerable<Satellite> Satellites() => _sky!.Objects.SkyObjects<Satellite>(SkyObjectType.Satellite);

    /// <summary>
    /// The elements have to hold at this time, and the position computed from them has to be
    /// finite.
    /// </summary>
    private bool IsInTheSky(Satellite satellite) => satellite.IsValidTimeInterval(_sky!.Time.NowJd, Evening)
        && double.IsFinite(satellite.GetPosition(Evening, _sky.Core.Navigator).X);
}
