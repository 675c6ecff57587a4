/*
 * Times one search for the appearances of all catalogue satellites within a day for one observer.
 */
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>A day of passes over Greenwich, for all satellites of the catalogue.</summary>
internal static class PassBench
{
    private const double Midnight = 2461274.5;

    public static void Run()
    {
        using var sky = new RunningSky(Midnight, now: new(2026, 8, 22, 0, 0, 0, DateTimeKind.Utc),
            services: static () => Dispatcher.Instance!.Ensure());
        var satellites = sky.Objects.SkyObjects<Satellite>(SkyObjectType.Satellite).ToList();
        var observer = new PlanetNavigator(((Navigator)sky.Core.Navigator).GetObserver);
        // The whole loop counts as one call, so the limit is for all satellites together; adding
        // up the counts makes use of each result.
        Measure.Calls($"{satellites.Count} satellites, a day", 5e8, 1, _ =>
        {
            foreach (var satellite in satellites)
                Measure.Sink += SkyObjectCalculator.GetAppearances(satellite, observer, 100, Midnight, Midnight + 1, 0).Count;
        });
    }
}
