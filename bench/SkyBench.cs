/*
 * Times whole frames for a fixed list of views and prints one line for each. Run turns one shared
 * sky to a view, lets 120 frames pass so that the change itself isn't measured, and hands the
 * stage to Measure.
 */
using System.Diagnostics;

namespace Ostrel.Benches;

/// <summary>Whole frames of the sky over Greenwich: an evening with all that is shown at first, dusk, and a day.</summary>
internal static class SkyBench
{
    private const int Frames = 200;

    private static readonly (string What, double Jd, float Field)[] _views =
    [
        ("evening, 60°", BenchSky.Evening, 60), ("evening, 30°", BenchSky.Evening, 30),
        ("evening, 10°", BenchSky.Evening, 10), ("evening, 5°", BenchSky.Evening, 5), ("evening, 2°", BenchSky.Evening, 2),
        ("dusk", 2460688.2, 60), ("noon", 2460688.0, 60),
    ];

    public static void Run()
    {
        using var sky = new BenchSky();
        var stage = sky.Stage;
        foreach (var (what, jd, field) in _views)
        {
            sky.Look(jd, 150, 30, field);
            stage.Step(120);
            Measure(what, stage);
        }
    }

    private static void Measure(string what, Stage stage)
    {
        var (whole, own) = (new double[Frames], new double[Frames]);
        var bytes = 0L;
        // Work still queued from the frames before would otherwise be charged to the first one
        // timed.
        Graphics.Gl.Finish();
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            stage.Step();
            Graphics.Gl.Finish();
            whole[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            own[i] = Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate] + Engine.Meter[FramePart.Routines];
            bytes += Engine.Meter.AllocatedBytes;
        }
        // Sorted apart, so the two medians may belong to different frames. Of 200 values, index
        // 100 is the median and index 190 has ten from there on, one in twenty. The draw calls
        // printed below are those of the last frame.
        Array.Sort(whole);
        Array.Sort(own);
        Console.WriteLine(
            $"  {what,-16} {whole[Frames / 2],6:0.00} ms a frame (limit 16.7), one of twenty over {whole[Frames * 19 / 20]:0.0}; "
                + $"before drawing {own[Frames / 2]:0.00} ms (limit 3); {bytes / Frames} bytes, {Engine.Meter.DrawCalls} draw calls");
    }
}
