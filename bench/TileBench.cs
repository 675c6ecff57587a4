/*
 * Measures the tiles on the Moon: their cost per frame, their arrival and their release. Run waits
 * for the Moon at a wider field, then closes in and lets Measure watch the tiles come. After that,
 * rounds without and with tiles alternate, and the differences of their best values are the cost.
 * Last it looks away and counts what is left.
 */
using Ostrel.Sky;
using Ostrel.Sky.HiRes;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>What the tiles of the Moon cost our own code in each frame, how soon all are there, and what they hold.</summary>
internal static class TileBench
{
    private const int Moon = 31, Frames = 240, Rounds = 8, FramesOfRound = 30;
    private const float Field = 0.2f;

    public static void Run()
    {
        NoctovaPro.PathManagerTune.Init();
        using var sky = new RunningSky(2461424.4583333, draw: true);
        sky.Selected = sky.Planet(Moon);
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(Moon)!;
        sky.Stage.StepUntil(() => Aim(sky, 0.5f) && body.BodyObject is { IsReady: true, Opacity: 1 });
        var tiles = (HDSurface)body.BodyObject!.GetSurface("HD")!;
        // Must come before the rounds: the tiles arrive during these frames, and later ones would
        // find them there.
        var coming = Measure(sky, Frames);
        var held = Held();
        var (bare, own, all, bytes) = (double.MaxValue, double.MaxValue, double.MaxValue, long.MaxValue);
        for (var round = 0; round < Rounds; round++)
        {
            tiles.SceneObject.Active = false;
            // Thrown away, so that the frames in which the tiles are switched off don't count.
            Measure(sky, 5);
            var plain = Measure(sky, FramesOfRound);
            (bare, own) = (Math.Min(bare, plain.Best), Math.Min(own, plain.Own));
            tiles.SceneObject.Active = true;
            // Aim returns true so that it can stand in the condition and keep the Moon in the
            // middle at each step of the wait.
            sky.Stage.StepUntil(() => Aim(sky, Field) && tiles is { IsShown: true, IsWhole: true });
            var shown = Measure(sky, FramesOfRound);
            (all, bytes) = (Math.Min(all, shown.Best), Math.Min(bytes, shown.Bytes));
        }

        // The best of eight rounds on either side, taken in turn, so that a slow spell of the
        // machine hardly shows in the difference.
        Console.WriteLine($"  each frame + {all - bare:0.00} ms (limit 1), {bytes} bytes; "
            + $"one in which a tile arrives + {coming.Arrival - own:0.00} ms of our own code (limit 2)");
        // The last change is a frame number, told as time at 60 frames a second: frame 150 would
        // be 2.5 s. Each tile is reckoned at 0.35 MB.
        Console.WriteLine($"  the last of {held} tiles after {coming.Last / 60.0:0.0} s (limit 4); {held * 0.35:0} MB (limit 100)");
        sky.Selected = null;
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Look(0, -60);
        // Thirty steps of 0.25 let 7.5 seconds pass for the stage, so that tiles released after a
        // delay are gone too.
        sky.Stage.Step(30, 0.25);
        Console.WriteLine($"  {Held()} tiles when the Moon has gone (limit 0)");
    }

    private static int Held() =>
        Leaks.Report().Count(line => line.Contains("texture", StringComparison.Ordinal) && line.Contains("tile", StringComparison.Ordinal));

    private static bool Aim(RunningSky sky, float field)
    {
        sky.Viewer.UniversalFieldOfView = field;
        sky.Viewer.LookAt(sky.Planet(Moon).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        return true;
    }

    private static (double Best, double Own, double Arrival, long Bytes, int Last) Measure(RunningSky sky, int frames)
    {
        var best = double.MaxValue;
        var least = double.MaxValue;
        // Stays at the largest value if the number of tiles doesn't change, as in the rounds,
        // which don't use it.
        var arrival = double.MaxValue;
        var bytes = long.MaxValue;
        var last = 0;
        var held = Held();
        for (var i = 0; i < frames; i++)
        {
            Aim(sky, Field);
            sky.Stage.Step();
            var own = Engine.Meter[FramePart.Posted] + Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate];
            (best, least) = (Math.Min(best, Engine.Meter.Milliseconds - Engine.Meter[FramePart.Show]), Math.Min(least, own));
            bytes = Math.Min(bytes, Engine.Meter.AllocatedBytes);
            // A change in the count marks the frame as one of arrival. The cheapest such frame is
            // kept, and the last one's index.
            if (Held() != held)
                (held, last, arrival) = (Held(), i, Math.Min(arrival, own));
        }

        return (best, least, arrival, bytes, last);
    }
}
