/*
 * Follows the events of LocationManager through requests, pauses, refusals and silence. The
 * constructor writes each event as a word into one list, so a test can compare both what happened
 * and in which order. Requests are only begun by the call; the stage has to step for their outcome
 * to arrive. The last test swaps the service for Silent, which finds no place.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class LocationManagerTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly List<string> _seen = [];

    /// <summary>
    /// The handlers are attached before a test makes its first request, so the list begins with the
    /// first event.
    /// </summary>
    public LocationManagerTests()
    {
        Dispatcher.Instance!.Ensure();
        var manager = LocationManager.Instance!;
        manager.OnStarted += () => _seen.Add("started");
        manager.OnStopped += () => _seen.Add("stopped");
        manager.OnError += error => _seen.Add(error.ToString());
        manager.OnLocationUpdated += place => _seen.Add($"{place.Kind} {place.Latitude}");
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("50.5 14.5 200", "started, GPS 50.5, stopped, started, stopped")]
    [InlineData(null, "started, UnableToDetermine, stopped, started, UnableToDetermine, stopped")]
    public void A_place_is_told_once_and_a_failure_each_time(string? position, string events)
    {
        // The row without a position writes no file, and the search then ends in
        // UnableToDetermine.
        if (position is not null)
            File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "position.txt"), position);
        // The second round repeats the request unchanged: the same place is not told again, but
        // the failure is.
        for (var i = 0; i < 2; i++)
        {
            LocationManager.Instance!.RequestLocation(userRequest: true);
            _stage.Step(3);
        }

        Assert.Equal(events, string.Join(", ", _seen));
    }

    [Fact]
    public void Coming_back_to_the_program_complains_of_nothing()
    {
        // Coming back starts a search by itself. There is no position to find, yet nobody asked,
        // so only the start and the stop may appear.
        _stage.Pause(true);
        _stage.Step();
        _stage.Pause(false);
        _stage.Step(3);

        Assert.Equal(["started", "stopped"], _seen);
    }

    [Fact]
    public void Without_permission_only_the_user_gets_an_answer()
    {
        AndroidPermissions.DeniesAll = true;
        // A request the program makes for itself is refused in silence; the same request from the
        // user brings PermissionDenied.
        LocationManager.Instance!.RequestLocation(userRequest: false);
        _stage.Step(3);
        Assert.Empty(_seen);

        LocationManager.Instance!.RequestLocation(userRequest: true);
        _stage.Step(3);
        Assert.Equal(["PermissionDenied"], _seen);
    }

    [Fact]
    public void A_minute_of_silence_is_told_once_and_the_search_goes_on()
    {
        // The constructor has already used the manager with the usual service. A new stage is
        // opened, and MakeService is set before Instance is read on it.
        _stage.Dispose();
        using var stage = new Stage(draw: false);
        var silent = new Silent();
        LocationManager.MakeService = () => silent;
        var (manager, seen) = (LocationManager.Instance!, new List<string>());
        manager.OnError += error => seen.Add(error.ToString());
        manager.RequestLocation(userRequest: true);
        // 59 seconds pass without an error. With 130 more it is 189, three full minutes, and still
        // only one TimeOut.
        stage.Step(4 * 59, 0.25);
        Assert.Empty(seen);
        stage.Step(4 * 130, 0.25);
        Assert.Equal(["TimeOut"], seen);
        // Four starts fit the first one and another after each of the three minutes.
        Assert.Equal((true, 4), (manager.IsUpdating, silent.Starts));
    }

    /// <summary>
    /// Permitted and switched on, but Update is always false, so only the time limit can make
    /// itself heard.
    /// </summary>
    private sealed class Silent : BaseLocationService
    {
        public int Starts { get; private set; }
        public override bool IsLocationServiceAllowed => true;
        public override bool IsLocationServiceEnabledByUser => true;
        public override bool RequestLocation(bool userRequest) => false;
        public override bool Update() => false;

        public override void Start()
        {
            // Counts the start and leaves the rest to the base class.
            Starts++;
            base.Start();
        }
    }
}
