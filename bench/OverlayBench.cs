/*
 * Finds what the overlays cost by measuring the same sky with them and without them and
 * subtracting the medians. A run while time goes on is printed in between but isn't part of the
 * difference. The overlays are switched off and not on again, so the bare sky has to come last.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>What lies over the sky: names, lines, a path with its marks, and satellites, on an evening when the elements of 156 of them hold.</summary>
internal static class OverlayBench
{
    private const double Evening = 2461275.35;
    private const int Frames = 240;

    /// <summary>
    /// Whatever lies over the sky but isn't named here stays on in the bare run and so drops out of
    /// the difference. Each path must be found, or Run fails on the null.
    /// </summary>
    private static readonly string[] _overlays = ["/Captions", "/WorldSides", "/Tools",
        "/HorizonLine", "/Ecliptic", "/Grid", "/Zenith", "/Nadir", "/Trajectories", "/Satellites"];

    public static void Run()
    {
        using var sky = new RunningSky(Evening, draw: true, now: new(2026, 8, 22, 20, 0, 0, DateTimeKind.Utc));
        (sky.Settings.Horizon.Value, sky.Settings.Ecliptic.Value, sky.Settings.GridVisible.Value) = (true, true, GridVisibility.Azimuth);
        sky.Settings.ArtificialSatellites.Value = SatelliteModeType.Orrery;
        Select(sky, sky.Planet(6));
        sky.Look(150, 40);
        sky.Stage.Step(200);
        var (all, allWhole) = Measure("all over the sky", sky);
        sky.Time.JdSpeed = 1;
        sky.Time.NowMode = false;
        Measure("while time runs", sky);
        sky.Time.JdSpeed = 0;
        foreach (var path in _overlays)
            SceneObject.FindAny(path)!.Active = false;
        sky.Stage.Step(60);
        var (bare, bareWhole) = Measure("nothing over the sky", sky);
        Console.WriteLine($"  so it takes {all - bare:0.00} ms (limit 1); with its drawing {allWhole - bareWhole:0.00} ms");
    }

    /// <summary>
    /// Sets the selection in both places, the scene's script and the sky; null clears it. PathBench
    /// uses it too.
    /// </summary>
    internal static void Select(RunningSky sky, SkyObject? obj) => SceneObject.FindAny<SelectionScript>()!.SelectedObject = sky.Selected = obj;

    /// <summary>
    /// Within this class the name Measure means this method, not the class that other benches call.
    /// </summary>
    private static (double Own, double Whole) Measure(string what, RunningSky sky)
    {
        var (own, whole, bytes) = (new double[Frames], new double[Frames], new long[Frames]);
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            sky.Stage.Step();
            // Waits until the drawing is done, so that the whole time has it in it.
            Graphics.Gl.Finish();
            whole[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            own[i] = Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate];
            bytes[i] = Engine.Meter.AllocatedBytes;
        }
        // Each array is sorted by itself, so the figures of one printed line may come from
        // different frames. Of 240 values, index 120 serves as the median.
        Array.Sort(own);
        Array.Sort(whole);
        Array.Sort(bytes);
        Console.WriteLine(
            $"  {what,-22} {own[Frames / 2],5:0.00} ms before drawing, worst {own[^1]:0.00}; "
                + $"{whole[Frames / 2]:0.0} ms a frame, worst {whole[^1]:0.0}; {bytes[Frames / 2]} bytes, worst {bytes[^1]}");
        return (own[Frames / 2], whole[Frames / 2]);
    }
}
