using System.Diagnostics;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>The stars of a telescope in the Milky Way of Cygnus: how soon they are there, what a frame with them costs, and how much memory.</summary>
internal static class DeepStarsBench
{
    private const int Frames = 100, Rounds = 6;

    // August, so that Cygnus stands high.
    private const double Night = 2461629.4;

    private static readonly Vector3D _cygnus = SkyUtils.RaDecToWorld(305 / 15.0, 38);

    public static void Run()
    {
        using var sky = new BenchSky();
        var (stage, deep) = (sky.Stage, SceneObject.FindAny<DeepStarMesh>()!);
        Turn(isOn: false);
        foreach (var field in (ReadOnlySpan<float>)[60, 2, 10])
        {
            Show(field);
            stage.Step(60);
        }
        var memory = GC.GetTotalMemory(true);
        var watch = Stopwatch.StartNew();
        Turn(isOn: true);
        while (deep.Stars.IsEmpty)
            stage.Step();
        Console.WriteLine($"  from the first narrow view to its stars: {watch.Elapsed.TotalMilliseconds:0} ms");
        stage.Step(60);
        Console.WriteLine($"  memory: {(GC.GetTotalMemory(true) - memory) / 1e6:0.0} MB more");

        foreach (var field in (ReadOnlySpan<float>)[60, 30, 10, 5, 2, 1])
        {
            Show(field);
            stage.Step(60);
            var (with, without) = (new List<double>(), new List<double>());
            var (seen, bytes) = (deep.Stars.Length, 0L);
            for (var round = 0; round < Rounds; round++)
            {
                var isOn = round % 2 == 0;
                Turn(isOn);
                stage.Step(20);
                for (var i = 0; i < Frames; i++)
                {
                    (isOn ? with : without).Add(Frame(stage));
                    bytes += isOn ? Engine.Meter.AllocatedBytes : 0;
                }
            }
            Turn(isOn: true);
            Console.WriteLine($"  {field,3}°: {Quick(with) - Quick(without):0.00} ms of {Quick(with):0.00} for {seen} stars to {deep.Faintest:0.0}; "
                + $"{bytes / (Rounds / 2 * Frames)} bytes a frame");
        }

        // Frames in which the mesh is filled anew are the slow ones.
        sky.Viewer.UniversalFieldOfView = 5;
        var turning = new List<double>();
        for (var i = 0; i < 600; i++)
        {
            sky.Viewer.LookAt(SkyUtils.RaDecToWorld((290 + (i * 0.05)) / 15.0, 38));
            turning.Add(Frame(stage));
        }
        turning.Sort();
        Console.WriteLine($"  turning at 5°: {turning[300]:0.00} ms, one of twenty over {turning[570]:0.0}, slowest {turning[^1]:0.0}");

        void Turn(bool isOn) => (deep.Enabled, deep.Renderer.Enabled) = (isOn, isOn);

        void Show(float field)
        {
            sky.Look(Night, 150, 60, field);
            sky.Viewer.LookAt(_cygnus);
        }
    }

    private static double Frame(Stage stage)
    {
        var start = Stopwatch.GetTimestamp();
        stage.Step();
        Graphics.Gl.Finish();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>One frame of ten is quicker: the others may have waited for what else runs on the machine.</summary>
    private static double Quick(List<double> times)
    {
        times.Sort();
        return times[times.Count / 10];
    }
}
