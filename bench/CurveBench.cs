using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>
/// What a curve costs our own code: the slowest frame while it is drawn, each frame from then on, and what such a frame allocates. The best of some rounds
/// counts, for others may use the machine.
/// </summary>
internal static class CurveBench
{
    private const int Rounds = 6, Frames = 60;

    private static readonly (string What, double Jd, int Body, SkyCurveType Type, double Azimuth, double Altitude, float Field, double Limit)[] _curves =
    [
        ("27 Moons", 2461421.375, 31, SkyCurveType.MoonSCurve, 203, 34, 100, 16), ("the Sun's year", 2461418, 0, SkyCurveType.Analemma, 180, 38, 100, 16),
        ("the Moon's day", 2461421.375, 31, SkyCurveType.DayPass, 203, 34, 100, 16),
        ("the Moon among the stars", 2461421.375, 31, SkyCurveType.RaDec, 203, 34, 100, 150),
        ("Neptune's day, close by", 2461421.375, 8, SkyCurveType.DayPass, 0, 0, 0.001f, 16),
    ];

    public static void Run()
    {
        foreach (var (what, jd, body, type, azimuth, altitude, field, limit) in _curves)
        {
            PathManagerTune.Init();
            using var sky = new RunningSky(jd, draw: true);
            new SceneObject("photo").Add<CalendarMoonPhoto>(ServiceInitializer.RegisterInstance);
            sky.Settings.CurveShowLine.Value = true;
            sky.Look(azimuth, altitude);
            sky.Viewer.UniversalFieldOfView = field;
            if (field < 1)
                sky.Viewer.LookAt(sky.Planet(body).GetDirection(sky.Viewer, jd, sky.Core.Navigator));
            sky.Stage.Step(60);
            var curves = ServiceInitializer.Instance<ISkyCurveManager>()!;
            var usual = double.MaxValue;
            var slowest = double.MaxValue;
            var steady = double.MaxValue;
            var before = long.MaxValue;
            var after = long.MaxValue;
            for (var round = 0; round < Rounds; round++)
            {
                var bare = Measure(sky);
                curves.Draw(type, sky.Planet(body));
                var drawing = Measure(sky);
                var standing = Measure(sky);
                curves.ResetCurve();
                (usual, slowest, steady) = (Math.Min(usual, bare.Best), Math.Min(slowest, drawing.Worst), Math.Min(steady, standing.Best));
                (before, after) = (Math.Min(before, bare.Bytes), Math.Min(after, standing.Bytes));
            }
            Console.WriteLine($"  {what,-26} slowest frame + {slowest - usual:0.0} ms (limit {limit}), "
                + $"then + {steady - usual:0.00} ms (limit 1), {after - before} bytes");
        }
    }

    private static (double Best, double Worst, long Bytes) Measure(RunningSky sky)
    {
        var (best, worst, bytes) = (double.MaxValue, 0.0, long.MaxValue);
        for (var i = 0; i < Frames; i++)
        {
            sky.Stage.Step();
            var time = Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate];
            (best, worst, bytes) = (Math.Min(best, time), Math.Max(worst, time), Math.Min(bytes, Engine.Meter.AllocatedBytes));
        }
        return (best, worst, bytes);
    }
}
