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
    /// <param name="scale">Pixels of the screen for each point.</param>
    public RunningSky(double jd, int width = 1280, int height = 800, bool draw = false, DateTime? now = null, Action? services = null, float scale = 1)
    {
        Stage = new(width, height, scale, draw) { SkipsPictures = true };
        if (now is { } utc)
            WallClock.Utc = utc;
        Dispatcher.Instance!.Ensure();
        Begin(jd, services);
    }

    /// <summary>The sky of the program that runs on a stage, as it stands. The stage goes with it.</summary>
    public RunningSky(Stage stage)
    {
        Stage = stage;
        (Settings, Time) = ((AppSettings)ServiceInitializer.Require<ISkySettings>(), (TimeManager)ServiceInitializer.Require<ITimeManager>());
        (Paths, Objects) = ((TrajectoryManager)ServiceInitializer.Require<ITrajectoryManager>(), (Objects)ServiceInitializer.Require<IObjects>());
        (Core, Viewer) = (ServiceInitializer.Require<ISkyCore>(), (SkyViewer)SkyCoreBase.Viewer!);
    }

    public Stage Stage { get; }
    public TimeManager Time { get; private set; } = null!;
    public AppSettings Settings { get; private set; } = null!;
    public TrajectoryManager Paths { get; private set; } = null!;
    public Objects Objects { get; private set; } = null!;
    public ISkyCore Core { get; private set; } = null!;
    public SkyViewer Viewer { get; private set; } = null!;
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

    /// <summary>After each test that shares it: what its hooks threw is its failure, not that of the next one.</summary>
    public void End()
    {
        if (Stage.TakeFailures() is not { Count: > 0 } failures)
            return;
        throw new InvalidOperationException(string.Join(Environment.NewLine, failures));
    }

    public void Dispose() => Stage.Dispose();

    private void Begin(double jd, Action? services)
    {
        (Settings, Time, Paths) = (new(), new(), new());
        ServiceInitializer.RegisterInstance<ISkySettings>(Settings);
        ServiceInitializer.RegisterInstance<ITimeManager>(Time);
        ServiceInitializer.RegisterInstance<IInfoState>(new InfoState());
        ServiceInitializer.RegisterInstance<ITrajectoryManager>(Paths);
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        ServiceInitializer.RegisterInstance<ISkyObjectsInfoProvider>(new SkyObjectsInfoProvider());
        ServiceInitializer.RegisterInstance<IObjects>(Objects ??= new Objects());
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
}
