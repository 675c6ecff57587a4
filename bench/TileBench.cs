using Ostrel.Sky;
using Ostrel.Sky.HiRes;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>What the tiles of the Moon cost our own code in each frame, how soon all are there, and what they hold.</summary>
internal static class TileBench
{
    private const int Moon = 31, Frames = 240;
    private const float Field = 0.2f;

    public static void Run()
    {
        NoctovaPro.PathManagerTune.Init();
        using var sky = new RunningSky(2461424.4583333, draw: true);
        sky.Selected = sky.Planet(Moon);
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(Moon)!;
        sky.Stage.StepUntil(() => Aim(sky, 0.5f) && body.BodyObject is { IsReady: true, Opacity: 1 });
        var tiles = (HDSurface)body.BodyObject!.GetSurface("HD")!;
        tiles.SceneObject.Active = false;
        EarlyCode.Compile().Join();
        Measure(sky, tiles);
        var bare = Measure(sky, tiles);
        tiles.SceneObject.Active = true;
        var coming = Measure(sky, tiles);
        var all = Measure(sky, tiles);
        tiles.SceneObject.Active = false;
        Measure(sky, tiles);
        tiles.SceneObject.Active = true;
        Measure(sky, tiles);
        Measure(sky, tiles);
        var held = Held();
        Console.WriteLine($"  each frame + {all.Usual - bare.Usual:0.00} ms (limit 1), {all.Bytes - bare.Bytes} bytes; while tiles arrive + "
            + $"{coming.Usual - bare.Usual:0.00} ms, at worst {coming.Worst - bare.Usual:0.0} ms (limit 2)");
        Console.WriteLine($"  the last of {held} tiles after {coming.Last / 60.0:0.0} s (limit 4); {held * 0.35:0} MB (limit 100)");
        sky.Selected = null;
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Look(0, -60);
        sky.Stage.Step(30, 0.25);
        Console.WriteLine($"  {Held()} tiles when the Moon has gone (limit 0)");
    }

    private static int Held() => Leaks.Report().Count(line => line.Contains("texture", StringComparison.Ordinal) && line.Contains("tile", StringComparison.Ordinal));

    private static bool Aim(RunningSky sky, float field)
    {
        sky.Viewer.UniversalFieldOfView = field;
        sky.Viewer.LookAt(sky.Planet(Moon).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        return true;
    }

    private static (double Usual, double Worst, long Bytes, int Last) Measure(RunningSky sky, HDSurface tiles)
    {
        var own = new List<double>();
        var (times, bytes, last, held) = (new List<double>(), long.MaxValue, 0, Held());
        for (var i = 0; i < Frames; i++)
        {
            Aim(sky, Field);
            sky.Stage.Step();
            times.Add(Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate] + Engine.Meter[FramePart.Posted] + Engine.Meter[FramePart.Cameras]);
            own.Add(Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate] + Engine.Meter[FramePart.Posted]);
            bytes = Math.Min(bytes, Engine.Meter.AllocatedBytes);
            if (Held() != held)
                (held, last) = (Held(), i);
        }

        Console.WriteLine($"{times.Order().ElementAt(Frames / 10):0.00} {times.Order().ElementAt(Frames / 2):0.00} {times.Order().ElementAt(Frames * 9 / 10):0.00} own {own.Order().ElementAt(Frames / 2):0.00} {own.Max():0.00}");
        times.Sort();
        return (times[Frames / 2], times[^1], bytes, last);
    }
}
