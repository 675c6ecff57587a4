/*
 * Selects one object after another and measures how much longer the worst frame gets when its path
 * appears and when the field of view narrows. Run does this for two kinds of path, and Measure
 * leaves nothing selected, so that the next object starts from a sky without a path.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>The slowest frame while the path of an object appears, and while the view goes nearer, which samples it anew. The second time counts,
/// and the bodies, which load pictures meanwhile, are hidden.</summary>
internal static class PathBench
{
    private const double Evening = 2461275.35;

    public static void Run()
    {
        using var sky = new RunningSky(Evening, draw: true, now: new(2026, 8, 22, 20, 0, 0, DateTimeKind.Utc));
        SceneObject.FindAny("/SolarSystem")!.Active = false;
        var station = sky.Objects.SkyObject(SkyObjectType.Satellite, 25544)!;
        var comet = sky.Objects.SkyObjects(SkyObjectType.Comet).First();
        SkyObject[] objects = [sky.Planet(4), sky.Planet(31), sky.Planet(0), sky.Planet(51), sky.Planet(91), comet, station];
        foreach (var way in (TrajectoryVisibility[])[TrajectoryVisibility.RelativeToObserver, TrajectoryVisibility.Classic])
        {
            sky.Settings.TrajectoryVisible.Value = way;

            foreach (var obj in objects)
            {
                // The first pass is thrown away, so that what is done only once doesn't count.
                _ = Measure(sky, obj);
                var (appears, nearer) = Measure(sky, obj);
                Console.WriteLine($"  {obj.Name,-24} {way,-20} appears in {appears:0.0} ms, anew in {nearer:0.0} ms (limit 8)");
            }
        }
    }

    private static (double Appears, double Nearer) Measure(RunningSky sky, SkyObject obj)
    {
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Viewer.LookAt(obj.GetDirection(sky.Viewer, Evening, sky.Core.Navigator));
        sky.Stage.Step(90);
        // The worst of ten frames without a selection is the base that both results are reduced
        // by; they can come out slightly negative.
        var usual = Worst(10);
        OverlayBench.Select(sky, obj);
        var appears = Worst(60);
        var nearer = 0.0;
        // Goes through 50, 40, 32 and so on down to about 5.4, eleven fields of three frames each,
        // and keeps the worst frame of all.
        for (var field = 50f; field > 5; field *= 0.8f)
        {
            sky.Viewer.UniversalFieldOfView = field;
            nearer = Math.Max(nearer, Worst(3));
        }
        OverlayBench.Select(sky, null);
        return (appears - usual, nearer - usual);

        double Worst(int frames)
        {
            var worst = 0.0;
            for (var i = 0; i < frames; i++)
            {
                // Code that is compiled meanwhile doesn't count.
                var compiled = System.Runtime.JitInfo.GetCompilationTime(currentThread: true);
                sky.Stage.Step();
                compiled = System.Runtime.JitInfo.GetCompilationTime(currentThread: true) - compiled;
                // Compile time of this thread is taken off: 12 ms on the meter with 5 ms of
                // compiling count as 7.
                worst = Math.Max(worst, Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate] - compiled.TotalMilliseconds);
            }
            return worst;
        }
    }
}
