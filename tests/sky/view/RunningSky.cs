using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>The scene "Sky" with the shipped catalogue over Greenwich, standing at a date.</summary>
internal sealed class RunningSky : IDisposable
{
    /// <param name="jd">Where the clock of the sky stands.</param>
    /// <param name="width">Pixels.</param>
    /// <param name="height">Pixels.</param>
    /// <param name="draw">With pictures.</param>
    /// <param name="now">The real time, on which it depends which satellites are known.</param>
    /// <param name="services">Registers more of them before the sky comes alive.</param>
    public RunningSky(double jd, int width = 1280, int height = 800, bool draw = false, DateTime? now = null, Action? services = null)
    {
        Stage = new(width, height, draw: draw) { SkipsPictures = true };
        if (now is { } utc)
            WallClock.Utc = utc;
        Dispatcher.Instance!.Ensure();
        Settings = new AppSettings();
        ServiceInitializer.RegisterInstance<ISkySettings>(Settings);
        ServiceInitializer.RegisterInstance<ITimeManager>(Time);
        ServiceInitializer.RegisterInstance<IInfoState>(new InfoState());
        ServiceInitializer.RegisterInstance<ITrajectoryManager>(Paths);
        ServiceInitializer.RegisterInstance<ISkyObjectsInfoProvider>(new SkyObjectsInfoProvider());
        ServiceInitializer.RegisterInstance<IObjects>(Objects = new Objects());
        services?.Invoke();
        Time.NowMode = false;
        Time.JdSpeed = 0;
        Time.Jd = jd;
        Scenes.Load("Sky");
        Stage.StepUntil(() => SkyCoreBase.Viewer != null);
        Core = ServiceInitializer.Instance<ISkyCore>()!;
        Viewer = (SkyViewer)SkyCoreBase.Viewer!;
        SkyCoreBase.GetSelectedObject = () => Selected;
        Stage.Step(2);
    }

    public Stage Stage { get; }
    public TimeManager Time { get; } = new();
    public AppSettings Settings { get; }
    public TrajectoryManager Paths { get; } = new();
    public Objects Objects { get; }
    public ISkyCore Core { get; }
    public SkyViewer Viewer { get; }
    public SkyObject? Selected { get; set; }

    public SolarObject Planet(int id) => Objects.SkyObject<SolarObject>(SkyObjectType.Planet, id)!;

    /// <summary>Pixels from the middle.</summary>
    public Vector3D OnScreen(SkyObject obj) => Viewer.WorldToScreenCenteredPoint(obj.GetDirection(Viewer, Time.Jd, Core.Navigator));

    public void Look(double azimuth, double altitude)
    {
        var (sinA, cosA) = Math.SinCos(double.DegreesToRadians(azimuth));
        var (sinH, cosH) = Math.SinCos(double.DegreesToRadians(altitude));
        Viewer.LookAt(Core.Navigator.LookRotation(Time.Jd) * new Vector3D(sinA * cosH, sinH, cosA * cosH));
    }

    /// <summary>Keeps the picture where the variable PICTURES says, for people to look at.</summary>
    public void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), Stage.Picture().Encode(PictureFormat.Png));
    }

    public void Dispose() => Stage.Dispose();
}
