using System.Diagnostics;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>What the sky camera itself takes of a frame, in an open view and in a close one, and what it keeps of objects that are gone.</summary>
internal static class CameraBench
{
    private const int Frames = 300;

    public static void Run()
    {
        using var sky = new BenchSky();
        var jupiter = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, 5)!;
        var watch = new SceneObject("Watch");
        var (before, after) = (watch.Add<Before>(), watch.Add<After>());
        foreach (var (field, limit) in new[] { (60f, 0.2), (2f, 1.0) })
        {
            // Without something to look at no view stays that close.
            sky.Look(BenchSky.Evening, 150, 30, field);
            sky.Viewer.LookAt(jupiter.GetDirection(sky.Viewer, BenchSky.Evening, sky.Core.Navigator));
            sky.Viewer.UniversalFieldOfView = field;
            sky.Stage.Step(120);
            var (times, bytes) = (new double[Frames], 0L);
            for (var i = 0; i < Frames; i++)
            {
                sky.Stage.Step();
                times[i] = Stopwatch.GetElapsedTime(before.Time, after.Time).TotalMilliseconds;
                bytes += after.Bytes - before.Bytes;
            }
            Array.Sort(times);
            Console.WriteLine(
                $"  camera at {sky.Viewer.UniversalFieldOfView:0.0}° {times[Frames / 2]:0.000} ms a frame (limit {limit}), "
                    + $"one of twenty over {times[Frames * 19 / 20]:0.000}; {bytes / Frames} bytes");
        }
    }

    [Order(-401)]
    private sealed class Before : Component
    {
        public long Time { get; private set; }
        public long Bytes { get; private set; }
        protected override void OnUpdate() => (Bytes, Time) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
    }

    [Order(-399)]
    private sealed class After : Component
    {
        public long Time { get; private set; }
        public long Bytes { get; private set; }
        protected override void OnUpdate() => (Time, Bytes) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
    }
}
