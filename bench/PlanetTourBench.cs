using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Flies to every planet again and again: what is held afterwards must not grow, and nothing of a planet out of sight may stay.</summary>
internal static class PlanetTourBench
{
    private static readonly int[] _planets = [1, 2, 4, 5, 6, 7, 8, 91, 31, 54, 63];
    private static readonly string[] _kinds = ["mesh", "material", "texture", "target"];

    public static void Run()
    {
        Ostrel.NoctovaPro.PathManagerTune.Init();
        using var sky = new RunningSky(2460688.3472222222, 640, 400, draw: true);
        Rest(sky);
        var before = Leaks.Report();
        Print("before", before);
        for (var round = 1; round <= 3; round++)
        {
            foreach (var planet in _planets)
                Visit(sky, planet);
            Rest(sky);
            var after = Leaks.Report();
            Print($"round {round}", after);

            // What came is named: only what all planets share may be among it.
            foreach (var line in after.GroupBy(line => line))
                if (line.Count() - before.Count(one => one == line.Key) is > 0 and var more)
                    Console.WriteLine($"    {more} more: {line.Key}");
            before = after;
        }
    }

    private static void Visit(RunningSky sky, int planet)
    {
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(planet)!;
        sky.Selected = sky.Planet(planet);
        var direction = sky.Planet(planet).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator);
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Stage.Step(2);
        var isOpen = sky.Stage.StepUntil(() =>
        {
            sky.Viewer.UniversalFieldOfView *= Math.Clamp(sky.Viewer.GlobeSize(sky.Planet(planet), sky.Time.Jd) / 200, 0.02f, 1);
            sky.Viewer.LookAt(direction);
            return body.BodyObject is { IsReady: true, Opacity: 1 };
        }, 5);
        sky.Selected = null;
        if (!isOpen)
            Console.WriteLine($"    {planet} doesn't open");
    }

    /// <summary>Long enough for all that is out of sight to be given back.</summary>
    private static void Rest(RunningSky sky)
    {
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Stage.Step(2);
        sky.Look(0, -60);
        sky.Stage.Step(30, 0.25);
    }

    private static void Print(string when, IReadOnlyList<string> held) => Console.WriteLine(
        $"  {when,-10} {string.Join(", ", _kinds.Select(kind => $"{held.Count(line => line.Contains(kind, StringComparison.OrdinalIgnoreCase))} {kind}"))}; "
            + $"{RenderTarget.InUse} targets in use");
}
