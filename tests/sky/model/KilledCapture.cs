using System.Runtime.CompilerServices;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>What a child process does instead of running tests: its user has a sky of his own, and in the middle of a capture it is killed.</summary>
internal static class KilledCapture
{
    public const string Variable = "TAVORO_TEST_CAPTURE";

#pragma warning disable CA2255 // Before the tests' own entry point is the only place from which this program can become another.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Variable) is not { Length: > 0 } store)
            return;
        using var stage = new Stage(draw: false);
        var settings = new SceneObject("Settings").Add<AppSettings>();
        var place = new SceneObject("Place").Add<LocationProvider>();
        settings.LimitMagnitude.Value = 8;
        place.CurrentLocation = new Location(35.5, 139.5, 10);

        settings.TemporarilyDisableEffects.Value = true;
        settings.LimitMagnitude.Borrow(3);
        place.Borrow(new Location(-33.87, 151.21, 0));
        // Two seconds, in which a slider never rests.
        for (var frame = 0; frame < 120; frame++)
        {
            settings.Brightness.Value = frame / 120f;
            stage.Step();
        }
        var own = Path.Combine(Folders.Persistent, "preferences.json");
        // The disk takes its own time.
        while (!File.Exists(own))
            Thread.Sleep(1);
        File.Copy(own, store + ".new");
        File.Move(store + ".new", store);
        Thread.Sleep(Timeout.Infinite);
    }
}
