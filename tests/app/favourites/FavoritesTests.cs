using System.Text.Json.Nodes;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Search;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

public sealed class FavoritesTests : IDisposable
{
    private const int Mars = 4, Gone = 99999;

    private readonly string _path;
    private readonly SimpleObjects _objects = new();
    private readonly Calendar _calendar = new();
    private readonly Server _server = new();
    private readonly Alerts _alerts = new();
    private readonly Stage _stage = new() { IsBlind = true };
    private readonly LogLines _log = new();
    private FavoritesProvider? _favorites;

    public FavoritesTests()
    {
        _path = Path.Combine(Paths.PersistentDataPath, "FavoritesObjects.json");
        _objects.Merge(new Star { Id = Mars, Name = "A star with the number of Mars" });
        for (var i = 100; i < 400; i++)
            _objects.Merge(new Star { Id = i });
        ServiceInitializer.RegisterInstance<IObjects>(_objects);
        ServiceInitializer.RegisterInstance<ICalendarDataProvider>(_calendar);
        ServiceInitializer.RegisterInstance<IServerObjectsProvider>(_server);
        ServiceInitializer.RegisterInstance<IFavoritesAlertController>(_alerts);
    }

    private static CalendarEvent Eclipse => new("eclipse", CalendarEventType.FullMoon, 2461620, 2461621, [CalendarEventObject.Moon]);

    private Star Star(int id) => (Star)_objects.SkyObject(SkyObjectType.Star, id)!;

    [Fact]
    public void What_can_t_be_found_now_waits_in_the_file()
    {
        Write("""{"objects":[{"id":99999,"objType":6}],"events":[{"id":"eclipse"}]}""");
        Start();
        Assert.Empty(_favorites!.Events);
        _favorites.Add(Star(Mars), null, NavigationSource.Item);
        Assert.Equal("6:99999 1:4 eclipse", InFile());

        _calendar.All.Add(Eclipse);
        Start();
        Assert.Equal([Eclipse], _favorites.Events);
        Assert.Equal("6:99999 1:4 eclipse", InFile());

        // Once the server doesn't know it, it goes with the next change.
        Assert.Equal([(SkyObjectType.Satellite, Gone)], _server.Asked!.ObjectsIds);
        _server.Asked.Completion!([]);
        _favorites.Remove(Eclipse, null, NavigationSource.Item);
        Assert.Equal("1:4", InFile());
    }

    [Fact]
    public void An_event_that_only_a_newer_calendar_has_stays_in_the_file()
    {
        Write("""{"objects":[],"events":[{"id":"newer"},{"id":"eclipse"}]}""");
        _calendar.All.Add(Eclipse);
        Start();
        Assert.Equal([Eclipse], _favorites!.Events);
        _favorites.Add(Star(Mars), null, NavigationSource.Item);
        Assert.Equal("1:4 newer eclipse", InFile());
    }

    [Fact]
    public void An_event_that_has_another_number_by_now_can_be_taken_out()
    {
        Write("""{"objects":[],"events":[{"id":"eclipse of earlier versions"}]}""");
        _calendar.All.Add(Eclipse);
        Start();
        Assert.True(_favorites!.Contains(Eclipse));
        _favorites.Add(Star(Mars), null, NavigationSource.Item);
        Assert.Equal("1:4 eclipse", InFile());
        Write("""{"objects":[],"events":[{"id":"eclipse of earlier versions"}]}""");
        Start();
        _favorites.Remove(Eclipse, null, NavigationSource.Item);
        Assert.Equal("", InFile());
    }

    /// <summary>Cut in half, of another kind, with a broken entry, without a list.</summary>
    [Theory]
    [InlineData("""{"objects":[{"id":4,"objType":1},{"id":100,"obj""", "1:4")]
    [InlineData("""{"objects":[{"id":4,"objType":1},{"id":"?","objType":1},{"id":101,"objType":1}],"events":[{"id":"eclipse"}]}""", "1:4 1:101 eclipse")]
    [InlineData("""{"objects":[{"id":4,"objType":1}]}""", "1:4")]
    [InlineData("""[1, 2]""", "")]
    [InlineData("", "")]
    public void Of_a_damaged_file_the_rest_lives_on(string text, string kept)
    {
        Write(text);
        _calendar.All.Add(Eclipse);
        Start();
        Assert.Single(_log.Errors);
        Assert.Equal(text, File.ReadAllText(_path + ".damaged"));
        Assert.Equal(kept, InFile());
        Assert.Equal(kept.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length, _favorites!.SkyObjects.Count + _favorites.Events.Count);
    }

