using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>What a curve costs: the slowest frame while it is drawn, each frame from then on, and what such a frame allocates.</summary>
internal static class CurveBench
{
    private static readonly (string What, double Jd, int Body, SkyCurveType Type, double Azimuth, double Altitude, double Limit)[] Curves =
    [
        ("27 Moons", 2461421.375, 31, SkyCurveType.MoonSCurve, 203, 34, 16), ("the Sun's year", 2461418, 0, SkyCurveType.Analemma, 180, 38, 16),
        ("the Moon's day", 2461421.375, 31, SkyCurveType.DayPass, 203, 34, 16), ("the Moon among the stars", 2461421.375, 31, SkyCurveType.RaDec, 203, 34, 150),
    ];

    public static void Run()
    {
        PathManagerTune.Init();
        foreach (var (what, jd, body, type, azimuth, altitude, limit) in Curves)
        {
            using var sky = new RunningSky(jd, draw: true);
            new SceneObject("photo").Add<CalendarMoonPhoto>(ServiceInitializer.RegisterInstance);
            sky.Settings.CurveShowLine.Value = true;
            sky.Look(azimuth, altitude);
            sky.Viewer.UniversalFieldOfView = 100;
            var curves = ServiceInitializer.Instance<ISkyCurveManager>()!;

            // The first time is for the compiler.
            curves.Draw(type, sky.Planet(body));
            sky.Stage.Step(90);
            curves.ResetCurve();
            sky.Stage.Step(90);
            var (usual, _, bytes) = Frames(sky);
            curves.Draw(type, sky.Planet(body));
            var (_, worst, _) = Frames(sky);
            sky.Stage.Step(60);
            var (steady, _, more) = Frames(sky);
            Console.WriteLine($"  {what,-26} slowest frame + {worst - usual:0.0} ms (limit {limit}), then + {steady - usual:0.00} ms (limit 1), + {more - bytes} bytes");
        }
    }

    /// <summary>Median and slowest, and the least that one allocates.</summary>
    private static (double Median, double Worst, long Bytes) Frames(RunningSky sky)
    {
        var (times, bytes) = (new double[60], long.MaxValue);
        for (var i = 0; i < times.Length; i++)
        {
            var (start, allocated) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            sky.Stage.Step();
            bytes = Math.Min(bytes, GC.GetAllocatedBytesForCurrentThread() - allocated);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return (times.Order().ElementAt(times.Length / 2), times.Max(), bytes);
    }
}
