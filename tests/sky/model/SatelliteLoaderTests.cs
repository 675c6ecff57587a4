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
        _elements = $$"""{"tle1":"{{station.Tle1}}","tle2":"{{station.Tle2}}"}""";
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Pages_join_the_catalogue_and_the_first_one_is_there_next_time()
    {
        var station = _objects.SkyObject(SkyObjectType.Satellite, Station);
        var loader = Load();
        Assert.Equal(["satelliteMasterCategories", "satelliteCategory"], loader.Asked.Select(one => one.Request.QueryName));
        loader.Answer(0,
            """[{"id":"all","content":{"name":"All"},"categories":[{"id":"weather","content":{"name":"Weather"},"satellites":{"totalCount":7}}]}]""");
        Assert.Equal(("All", "Weather", 7),
            (loader.Categories[0].Name, loader.Categories[0].SubCategories[0].Name, loader.Categories[0].SubCategories[0].TotalCount));

        loader.Answer(1, Page(4, "c2", Station, New));
        _stage.Step();
        Assert.Equal("c2", (string?)loader.Asked[2].Variables["satelliteInCategoryAfter"]);
        loader.Answer(2, Page(4, "c4", Newer, 0));
        _stage.Step();
        Assert.Equal((3, true), (loader.Asked.Count, loader.BrightestCategory.IsLoaded));
        Assert.Equal([2, 3], loader.Updates);
        Assert.Same(station, loader.BrightestCategory.Satellites.First());
        Assert.NotNull(_objects.SkyObject(SkyObjectType.Satellite, Newer));

        // The next run begins with the disk, and keeps that when the server fails.
        var next = Load();
        next.Asked[1].Request.Completion!("satelliteCategory", QueryRequest.Status.ConnectionError, null);
        Assert.Single(next.Categories);
        Assert.Equal([Station, New], next.BrightestCategory.Satellites.Select(one => one.id));
        Assert.Equal([2], next.Updates);
    }

    [Fact]
    public void A_server_that_turns_in_a_circle_is_left_alone()
    {
        var loader = Load();
        for (var i = 1; i < loader.Asked.Count && i < 9; i++)
        {
            loader.Answer(i, Page(1000, "c", New));
            _stage.Step();
        }
        Assert.Equal(3, loader.Asked.Count);
    }

    [Fact]
    public void Without_a_server_there_is_nothing_to_tell()
    {
        var told = new List<string>();
        void Listen(LogLevel level, string line, string stack) => told.Add(line);
        Log.Written += Listen;
        _objects.SatellitesLoader!.InitialLoad();
        _stage.Step(3);
        Log.Written -= Listen;
        Assert.Empty(told);
    }

    private Loader Load()
    {
        var loader = new Loader { ParentObject = _objects.Earth, Satellites = ((SatelliteLoader)_objects.SatellitesLoader!).Satellites };
        loader.CategoryUpdated += category => loader.Updates.Add(category.Satellites.Count);
        loader.InitialLoad();
        return loader;
    }

    /// <summary>Number 0 comes without elements.</summary>
    private string Page(int total, string cursor, params int[] ids)
    {
        var edges = ids.Select(id =>
            $$$"""{"cursor":"{{{cursor}}}","node":{"__typename":"Satellite","id":{{{id}}},"name":"S","elements":{{{(id == 0 ? "null" : _elements)}}}}}""");
        return $$$"""{"id":"x","content":{"name":"Bright"},"satellites":{"totalCount":{{{total}}},"edges":[{{{string.Join(',', edges)}}}]}}""";
    }

    private sealed class Loader() : NxProSatelliteLoader(null)
    {
        public List<(QueryRequest Request, JsonObject Variables)> Asked { get; } = [];
        public List<int> Updates { get; } = [];
        public void Answer(int request, string json) =>
            Asked[request].Request.Completion!(Asked[request].Request.QueryName, QueryRequest.Status.Complete, Json.Parse(json));
        protected override Request CreateRequest() => new Question(this, ParentObject);

        private sealed class Question(Loader loader, SolarObject? earth) : Request(null, earth)
        {
            protected override void Send(QueryRequest request, JsonObject variables) => loader.Asked.Add((request, variables));
        }
    }
}
