/*
 * Drives the registry of sky objects through loading, hourly renewal, searches and changes from a
 * server. The constructor fills it and steps the stage before it subscribes to ObjectsUpdated, so
 * that _told starts without the news of loading. Updates passes an hour on demand, and Server
 * answers a query within the call and notes its name. What the registry does in later frames shows
 * after _stage.Step, which is why some tests step before they assert.
 */
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Core;
using Ostrel.Service;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Xunit;
using Star = Ostrel.Sky.Star;

namespace Ostrel.Tests;

/// <summary>The shipped catalogue as living objects, and what becomes of them when something changes.</summary>
public sealed class RegistryTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly Updates _updates = new();
    private readonly Objects _objects;
    /// <summary>
    /// Announcements in the order they came; tests compare the whole list, so an extra or repeated
    /// one fails too.
    /// </summary>
    private readonly List<string> _told = [];

    public RegistryTests()
    {
        Dispatcher.Instance!.Ensure();
        // Registered before the registry is built, so that its hourly work hangs on the instance
        // that PassHour raises.
        ServiceInitializer.RegisterInstance<IUpdateManager>(_updates);
        _objects = new Objects();
        _objects.Initialize();
        _stage.Step(3);
        // A single object is noted with its id, as in "Star 12"; null, an empty list or several
        // objects leave the type alone. Take(2) stops counting at the second, so a long list isn't
        // walked.
        _objects.ObjectsUpdated += (type, objects) =>
            _told.Add(objects is { } list && list.Take(2).Count() == 1 ? $"{type} {list.First().Id}" : type.ToString());
    }

    public void Dispose()
    {
        _objects.Dispose();
        _stage.Dispose();
    }

    /// <summary>
    /// The numbers are lower bounds: a catalogue may grow, but a table that is empty or cut short
    /// fails.
    /// </summary>
    [Theory]
    [InlineData(SkyObjectType.Star, 4000)]
    [InlineData(SkyObjectType.Planet, 30)]
    [InlineData(SkyObjectType.Constellation, 88)]
    [InlineData(SkyObjectType.DeepSpace, 100)]
    [InlineData(SkyObjectType.MeteorShower, 10)]
    [InlineData(SkyObjectType.Satellite, 50)]
    [InlineData(SkyObjectType.Asteroid, 10)]
    [InlineData(SkyObjectType.Dwarf, 2)]
    [InlineData(SkyObjectType.Comet, 1000)]
    public void Every_kind_is_there(SkyObjectType type, int atLeast)
    {
        var all = _objects.SkyObjects(type);
        Assert.True(all.Count >= atLeast, $"{all.Count}");
        Assert.Same(all.First(), _objects.SkyObject(type, all.First().Id));
        Assert.All(all.Take(100), one => Assert.Equal(type, one.Type));
    }

    [Fact]
    public void A_faint_star_comes_from_the_catalogue_when_it_is_asked_for()
    {
        // Picks a star that the database has and the registry hasn't loaded, whatever the limit
        // between them is.
        var faint = SkyObjectsDB.Instance.GetStars().First(star => _objects.SkyObjects(SkyObjectType.Star).All(known => known.Id != star.Id));
        // The catalogue's value is narrowed to float first, so digits beyond single precision
        // don't count.
        Assert.Equal((float)faint.Ra, _objects.SkyObject<Star>(SkyObjectType.Star, faint.Id)!.Ra);
        // Asking for the star must not add it to the loaded ones.
        Assert.DoesNotContain(_objects.SkyObjects(SkyObjectType.Star), star => star.Id == faint.Id);
        Assert.Null(_objects.SkyObject(SkyObjectType.Star, -7));
    }

    /// <summary>No server answers: what moves is read and told anew all the same, and a satellite stays the object that it was.</summary>
    [Fact]
    public void Each_hour_renews_what_moves()
    {
        // Both are taken before the hour passes, so that identity can be compared across it. The
        // comet is replaced by a new instance with equal content, while the satellite is kept.
        var satellite = _objects.SkyObjects(SkyObjectType.Satellite).First();
        var comet = _objects.SkyObjects(SkyObjectType.Comet).First();
        _updates.PassHour();
        _stage.Step(3);
        Assert.Equal(["Comet", "Asteroid", "Dwarf", "Satellite"], _told);
        Assert.Same(satellite, _objects.SkyObject(SkyObjectType.Satellite, satellite.Id));
        Assert.NotSame(comet, _objects.SkyObject(SkyObjectType.Comet, comet.Id));
        Assert.True(comet.IsEqualTo(_objects.SkyObject(SkyObjectType.Comet, comet.Id)));
    }

    [Fact]
    public void Of_the_24_hours_of_a_day_the_last_asks_for_all_changes()
    {
        var server = new Server(null);
        SkyObjectsDataDownloader.Instance = server;
        for (var hour = 0; hour < 25; hour++)
            _updates.PassHour();
        // 25 hours give 26 queries, because the feed is asked for besides the hourly query and not
        // instead of it. The server fails each time, yet the feed isn't asked for again in the
        // hour that follows.
        Assert.Equal([.. Enumerable.Repeat("GetTleAndEphemeris", 23), "GetSkyObjectsChangesFeed", "GetTleAndEphemeris", "GetTleAndEphemeris"], server.Asked);
    }

    [Fact]
    public void What_a_search_has_found_survives_the_next_renewal()
    {
        var known = (Comet)new SkyObjectsDataProvider().Get<Ostrel.Sky.Data.SkyObject>(SkyObjectType.Comet)[0];
        // Takes the id and elements of a comet that the registry already has, so Merge must put
        // this one in its place. An ordinary comet gets a new instance each hour, as the renewal
        // test shows; this one must stay.
        var found = SolarConstructor.CreateElliptical(new Comet { Id = known.Id, Name = "Found", Ephemeris = known.Ephemeris }, _objects.Sun!)!;
        Assert.Same(found, _objects.Merge(found));
        Assert.Equal([$"Comet {found.Id}"], _told);
        _updates.PassHour();
        _stage.Step(3);
        Assert.Same(found, _objects.SkyObject(SkyObjectType.Comet, found.Id));
    }

    [Fact]
    public void A_changed_star_takes_the_place_of_the_old_one_and_is_told_once()
    {
        var (old, gone) = ((Star)_objects.SkyObjects(SkyObjectType.Star).First(), _objects.SkyObjects(SkyObjectType.MeteorShower).First());
        // One entry for each outcome: a record replaces the object, null removes it, and a
        // constellation of type RayHelper is passed over.
        _objects.TakeIn(new Dictionary<(SkyObjectType, int), Ostrel.Sky.Data.SkyObject?>
        {
            [(SkyObjectType.Star, old.Id)] = new Ostrel.Sky.Data.Star { Id = old.Id, Ra = 5, Dec = 5, Magnitude = 1 },
            [(SkyObjectType.MeteorShower, gone.Id)] = null,
            [(SkyObjectType.Constellation, 900)] = new Ostrel.Sky.Data.Constellation { Id = 900, ConstellationType = ConstellationType.RayHelper },
        });
        // The moving kinds are told by type although no record of theirs was given. The star is
        // told by id, once; the removed shower and the ignored constellation add nothing.
        Assert.Equal(["Comet", "Asteroid", "Dwarf", "Satellite", $"Star {old.Id}"], _told);
        Assert.Equal(5, _objects.SkyObject<Star>(SkyObjectType.Star, old.Id)!.Ra);
        Assert.Null(_objects.SkyObject(SkyObjectType.MeteorShower, gone.Id));
        Assert.Null(_objects.SkyObject(SkyObjectType.Constellation, 900));
    }

    [Fact]
    public void Bad_records_are_left_out_and_a_moon_finds_its_planet_wherever_it_stands()
    {
        // The Moon comes before the Earth on purpose: its parent must be found although it is read
        // later. Id 777 is dropped, and the others keep their order, so bodies[2] is the Sun.
        var bodies = SolarConstructor.CreateSolar([new Planet { Id = 31, Name = "Moon", ParentId = 3 }, new Planet { Id = 777, Name = "Vulcan", ParentId = 0 },
            new Planet { Id = 3, Name = "Earth", ParentId = 0 }, new Planet { Id = 0, Name = "Sun" }]);
        Assert.Equal([31, 3, 0], bodies.Select(body => body.Id));
        Assert.Equal(3, bodies[0].Parent(2460000)!.Id);

        var elements = ((Comet)new SkyObjectsDataProvider().Get<Ostrel.Sky.Data.SkyObject>(SkyObjectType.Comet)[0]).Ephemeris!.Value;
        // One element that is no number gives null instead of a body. The copy made by "with"
        // leaves the other elements valid, so the refusal is due to this one.
        Assert.Null(SolarConstructor.CreateElliptical(new Comet { Id = 1, Name = "Noise", Ephemeris = elements with { QR = double.NaN } }, bodies[2]));
        Assert.Null(SolarConstructor.CreateElliptical(new Asteroid { Id = 1, Name = "Noise", Ephemeris = elements with { MA = double.NaN } }, bodies[2]));
        // The Earth is a planet and no small body, so good elements are refused for it.
        Assert.False(_objects.UpdateSmallSolarObject(SkyObjectType.Planet, 3, elements));
    }

    [Fact]
    public void Damaged_elements_leave_a_satellite_as_it_was_and_new_ones_count_from_their_own_day()
    {
        var station = _objects.SkyObject<Ostrel.Sky.Satellite>(SkyObjectType.Satellite, 25544)!;
        // Values are kept, not the object, because UpdateData works on the station itself.
        var (name, line1, line2, place) = (station.Name, station.Tle1, station.Tle2, station.GetPosition(2461368, Vector3D.Up));
        var told = new List<string>();
        // The log is shared by the whole process, so the listener is taken off again before the
        // valid update.
        Log.Written += Listen;
        // Three kinds of damage: letters for the decimal points, a second line cut at 40
        // characters, and none at all. Each must leave name, lines and position alone and log one
        // line.
        foreach (var (first, second) in ((string, string?)[])[(line1.Replace('.', 'S'), line2), (line1, line2[..40]), (line1, null)])
        {
            station.UpdateData("Noise", first, second!, _objects.Earth!, null, null);
            Assert.Equal((name, line1, line2, place), (station.Name, station.Tle1, station.Tle2, station.GetPosition(2461368, Vector3D.Up)));
        }
        Log.Written -= Listen;
        Assert.Equal(3, told.Count);

        station.UpdateData(name, line1, line2, _objects.Earth!, 2461400, 2461420);
        Assert.True(station.IsValidTimeInterval(2461410, 2461411));
        var group = _objects.SkyObjects<Ostrel.Sky.SatelliteGroup>(SkyObjectType.SatelliteGroup).Single(it => it.SatelliteIds[0] == 25544);
        // The group must follow its member: it hands out the very orbit that the station now has,
        // not an older one.
        Assert.Same(station.OrbitByJd(2461410), group.OrbitByJd(2461410));

        void Listen(LogLevel level, string line, string stack)
        {
            // Other lines may pass through the log meanwhile; those that don't begin with this
            // satellite aren't counted.
            if (line.StartsWith("Satellite 25544", StringComparison.Ordinal))
                told.Add(line);
        }
    }

    [Fact]
    public void A_search_on_the_server_brings_its_finds_into_the_registry()
    {
        var known = _objects.SkyObjects(SkyObjectType.Star).First();
        // Three nodes: a star already loaded, with a new ra; a planet; and a star that is unknown
        // so far.
        SkyObjectsDataDownloader.Instance =
            new Server($$"""
                {"bookmark":"next","nodes":[
                  {"__typename":"Star","id":{{known.Id}},"ra":7},{"__typename":"Planet","id":3},{"__typename":"Star","id":777777777}]}
                """);
        SearchResult? found = null;
        _objects.SearchServerSkyObjects("a", null, result => found = result);
        // The server's count covers all 3 nodes, while the result below holds 2, because the
        // planet is left out. No step is needed, since Server answers within the call.
        Assert.Equal(("next", 3), (found!.Value.Bookmark, found.Value.ServerAnswerSkyObjectsCount));
        Assert.Equal([(known.Id, false), (777_777_777, true)], found.Value.SkyObjects.Select(one => (one.Object.Id, one.IsNew)));
        Assert.Equal(7, _objects.SkyObject<Star>(SkyObjectType.Star, known.Id)!.Ra);
    }

    [Fact]
    public void Without_a_server_every_question_is_answered_in_a_later_frame()
    {
        var answers = new List<object?>();
        _objects.SearchServerSkyObjects("a", null, result => answers.Add(result));
        _objects.GetServerSkyObject(SkyObjectType.Star, 1, answers.Add);
        _objects.GetServerSkyObjects([(SkyObjectType.Star, 1)], answers.Add);
        // No callback may run inside its own call; a caller can rely on the answer coming
        // afterwards, here within three frames.
        Assert.Empty(answers);
        _stage.Step(3);
        Assert.Equal([null, null, null], answers);
    }

    /// <summary>Thirty days on a worker while the sky goes on, and the same days alone.</summary>
    [Fact]
    public async Task Bodies_of_ones_own_may_be_asked_on_another_thread()
    {
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        SkyCoreBase.GetSimulateLightSpeed = static () => false;
        var asteroid = _objects.SkyObjects(SkyObjectType.Asteroid).First().Id;
        var worker = Task.Run(() => Month(asteroid), TestContext.Current.CancellationToken);
        // Keeps the registry's bodies busy with other dates for as long as the worker runs. If the
        // detached bodies shared changing state with them, the worker's positions could come out
        // different.
        for (var jd = 2460000.0; !worker.IsCompleted; jd += 3)
            foreach (var body in _objects.SolarObjects())
                body.GetPosition(jd, Vector3D.Zero);
        // The left side is computed once the worker is done, so it runs alone. Both lists hold
        // 1440 positions, two bodies for 720 hours, and must agree exactly.
        Assert.Equal(Month(asteroid), await worker);

        static List<Vector3D> Month(int asteroid)
        {
            // Created inside the method, so each run has bodies of its own.
            SolarObject[] bodies = [SolarConstructor.Detached.CreatePlanetObject(31)!, SolarConstructor.Detached.CreateAsteroid(asteroid)!];
            return [.. Enumerable.Range(0, 720).SelectMany(hour => bodies.Select(body => body.GetPosition(2460310.5 + (hour / 24.0), Vector3D.Zero)))];
        }
    }

    /// <summary>For a scene that needs no more than the light of the Sun and the Moon.</summary>
    [Fact]
    public void A_small_registry_stands_alone()
    {
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        var small = new SimpleObjects();
        small.Initialize();
        Assert.Equal([0, 3, 31], small.SolarObjects().Select(body => body.Id).Order());
        Assert.Equal(3, small.Moon!.Parent(2460000)!.Id);
        var star = new Star { Id = 7 };
        // A star can be merged although this registry loads none by itself.
        Assert.Same(star, small.Merge(star));
        Assert.Same(star, small.SkyObject(SkyObjectType.Star, 7));
    }

    /// <summary>Gives one answer to all questions; null is a failure.</summary>
    private sealed class Server(string? answer) : SkyObjectsDataDownloader
    {
        public List<string> Asked { get; } = [];

        protected override void Post(QueryRequest request, JsonObject? variables)
        {
            // Noted before the answer is given, because the completion may ask the next question,
            // which then follows in the list.
            Asked.Add(request.QueryName);
            request.Completion!(request.Tags[0], answer == null ? QueryRequest.Status.ConnectionError : QueryRequest.Status.Complete,
                answer == null ? null : Json.Parse(answer));
        }
    }

    /// <summary>
    /// The hour is the one event that can be raised here. The others have empty accessors, so their
    /// subscribers are dropped and never called.
    /// </summary>
    private sealed class Updates : IUpdateManager
    {
        public event Action? HourPassed;
        public event Action? NetworkAvailable { add { } remove { } }
        public event Action? DayPassed { add { } remove { } }
        public event Action? ClockSetBack { add { } remove { } }
        public event Action? BackgroundEntered { add { } remove { } }
        public event Action? ForegroundEnteredDefault { add { } remove { } }
        public event Action? ForegroundEnteredAfterDefaultDeltaTime { add { } remove { } }
        public TimeSpan ForegroundEnteredDefaultDeltaTime { get; set; }
        public void SubscribeToForegroundEnteredAfterCustomDeltaTime(Action method, TimeSpan deltaTime) { }
        public void UnsubscribeFromForegroundEnteredAfterCustomDeltaTime(Action method, TimeSpan deltaTime) { }
        public void PassHour() => HourPassed?.Invoke();
    }
}
