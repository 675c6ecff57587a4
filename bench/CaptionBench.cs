using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>What names and tools take of a frame, the choice of names once a second included.</summary>
internal static class CaptionBench
{
    public static void Run()
    {
        Measure("Names, default view", 60, true);
        Measure("Names among faint stars", 1, true);
        Measure("Neither names nor tools", 60, false);
    }

    private static void Measure(string what, float field, bool isOn)
    {
        using var sky = new RunningSky(2460688.3472222222, draw: true);
        if (isOn)
            sky.Settings.SelectedTool.Value = NoctovaPro.Settings.SelectedToolType.Ruler;
        else
            foreach (var path in (string[])["/Captions", "/WorldSides", "/Tools"])
                SceneObject.FindAny(path)!.Active = false;
        sky.Look(150, 45);
        sky.Viewer.UniversalFieldOfView = field;
        sky.Stage.Step(200);
        var (own, bytes) = (new List<double>(), new List<long>());
        for (var frame = 0; frame < 240; frame++)
        {
            sky.Stage.Step();
            own.Add(Engine.Meter[FramePart.LateUpdate]);
            bytes.Add(Engine.Meter.AllocatedBytes);
        }
        own.Sort();
        bytes.Sort();
        Console.WriteLine($"  {what,-30} {own[120],6:0.00} ms, worst {own[^1]:0.00} (limits 0.08 and 3), {bytes[120]} bytes a frame");
    }
}
