using System.Text.Json.Nodes;
using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A catalogue that a content server on this machine keeps current.</summary>
public sealed class ServedCatalogueTests : IDisposable
{
    private const int First = 900000;

    private readonly TestServer _server = new();
    private readonly ChangesFeed _changes = new();
    private Stage _stage = new(draw: false);

    public ServedCatalogueTests()
    {
        _server.Data("GetSkyObjectsChangesFeed", variables => new() { ["skyObjectsChangesFeed"] = _changes.Page(variables) });
        Start();
    }

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void A_start_goes_on_where_the_last_one_was_killed()
    {
        for (var i = 0; i < 1200; i++)
            _changes.Add(Shower(i));
        // The third page doesn't come.
        var pages = _server.Answers["GetSkyObjectsChangesFeed"];
        _server.Answers["GetSkyObjectsChangesFeed"] = variables => (string?)variables!["after"] == "c1000" ? null : pages(variables);
        SkyObjectsDataDownloader.Instance.DownloadAndSaveSkyObjectsChangesFeed(null);
        Assert.True(_stage.StepUntil(() => Asked().Count == 3));
        Assert.Equal([null, "c500", "c1000"], Asked());
        Assert.Equal("c1000", SkyObjectsDB.Instance.GetSkyObjectsFeedCursor());

        var file = Directory.GetFiles(Paths.PersistentDataPath, "sky_objects*.sqlite").Single();
        var (name, killed) = (Path.GetFileName(file), File.ReadAllBytes(file));
        _stage.Dispose();
        _stage = new(draw: false);
        File.WriteAllBytes(Path.Combine(Paths.PersistentDataPath, name), killed);
        Start();
        _server.Answers["GetSkyObjectsChangesFeed"] = pages;
        _server.ForgetRequests();
        (bool Saved, bool NotModified, int? Count)? end = null;
        SkyObjectsDataDownloader.Instance.DownloadAndSaveSkyObjectsChangesFeed((saved, notModified, feed) =>
            end = (saved, notModified, feed?.SkyObjectsChanges.Count));
        Assert.True(_stage.StepUntil(() => end != null));
        Assert.Equal((true, false, 200), end);
        Assert.Equal(["c1000"], Asked());
        Assert.All(Enumerable.Range(0, 1200), i => Assert.NotNull(SkyObjectsDB.Instance.GetMeteorShower(First + i)));
    }

    /// <summary>Members of other kinds than agreed, and an object twice on a page, for which one more page is asked for.</summary>
    [Fact]
    public void What_a_page_should_not_hold_harms_nobody()
    {
        _changes.Add(Shower(0));
        _changes.Add(new() { ["__typename"] = new JsonArray("MeteorShower"), ["id"] = First });
        _changes.Add(new() { ["__typename"] = "MeteorShower", ["id"] = $"{First + 1}", ["zhr"] = "120", ["name"] = 5, ["constellation"] = new JsonArray(1) });
        _changes.Add(Shower(0));
        var end = (false, false);
        SkyObjectsDataDownloader.Instance.DownloadAndSaveSkyObjectsChangesFeed((saved, notModified, _) => end = (saved, notModified));
        Assert.True(_stage.StepUntil(() => end != default));
        Assert.Equal((true, false), end);
        Assert.Equal([null, "c4"], Asked());
        Assert.Equal((120, null), (SkyObjectsDB.Instance.GetMeteorShower(First + 1)!.Zhr, SkyObjectsDB.Instance.GetMeteorShower(First + 1)!.Name));
    }

    /// <summary>Each of them would have left a black window at the next start.</summary>
    [Fact]
    public void The_server_cannot_take_the_Earth_away()
    {
        _changes.Add(Planet(3, 0), removed: true);
        _changes.Add(Planet(31, null));
        _changes.Add(Planet(0, 3));
        _changes.Add(Planet(5, 5));
        _changes.Add(Planet(41, 4), removed: true);
        _changes.Add(Planet(4, 0));
        IEnumerable<int>? changed = null;
        SkyObjectsDataDownloader.Instance.DownloadAndSaveSkyObjectsChangesFeed((_, _, feed) => changed = feed!.SkyObjectsChanges.Keys.Select(key => key.Id));
        Assert.True(_stage.StepUntil(() => changed != null));
        Assert.Equal([4, 41], changed!.Order());
        Assert.Equal(("Earth", "Changed", null),
            (SkyObjectsDB.Instance.GetPlanet(3)?.Name, SkyObjectsDB.Instance.GetPlanet(4)?.Name, SkyObjectsDB.Instance.GetPlanet(41)));

        static JsonObject Planet(int id, int? parent) => new()
        {
            ["__typename"] = "Planet",
            ["id"] = id,
            ["name"] = "Changed",
            ["parent"] = parent == null ? null : new JsonObject { ["id"] = parent },
        };
    }

    private static JsonObject Shower(int i) => new() { ["__typename"] = "MeteorShower", ["id"] = First + i, ["name"] = $"Shower {i}" };

    /// <summary>The cursors that were asked for, each once.</summary>
    private List<string?> Asked() => [.. _server.Requests.Where(request => request.Method == "GET")
        .Select(request => (string?)JsonNode.Parse(Uri.UnescapeDataString(request.Target[(request.Target.IndexOf("&variables=") + 11)..]))!["after"])];

    private void Start()
    {
        Dispatcher.Instance!.Ensure();
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{_server.Address}}"}""");
        ServiceInitializer.RegisterInstance<IServiceStates>(new StatesProvider());
    }
}