    [Fact]
    public void There_is_room_for_two_hundred()
    {
        _calendar.All.Add(Eclipse);
        Start();
        _favorites!.Add(Eclipse, null, NavigationSource.Item);
        for (var i = 100; i < 299; i++)
            _favorites.Add(Star(i), null, NavigationSource.Item);
        Assert.Equal(0, _alerts.Shown);
        _favorites.Add(Star(300), null, NavigationSource.Item);
        Assert.Equal((1, 199, 200), (_alerts.Shown, _favorites.SkyObjects.Count, InFile().Split(' ').Length));
        Assert.False(_favorites.Contains(Star(300)));
    }

    [Fact]
    public void What_stands_above_the_horizon_counts_as_its_object()
    {
        Start();
        var hours = new CalendarEvent(CalendarEventType.AboveHorizon, 1, 2, [new(SkyObjectType.Star, Mars)]);
        var removed = new List<SkyObject>();
        _favorites!.SkyObjectRemoved += removed.Add;
        _favorites.Add(hours, null, NavigationSource.Item);
        Assert.True(_favorites.Contains(hours) && _favorites.Contains(Star(Mars)));
        Assert.Equal("1:4", InFile());
        _favorites.Remove(hours, null, NavigationSource.Item);
        _favorites.Remove(hours, null, NavigationSource.Item);
        Assert.Equal([Star(Mars)], removed);
        Assert.Equal("", InFile());
    }

    [Fact]
    public void What_a_full_disk_refused_is_kept_at_the_end()
    {
        Start();
        // Stands where the program tries to write.
        var obstacle = Directory.CreateDirectory(Path.Combine(Path.GetDirectoryName(_path)!, ".FavoritesObjects.json.lock"));
        _favorites!.Add(Star(Mars), null, NavigationSource.Item);
        Assert.False(File.Exists(_path));
        obstacle.Delete();
        _favorites.Dispose();
        Assert.Equal("1:4", InFile());
    }

    [Fact]
    public void The_file_of_earlier_versions_moves_in()
    {
        var old = Path.Combine(Paths.TemporaryCachePath, "FavoritesObjects.json");
        File.WriteAllText(old, """{"objects":[{"id":4,"objType":1}],"events":[]}""");
        Start();
        Assert.True(_favorites!.Contains(Star(Mars)));
        Assert.Equal("1:4", InFile());
        Assert.False(File.Exists(old));
    }

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    private void Start()
    {
        _favorites?.Dispose();
        _favorites = new();
    }

    private void Write(string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
        File.WriteAllText(_path, text);
    }

    private string InFile()
    {
        var root = JsonNode.Parse(File.ReadAllText(_path))!;
        return string.Join(' ', root["objects"]!.AsArray().Select(one => $"{one!["objType"]}:{one["id"]}")
            .Concat(root["events"]!.AsArray().Select(one => one!["id"]!.ToString())));
    }

    private sealed class Server : IServerObjectsProvider
    {
        public ServerObjects? Asked { get; private set; }

        public void Register(string[] tags) { }
        public void RequestObjects(string tag, ServerObjects serverObjects) => Asked = serverObjects;
    }

    private sealed class Alerts : IFavoritesAlertController
    {
        public int Shown { get; private set; }

        public void MaxNumberOfFavorites(int count) => Shown++;
    }

    private sealed class Calendar : ICalendarDataProvider
    {
        public event CalendarDataUpdatedEventHandler? CalendarDataUpdated;

        public List<CalendarEvent> All { get; } = [];
        public AstronomyTimeZoneInfo? TimeZone { get; set; }

        public void Update() => CalendarDataUpdated?.Invoke(this, true, false);
        public List<CalendarEvent> GetEvents() => [.. All];
        public CalendarEvent? GetEvent(string? id) => All.Find(e => e.Id == id || e.Id + " of earlier versions" == id);
        public List<CalendarEvent> GetEvents(double jd, bool startDuringPeriod) => [];
        public List<CalendarEvent> GetEvents(double jd, double jdPeriod, bool startDuringPeriod) => [];
        public List<CalendarEvent> GetEvents(CalendarEventObject? eventObject, double jd, double jdPeriod, bool startDuringPeriod) => [];
    }
}
