using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>The scene "Sky" over Greenwich with all that is shown at first, drawn off the screen.</summary>
internal sealed class BenchSky : IDisposable
{
    /// <summary>12 January 2025, 20:20 UTC.</summary>
    public const double Evening = 2460688.34722;

    public BenchSky()
    {
        Dispatcher.Instance!.Ensure();
        ServiceInitializer.RegisterInstance<ISkySettings>(Settings);
        ServiceInitializer.RegisterInstance<ITimeManager>(new NxProTimeManager());
        ServiceInitializer.RegisterInstance<IInfoState>(new SkyInfoState());
        ServiceInitializer.RegisterInstance<ISkyObjectsInfoProvider>(new SkyObjectsInfoProvider());
        ServiceInitializer.RegisterInstance<IObjects>(new Objects());
        Scenes.Load("Sky");
        Stage.StepUntil(() => SkyCoreBase.Viewer != null);

        // As the program does while it starts.
        EarlyCode.Compile().Join();
        GC.Collect();
        (Core, Viewer) = (ServiceInitializer.Instance<ISkyCore>()!, (SkyViewer)SkyCoreBase.Viewer!);
    }

    public Stage Stage { get; } = new();
    public AppSettings Settings { get; } = new();
    public ISkyCore Core { get; }
    public SkyViewer Viewer { get; }

    /// <param name="jd">Where the clock is set.</param>
    /// <param name="azimuth">Degrees.</param>
    /// <param name="altitude">Degrees.</param>
    /// <param name="field">Degrees across the longer side.</param>
    public void Look(double jd, double azimuth, double altitude, float field)
    {
        if (Core.TimeProvider.Jd != jd)
        {
            Core.TimeProvider.Jd = jd;
            Stage.Step();
        }
        var (sinA, cosA) = Math.SinCos(double.DegreesToRadians(azimuth));
        var (sinH, cosH) = Math.SinCos(double.DegreesToRadians(altitude));
        Viewer.LookAt(Core.Navigator.LookRotation(jd) * new Vector3D(sinA * cosH, sinH, cosA * cosH));
        Viewer.UniversalFieldOfView = field;
    }

    public void Dispose() => Stage.Dispose();
}
