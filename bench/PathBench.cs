using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>The slowest frame while the path of an object appears, and while the view goes nearer, which samples it anew.</summary>
internal static class PathBench
{
    private const double Evening = 2461275.35;

    public static void Run()
    {
        using var sky = new RunningSky(Evening, draw: true, now: new(2026, 8, 22, 20, 0, 0, DateTimeKind.Utc));
        var station = sky.Objects.SkyObject(SkyObjectType.Satellite, 25544)!;
        var comet = sky.Objects.SkyObjects(SkyObjectType.Comet)[0];
        SkyObject[] objects = [sky.Planet(4), sky.Planet(31), sky.Planet(0), sky.Planet(51), sky.Planet(91), comet, station];
        foreach (var way in (TrajectoryVisibility[])[TrajectoryVisibility.RelativeToObserver, TrajectoryVisibility.Classic])
        {
            sky.Settings.TrajectoryVisible.Value = way;

            // The first one also compiles the code.
            foreach (var obj in objects.Prepend(objects[0])) Measure(sky, obj, way);
        }
    }

    private static void Measure(RunningSky sky, SkyObject obj, TrajectoryVisibility way)
    {
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Viewer.LookAt(obj.GetDirection(sky.Viewer, Evening, sky.Core.Navigator));
        sky.Stage.Step(90);
        var usual = Worst(10);
        OverlayBench.Select(sky, obj);
        var appears = Worst(60);
        var nearer = 0.0;
        for (var field = 50f; field > 5; field *= 0.8f)
        {
            sky.Viewer.UniversalFieldOfView = field;
            nearer = Math.Max(nearer, Worst(3));
        }
        OverlayBench.Select(sky, null);
        Console.WriteLine($"  {obj.name,-24} {way,-20} appears in {appears - usual:0.0} ms, anew in {nearer - usual:0.0} ms (limit 8)");

        double Worst(int frames)
        {
            var worst = 0.0;
            for (var i = 0; i < frames; i++)
            {
                sky.Stage.Step();
                worst = Math.Max(worst, Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate]);
            }
            return worst;
        }
    }
}
