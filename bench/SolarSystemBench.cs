/*
 * Times frames with a planet in the middle of the view, then the renewal of the small bodies.
 * Picture and Own each open a fresh sky, so no picture starts with what another has loaded. The
 * first and the last picture differ in nothing but whether the SolarScript's object is active, so
 * their difference is the share of the solar system.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Frames with planets in them, and what the solar system's own code takes of each.</summary>
internal static class SolarSystemBench
{
    public static void Run()
    {
        Picture("Evening, default view", 5, 60, 16.7);
        Picture("Saturn fills the window", 6, 0.012f, 33);
        Picture("Jupiter fills the window", 5, 0.022f, 33);
        Picture("The Moon fills the window", 31, 0.7f, 33);
        Picture("The Sun fills the window", 0, 0.7f, 33);
        Picture("The same without the solar system", 5, 60, 16.7, isOn: false);
        Own();
    }

    private static void Picture(string what, int planet, float field, double limit, bool isOn = true)
    {
        using var sky = Open();
        SceneObject.FindAny<SolarScript>()!.SceneObject.Active = isOn;
        var (times, own, bytes) = (new List<double>(), new List<double>(), 0L);
        for (var frame = 0; frame < 200; frame++)
        {
            // Set again in each frame, from the sky's present time, so that the body stays in the
            // middle even at a field of 0.012. This happens before the clock starts.
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(sky.Planet(planet).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            var start = Stopwatch.GetTimestamp();
            sky.Stage.Step();
            // The first hundred frames only warm up; the short sleep leaves other threads time for
            // their work. The other hundred are counted, hence index 50 for the median and 100 as
            // divisor.
            if (frame < 100)
            {
                Thread.Sleep(2);
                continue;
            }
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            own.Add(Engine.Meter[FramePart.Update]);
            bytes += Engine.Meter.AllocatedBytes;
        }
        times.Sort();
        own.Sort();
        Console.WriteLine($"  {what,-50} {times[50],7:0.0} ms, worst {times[^1]:0.0} (limit {limit}); updates {own[50]:0.00} ms, {bytes / 100} bytes a frame");
    }

    private static void Own()
    {
        using var sky = Open();
        var driver = SceneObject.FindAny<SolarScript>()!;
        sky.Stage.Step(100);
        foreach (var type in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet])
        {
            // Made into an array beforehand, so that the search in the registry isn't part of the
            // time.
            var all = sky.Objects.SkyObjects<SolarObject>(type).ToArray();
            Measure.Calls($"Renewing {all.Length} of the kind {type}", 8e6, 1, _ => driver.RefreshSolarObjects(type, all));
        }
        Console.WriteLine($"  {driver.SceneObjects.Count} objects, {driver.SceneObjects.Count(one => one.SceneObject.Active)} in view");
    }

    // 12 January 2025, 20:20 UTC.
    private static RunningSky Open()
    {
        PathManagerTune.Init();
        // Julian days begin at noon: 0.3472222 of a day is 8 hours and 20 minutes, which gives
        // 20:20.
        return new(2460688.3472222222, draw: true);
    }
}
