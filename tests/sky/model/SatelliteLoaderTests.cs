/*
 * Drives the satellite loader without a network. The nested Loader creates requests that only note
 * their query in Asked, and a test plays the server by completing them by index, with JSON through
 * Answer or with an error by hand. Load starts such a loader on the catalogue's own satellites,
 * and its InitialLoad puts two questions into the list before the test begins. Where the loader
 * goes on by itself to a further page, the test steps the stage before it looks for the next
 * question.
 */
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Service;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky;
using Ostrel.Sky.Satellites;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The server's list of the brightest satellites joins those of the catalogue.</summary>
public sealed class SatelliteLoaderTests : IDisposable
{
    /// <summary>
    /// Station is in the catalogue, while the other two numbers stand for satellites that only the
    /// server knows.
    /// </summary>
    private const int Station = 25544, New = 90001, Newer = 90002;

    private readonly Stage _stage = new(draw: false);
    private readonly Objects _objects;
    private readonly string _elements;

    public SatelliteLoaderTests()
    {
        Dispatcher.Instance!.Ensure();
        ServiceInitializer.RegisterInstance<IUpdateManager>(new UpdateManager());
        _objects = new Objects();
        _objects.Initialize();
        var station = _objects.SkyObject<Satellite>(SkyObjectType.Satellite, Station)!;
        // The satellites made up by the tests carry the station's real lines, so that they can be
        // read as valid elements; only their numbers differ. With two dollar signs single braces
        // belong to the JSON and double ones are filled in.
        _elements = $$"""{"tle1":"{{station.Tle1}}","tle2":"{{station.Tle2}}"}""";
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Pages_join_the_catalogue_and_the_first_one_is_there_next_time()
    {
        var station = _objects.SkyObject(SkyObjectType.Satellite, Station);
        var loader = Load();
        // The order matters below: index 0 is the question for the categories, index 1 the first
        // page of the brightest.
        Assert.Equal(["satelliteMasterCategories", "satelliteCategory"], loader.Asked.Select(one => one.Request.QueryName));
        loader.Answer(0,
            """[{"id":"all","content":{"name":"All"},"categories":[{"id":"weather","content":{"name":"Weather"},"satellites":{"totalCount":7}}]}]""");
        Assert.Equal(("All", "Weather", 7),
            (loader.Categories[0].Name, loader.Categories[0].SubCategories[0].Name, loader.Categories[0].SubCategories[0].TotalCount));

        loader.Answer(1, Page(4, "c2", Station, New));
        _stage.Step();
        Assert.Equal("c2", (string?)loader.Asked[2].Variables["satelliteInCategoryAfter"]);
        // The satellite without elements counts towards the total of 4 but doesn't join. So
        // loading ends after four entries, while the list has 3.
        loader.Answer(2, Page(4, "c4", Newer, 0));
        _stage.Step();
        Assert.Equal((3, true), (loader.Asked.Count, loader.BrightestCategory.IsLoaded));
        Assert.Equal([2, 3], loader.Updates);
        // The catalogue's object itself is in the category, not a second one with the same number.
        Assert.Same(station, loader.BrightestCategory.Satellites.First());
        Assert.NotNull(_objects.SkyObject(SkyObjectType.Satellite, Newer));

        // The next run begins with the disk, and keeps that when the server fails.
        var next = Load();
        next.Asked[1].Request.Completion!("satelliteCategory", QueryRequest.Status.ConnectionError, null);
        Assert.Single(next.Categories);
        // Only the first page was kept on disk, so Newer from the second is missing here.
        Assert.Equal([Station, New], next.BrightestCategory.Satellites.Select(one => one.Id));
        Assert.Equal([2], next.Updates);
    }

    [Fact]
    public void A_server_that_turns_in_a_circle_is_left_alone()
    {
        var loader = Load();
        // The bound of 9 ends the test if the loader should go on asking for ever.
        for (var i = 1; i < loader.Asked.Count && i < 9; i++)
        {
            // The total promises 1000, but the bookmark stays "c". The first answer leads to one
            // more question, and the second brings the same bookmark again and ends the loading:
            // three questions with that for the categories.
            loader.Answer(i, Page(1000, "c", New));
            _stage.Step();
        }
        Assert.Equal(3, loader.Asked.Count);
    }

    /// <summary>By elements that are long past their days some would have come down since, which is no failure.</summary>
    [Fact]
    public void Old_elements_are_not_asked_for_today() =>
        Assert.All(_objects.SkyObjects<Satellite>(SkyObjectType.Satellite), satellite => Assert.True(satellite.IsValid, satellite.Name));

    /// <summary>Its elements hold for forty days, and the program may run as long.</summary>
    [Fact]
    public void A_satellite_flies_on_where_a_new_start_would_show_it()
    {
        var landsat = _objects.SkyObject<Satellite>(SkyObjectType.Satellite, 49260)!;
        var places = new[] { 1, 24 }.Select(days =>
        {
            // Sets the day on which the program believes to be running, once a day and once 24
            // days after the epoch. The elements are then taken in anew, and both runs are asked
            // for the place at the same moment.
            WallClock.Utc = AstroDate.Convert(new AstroDate(landsat.EpochJd + days, AstronomyTimeZoneInfo.Utc))!.Value;
            landsat.UpdateData(landsat.Name, landsat.Tle1, landsat.Tle2, _objects.Earth!, landsat.MinJd, landsat.MaxJd);
            // ToList runs the two steps here, once and in order, which matters because they change
            // the clock.
            return landsat.GetPosition(landsat.EpochJd + 24, Vector3D.One);
        }).ToList();
        Assert.InRange((places[0] - places[1]).Length, 0, 1e-6);
    }

    /// <summary>Pages that bring only what the sky has are passed over, and one whose bookmark stays ends the search.</summary>
    [Fact]
    public void A_search_brings_what_is_new_page_by_page()
    {
        var (loader, found) = (Load(), new List<(string Key, string? Bookmark, int[] New)>());
        void Search(string key) =>
            loader.Search(key, (answered, bookmark, satellites) => found.Add((answered, bookmark, [.. satellites.Select(one => one.Id)])));
        // Drops the two questions of the start, so that the indexes below count those of the
        // search.
        loader.Asked.Clear();
        Search("station");
        // The station is already in the sky, so the caller hears nothing and the loader asks again
        // by itself, with bookmark b1.
        loader.Answer(0, Found("b1", Station));
        _stage.Step();
        Assert.Empty(found);
        Assert.Equal((null, "b1"), ((string?)loader.Asked[0].Variables["searchBookmark"], (string?)loader.Asked[1].Variables["searchBookmark"]));
        loader.Answer(1, Found("b2", Station, New));
        // The same key again goes on from the last bookmark. The answer repeats b2, and that ends
        // the search, though it still brings Newer.
        Search("station");
        loader.Answer(2, Found("b2", Newer));
        // Tuples would compare their arrays by reference, so the numbers are compared one by one.
        Assert.Equal([("station", "b2", [New]), ("station", "b2", [Newer])], found,
            static (a, b) => (a.Key, a.Bookmark) == (b.Key, b.Bookmark) && a.New.SequenceEqual(b.New));
        Assert.True(loader.IsSearchEnded);

        // Nobody waits any more.
        Search("moon");
        loader.CancelSearch();
        // The answer to a cancelled search may still arrive, and must not reach the caller.
        loader.Answer(3, Found("b1", 90003));
        Assert.Equal(2, found.Count);

        string Found(string bookmark, params int[] ids) => $$"""{"bookmark":"{{bookmark}}","satellites":[{{string.Join(',', ids.Select(Node))}}]}""";
    }

    [Fact]
    public void A_category_and_a_single_satellite_come_when_they_are_wanted()
    {
        var (loader, calls, weather) = (Load(), new List<int>(), new Category("weather"));
        loader.Asked.Clear();
        for (var page = 0; page < 3; page++)
            loader.LoadCategory(weather, category => calls.Add(category.Satellites.Count));
        loader.Answer(0, Page(9, "c1", New));
        loader.Asked[1].Request.Completion!("satelliteCategory", QueryRequest.Status.ConnectionError, null);
        // An empty page ends the category, even though only 1 of the promised 9 has come.
        loader.Answer(2, """{"id":"weather","content":{"name":"Weather"},"satellites":{"totalCount":9,"edges":[]}}""");
        Assert.True(weather.IsLoaded);
        loader.LoadCategory(weather, category => calls.Add(category.Satellites.Count));
        // Each of the four calls is answered with what the category holds by then: after a page,
        // after an error, after the empty page, and at last without any question.
        Assert.Equal([1, 1, 1, 1], calls);
        Assert.Equal(3, loader.Asked.Count);

        var single = new List<int?>();
        loader.LoadSatellite(Station, one => single.Add(one?.Id));
        loader.LoadSatellite(5, one => single.Add(one?.Id));
        // The station is known and is handed over without a question, so the fourth question is
        // the one for number 5, filled up to five digits.
        Assert.Equal("00005", (string?)loader.Asked[3].Variables["id"]);
        loader.Answer(3, Node(Newer));
        Assert.Equal([Station, Newer], single);
        // The data are filed under the number in the answer, not under the one that was asked for.
        Assert.Equal(Newer, loader.RawData(Newer)?.Id);
    }

    /// <summary>One of them comes without elements. The next time the disk answers, and a server that fails leaves nothing.</summary>
    [Fact]
    public void Several_satellites_are_asked_for_by_their_numbers()
    {
        var (loader, told) = (Load(), new List<IEnumerable<int>?>());
        loader.Asked.Clear();
        loader.AskFor(["5", $"{New}", $"{Newer}"], satellites => told.Add(satellites?.Select(one => one.Id))).Post(true);
        Assert.Equal("""["00005","90001","90002"]""", loader.Asked[0].Variables["ids"]!.ToJsonString());
        // The entry without elements is left out of the list, and the others keep their order.
        loader.Answer(0, $"[{Node(New)},{Node(0)},{Node(Newer)}]");
        var again = loader.AskFor(["5"], satellites => told.Add(satellites?.Select(one => one.Id)));
        // Local tells the stored list of the earlier answer, before the failing question tells
        // null.
        again.Local();
        again.Post(false);
        loader.Asked[1].Request.Completion!("satellites", QueryRequest.Status.ConnectionError, null);
        Assert.Equal([[New, Newer], [New, Newer], null], told);
    }

    /// <summary>Whatever comes in which order.</summary>
    [Fact]
    public void The_newest_elements_win()
    {
        var (loader, station) = (Load(), _objects.SkyObject<Satellite>(SkyObjectType.Satellite, Station)!);
        // Kept before the first merge, because merging changes the station itself.
        var (line, epoch, name) = (station.Tle1, station.EpochJd, station.Name);
        Assert.Same(station, loader.MergeSatellite(At(3, "newer")));
        Assert.Equal((epoch + 3, "newer"), (station.EpochJd, station.Name));
        // Elements and name are judged apart: the older elements are refused, while the name of
        // the latest merge is taken.
        loader.MergeSatellite(At(0, name!));
        Assert.Equal((epoch + 3, name), (station.EpochJd, station.Name));

        // A source that says how long they hold knows better than we.
        loader.MergeSatellite(At(3, name!, epoch + 5));
        Assert.Equal(epoch + 5, station.MaxJd);
        // A merge without a limit of its own leaves the one that a source has stated.
        loader.MergeSatellite(At(3, name!));
        Assert.Equal(epoch + 5, station.MaxJd);

        // Builds the station's elements anew with an epoch some days later. The epoch takes 14
        // characters from index 18, as two digits of the year and the day with its fraction:
        // 24100.5 and 3 days give 24103.50000000. This holds while the day stays within the year.
        Satellite At(int days, string called, double? max = null)
        {
            var epoch = double.Parse(line.AsSpan(18, 14), System.Globalization.CultureInfo.InvariantCulture) + days;
            var text = line[..18] + $"{epoch:00000.00000000}" + line[32..^1];
            // The last digit of a line is its checksum, the sum of the digits with a minus counted
            // as 1, modulo 10. It has to be made anew because the epoch has changed.
            text += text.Sum(sign => char.IsAsciiDigit(sign) ? sign - '0' : sign == '-' ? 1 : 0) % 10;
            return SatelliteFactory.Create(new() { Id = Station, Name = called, Tle = new(text, station.Tle2, null, max) }, _objects.Earth!)!;
        }
    }

    [Fact]
    public void Without_a_server_there_is_nothing_to_tell()
    {
        var told = new List<string>();
        // A named function, so that the same listener can be taken off again; the event is static
        // and would otherwise keep it after the test.
        void Listen(LogLevel level, string line, string stack) => told.Add(line);
        Log.Written += Listen;
        _objects.SatellitesLoader!.InitialLoad();
        _stage.Step(3);
        Log.Written -= Listen;
        Assert.Empty(told);
    }

    private Loader Load()
    {
        // Sharing the catalogue's collection is what lets the loader recognise satellites that the
        // sky already has.
        var loader = new Loader { ParentObject = _objects.Earth, Satellites = ((SatelliteLoader)_objects.SatellitesLoader!).Satellites };
        // Listens before the load begins, since a list from the disk is told as an update too.
        loader.CategoryUpdated += category => loader.Updates.Add(category.Satellites.Count);
        loader.InitialLoad();
        return loader;
    }

    /// <summary>Number 0 comes without elements.</summary>
    private string Page(int total, string cursor, params int[] ids)
    {
        var edges = ids.Select(id => $$"""{"cursor":"{{cursor}}","node":{{Node(id)}}}""");
        // Three dollar signs are needed because the JSON itself has two closing braces in a row.
        return $$$"""{"id":"x","content":{"name":"Bright"},"satellites":{"totalCount":{{{total}}},"edges":[{{{string.Join(',', edges)}}}]}}""";
    }

    private string Node(int id) => $$$"""{"__typename":"Satellite","id":{{{id}}},"name":"S","elements":{{{(id == 0 ? "null" : _elements)}}}}""";

    private sealed class Loader() : NxProSatelliteLoader(null)
    {
        public List<(QueryRequest Request, JsonObject Variables)> Asked { get; } = [];
        public List<int> Updates { get; } = [];
        /// <summary>
        /// Completes the question at once, in the caller's own turn. The same question can be
        /// completed only through its index, which follows the order of sending.
        /// </summary>
        public void Answer(int request, string json) =>
            Asked[request].Request.Completion!(Asked[request].Request.QueryName, QueryRequest.Status.Complete, Json.Parse(json));
        public Request AskFor(string[] numbers, Action<IReadOnlyList<Satellite>?> completion) => CreateRequest().Satellites(numbers, completion);
        protected override Request CreateRequest() => new Question(this, ParentObject);

        private sealed class Question(Loader loader, SolarObject? earth) : Request(null, earth)
        {
            protected override void Send(QueryRequest request, JsonObject variables)
            {
                // A server refuses what it can't read.
                Assert.Equal(request.Scheme.Count(static it => it == '{'), request.Scheme.Count(static it => it == '}'));
                loader.Asked.Add((request, variables));
            }
        }
    }
}
