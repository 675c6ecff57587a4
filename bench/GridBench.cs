using Ostrel.NoctovaPro.Settings;
using Ostrel.Tests;
using static Ostrel.AstroConstants;

namespace Ostrel.Benches;

/// <summary>What an hour of sky time leaves in memory, seen so near that the grid's lines rush past.</summary>
internal static class GridBench
{
    private const int Frames = 3600;

    public static void Run()
    {
        using var sky = new RunningSky(2460688.3472222222, draw: true);
        sky.Settings.GridVisible.Value = GridVisibility.Azimuth;

        // Something small must be chosen, or the view doesn't go so near.
        var neptune = sky.Selected = sky.Planet(8);
        sky.Viewer.LookAt(neptune.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        sky.Viewer.UniversalFieldOfView = 0.01f;
        Pass(600);
        var before = GC.GetTotalMemory(forceFullCollection: true);
        Pass(Frames);
        var after = GC.GetTotalMemory(forceFullCollection: true);
        Console.WriteLine(
            $"  {Frames} s of sky time at {sky.Viewer.UniversalFieldOfView:0.000} degrees: {before / 1e6:0.00} MB before, {after / 1e6:0.00} MB after");

        void Pass(int seconds)
        {
            for (var i = 0; i < seconds; i++)
            {
                sky.Time.Jd += Second;
                sky.Stage.Step();
            }
        }
    }
}
