using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>Whole frames of the sky over Greenwich: an evening with all that is shown at first, dusk, and a day.</summary>
internal static class SkyBench
{
    private const int Frames = 200;
    private const double Evening = 2460688.34722;

    private static readonly (string What, double Jd, float Field)[] Views =
    [
        ("evening, 60°", Evening, 60), ("evening, 30°", Evening, 30), ("evening, 10°", Evening, 10), ("evening, 5°", Evening, 5), ("evening, 2°", Evening, 2),
        ("dusk", 2460688.2, 60), ("noon", 2460688.0, 60),
    ];

    public static void Run()
    {
        using var stage = new Stage();
        ServiceInitializer.RegisterInstance<ISkySettings>(new AppSettings());
        ServiceInitializer.RegisterInstance<ITimeManager>(new NxProTimeManager());
        ServiceInitializer.RegisterInstance<IInfoState>(new SkyInfoState());
        ServiceInitializer.RegisterInstance<ISkyObjectsInfoProvider>(new SkyObjectsInfoProvider());
        ServiceInitializer.RegisterInstance<IObjects>(new Objects());
        Scenes.Load("Sky");
        stage.StepUntil(() => SkyCoreBase.Viewer != null);
        var (core, viewer) = (ServiceInitializer.Instance<ISkyCore>()!, (SkyViewer)SkyCoreBase.Viewer!);

        foreach (var (what, jd, field) in Views)
        {
            core.TimeProvider.Jd = jd;
            stage.Step();
            var (sin, cos) = Math.SinCos(double.DegreesToRadians(150));
            viewer.LookAt(core.Navigator.LookRotation(jd) * new Vector3D(sin * 0.866, 0.5, cos * 0.866));
            viewer.UniversalFieldOfView = field;
            stage.Step(120);
            Measure(what, stage);
        }
    }

    private static void Measure(string what, Stage stage)
    {
        var (whole, own) = (new double[Frames], new double[Frames]);
        var bytes = 0L;
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            stage.Step();
            Graphics.Gl.Finish();
            whole[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            own[i] = Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate] + Engine.Meter[FramePart.Routines];
            bytes += Engine.Meter.AllocatedBytes;
        }
        Array.Sort(whole);
        Array.Sort(own);
        Console.WriteLine($"  {what,-16} {whole[Frames / 2],6:0.00} ms a frame (limit 16.7), slowest {whole[^1]:0.0}; before drawing {own[Frames / 2]:0.00} ms (limit 3); {bytes / Frames} bytes, {Engine.Meter.DrawCalls} draw calls");
    }
}
