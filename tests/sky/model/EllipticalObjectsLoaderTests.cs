using System.Text;
using System.Text.Json.Nodes;
using Ostrel.Server;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Small bodies from a document server on this machine.</summary>
public sealed class EllipticalObjectsLoaderTests : IDisposable
{
    private const string Elements = "/ostrel-horizons/_design/ephemeris/_view/by_jd", Info = "/ostrel-horizons/_design/objects/_view/by_name";
    private const int First = 50_000_000;

    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();
    private readonly LogLines _log = new();
    private readonly EllipticalObjectsLoader _loader = new();
    private readonly List<(SkyObjectType Type, int Count)> _told = [];

    public EllipticalObjectsLoaderTests()
    {
        Dispatcher.Instance!.Ensure();
        // At the first start of a version everything is asked for anew.
        PreferencesEx.SetString("Version", Versions.Version.ToString());
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        _loader.ObjectsUpdated += (type, bodies) => _told.Add((type, bodies!.Count()));
    }

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void Bodies_arrive_change_and_go()
    {
        Connect();
        var shipped = ObjectsDB.EllipticalObjects.Count();
        WallClock.Utc = new(2027, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        Serve(10, period: 365.25);
        Ask();
        Assert.Equal([SkyObjectType.Comet, SkyObjectType.Asteroid, SkyObjectType.Dwarf], _told.Select(one => one.Type));
        Assert.All(_told, one => Assert.True(one.Count > 0));
        Assert.Contains(_server.Requests, asked => asked.ToString().Contains("start_key=%5B2461407%5D&end_key=%5B2461407,%7B%7D%5D"));
        Assert.Equal(shipped + 10, ObjectsDB.EllipticalObjects.Count());
        var comet = ObjectsDB.GetElliptical(First)!;
        Assert.Equal((1, "a\tb\nc", 0f, 7f, true), (comet.Period, comet.Info, comet.CometAngularComaDiameter, comet.CometMagnitude, comet.FromServer));

        Serve(9, period: 730.5);
        Ask();
        Assert.Equal((shipped + 9, 2.0), (ObjectsDB.EllipticalObjects.Count(), ObjectsDB.GetElliptical(First)!.Period));
        Assert.Null(ObjectsDB.GetElliptical(First + 9));

        // Nothing new, then nothing that could be used: what is there stays.
        Ask();
        Assert.All(_told, one => Assert.Equal(0, one.Count));
        Serve(0, period: 1);
        Ask();
        Assert.Equal(shipped + 9, ObjectsDB.EllipticalObjects.Count());
    }

    [Fact]
    public void Elements_whose_descriptions_failed_are_read_the_next_time()
    {
        Connect();
        Serve(3, period: 1);
        var info = _server.Files[Info];
        _server.Files.TryRemove(Info, out _);
        Ask();
        Assert.All(_told, one => Assert.Equal(0, one.Count));
        _server.Files[Info] = info;
        Ask();
        Assert.NotNull(ObjectsDB.GetElliptical(First + 2));
    }

    [Fact]
    public void A_body_that_cant_be_read_is_left_out()
    {
        Connect();
        Serve(4, period: 1, change: (elements, info) =>
        {
            elements.RemoveAt(1);
            info[2]!["value"]!["subtype"] = "star";
            info[3]!["value"]!["spk_id"] = "none";
        });
        Ask();
        Assert.Equal([true, false, false, false], Enumerable.Range(First, 4).Select(id => ObjectsDB.GetElliptical(id) != null));
        Assert.Equal(["No orbit ephemeris for Body 1", "Can't parse elliptical info"],
            _log.Errors.Select(line => line.Replace("EllipticalObjectsLoader.ParseData: ", "").Split('.')[0]));
    }

    [Fact]
    public void Without_a_server_each_question_ends_with_the_next_frame()
    {
        var objects = new List<SkyObject?>();
        _loader.ObjectUpdated += objects.Add;
        _loader.RequestUpdate();
        _loader.RequestUpdate(SkyObjectType.Comet);
        _loader.RequestUpdate(new Star { Id = 4 });
        Assert.Empty(_told);
        _stage.Step();
        Assert.Equal([(SkyObjectType.Comet, 0), (SkyObjectType.Asteroid, 0), (SkyObjectType.Dwarf, 0), (SkyObjectType.Comet, 0)], _told);
        Assert.Equal([null], objects);
    }

    private void Connect() =>
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"couchServerURL": "{{_server.Address}}"}""");

    private void Ask()
    {
        _told.Clear();
        _loader.RequestUpdate();
        Assert.True(_stage.StepUntil(() => _told.Count == 3));
    }

    private void Serve(int count, double period, Action<JsonArray, JsonArray>? change = null)
    {
        string[] names = ["JD", "A", "EC", "IN", "OM", "W", "MA", "QR", "Tp", "N", "TA", "AD"];
        var (elements, info) = (new JsonArray(), new JsonArray());
        for (var i = 0; i < count; i++)
        {
            var orbit = new JsonObject([.. names.Select(name => KeyValuePair.Create(name, (JsonNode?)"1.5"))]) { ["PR"] = period };
            elements.Add(new JsonObject { ["value"] = new JsonObject { ["_id"] = $"b{i}", ["elements"] = orbit } });
            info.Add(new JsonObject
            {
                ["value"] = new JsonObject
                {
                    ["_id"] = $"b{i}",
                    ["spk_id"] = First + i,
                    ["subtype"] = i == 0 ? "comet" : "asteroid",
                    ["name"] = $"Body {i}",
                    ["info"] = @"a\tb\nc",
                    ["info_url"] = "",
                    ["comet_observation_jd"] = i == 0 ? 2461000 : null,
                    ["comet_coma_diameter"] = 1000,
                    ["comet_magnitude"] = 7,
                }
            });
        }
        change?.Invoke(elements, info);
        foreach (var (path, rows) in new[] { (Elements, elements), (Info, info) })
            _server.Files[path] = new(Encoding.UTF8.GetBytes(new JsonObject { ["rows"] = rows }.ToJsonString()), "application/json");
    }
}
