using System.Runtime.CompilerServices;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

/// <summary>The running sky: joins clock, place, observer and bodies, and moves them once a frame.</summary>
[Order(-500)]
public sealed partial class SkyCore : Component, ISkyCore, ISelector
{
    private static readonly SkyObjectType[] _skyObjectTypesToUpdate =
        [SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Comet, SkyObjectType.Dwarf, SkyObjectType.Satellite, SkyObjectType.SatelliteGroup];

    private ITimeManager _timeManager = null!;
    private IObjects _objects = null!;
    private Navigator _navigator = null!;
    private ITrajectoryManager? _trajectoryManager;
    private SkyParamsProvider? _defaultProvider;
    private (int Width, int Height, float Scale, float Window) _publishedScreen;
    private (SkyParams Day, Appearance Sun)? _sunDay;
    private DateTime _lastPauseTime;

    public Sky.TimeProvider Time { get; set; } = null!;
    public LocationProvider Place { get; set; } = null!;

    public ITimeProvider TimeProvider => Time;
    public ILocationProvider LocationProvider => Place;
    public INavigator Navigator => _navigator;
    public Func<SkyObjectType, IReadOnlyList<SolarObject>?>? ObjectsInTheSky { get; set; }
    public Action<double>? UpdateViewerPosition { get; set; }

    public SkyParamsProvider SkyParamsProvider() => _defaultProvider ??= new(Time, Place);
    public SkyParamsProvider SkyParamsProvider(ITimeProvider newTimeProvider) => new(newTimeProvider, Place);
    public SkyParamsProvider SkyParamsProvider(ITimeProvider newTimeProvider, ILocationProvider newLocationProvider) =>
        new(newTimeProvider, newLocationProvider);

    /// <summary>Rise, set and transit of the Sun on the present local day.</summary>
    public Appearance SunAppearance
    {
        get
        {
            var day = SkyParamsProvider().StartOfDay;
            if (_sunDay is not { } known || known.Day != day)
                _sunDay = (day, _objects.Sun is { } sun ? SkyObjectCalculator.GetTodayAppearance(sun, day.Jd, _navigator, Place.TimeZone) : default);
            return _sunDay.Value.Sun;
        }
    }

    /// <summary>The viewer first: how large and where bodies are seen depends on it.</summary>
    [MethodImpl(EarlyCode.Whole)]
    public void UpdateObjectsPositions()
    {
        var jd = _timeManager.Jd;
        UpdateViewerPosition?.Invoke(jd);
        if (ObjectsInTheSky == null)
            return;
        var viewer = SkyCoreBase.Viewer;
        foreach (var type in _skyObjectTypesToUpdate)
        {
            if (ObjectsInTheSky(type) is not { } bodies)
                continue;
            for (var i = 0; i < bodies.Count; i++)
                if (bodies[i] is not SmallSolarObject small || (small.IsItsTurn && viewer is not { IsResting: true }))
                    bodies[i].UpdatePositions(jd, _navigator, viewer);
        }
    }

    protected override void OnCreate()
    {
        ServiceInitializer.RegisterInstance<ISkyCore>(this);
        ServiceInitializer.RegisterInstance<ISelector>(this);
        _timeManager = ServiceInitializer.Require<ITimeManager>();
        Time.Init(_timeManager, () => Place.TimeZone, manualSynchronization: true);
        CrashReporterHelper.Log($"SkyCore: Main time provider initialized: timezone: {Place.TimeZone}");
        _objects = ServiceInitializer.Require<IObjects>();
        _objects.Initialize();
        CrashReporterHelper.Log("SkyCore: Objects initialized");
        _trajectoryManager = ServiceInitializer.Instance<ITrajectoryManager>();
        var observer = new Observer(_objects.Earth ?? throw new InvalidOperationException("The catalogue has no Earth"), Place.CurrentLocation);
        _navigator = new Navigator(observer);
        // Coordinates of the user stay out of what is sent.
        CrashReporterHelper.Log("SkyCore: Navigator created");
        Place.CurrentLocationChanged += location => observer.CurrentLocation = location;

        ConnectSensors();
        SkyCoreBase.GetNavigator += OwnNavigator;
        SkyCoreBase.GetSimulateLightSpeed += SimulatesLightSpeed;
        SetUpLooks();
    }

    protected override void OnStart() => StartLooks();

    protected override void OnUpdate()
    {
        PublishScreen();
        Time.Synchronize();
        UpdateObjectsPositions();
        UpdateSensors();
        _trajectoryManager?.Update(fast: false, _timeManager.Jd);
    }

    /// <summary>Whoever comes back after an hour sees today's satellites.</summary>
    protected override void OnPause(bool paused)
    {
        PauseSensors(paused);
        if (paused)
            _lastPauseTime = WallClock.Utc;
        else if (WallClock.Utc - _lastPauseTime >= TimeSpan.FromHours(1))
            _objects.SatellitesLoader?.InitialLoad();
    }

    protected override void OnDestroy()
    {
        DisconnectSensors();
        EndLooks();
        SkyCoreBase.GetNavigator -= OwnNavigator;
        SkyCoreBase.GetSimulateLightSpeed -= SimulatesLightSpeed;
        ServiceInitializer.UnregisterInstance<ISelector>(this);
        ServiceInitializer.UnregisterInstance<ISkyCore>(this);
    }

    // Each body asks for it in each frame.
    private bool SimulatesLightSpeed() => (_settings ??= ServiceInitializer.Instance<ISkySettings>())?.SimulateLightSpeed.Value ?? false;

    private INavigator? OwnNavigator() => _navigator;

    private void PublishScreen()
    {
        var screen = (SkyScreen.Width, SkyScreen.Height, SkyScreen.PixelScale, Screen.Scale);
        if (_publishedScreen == screen)
            return;
        _publishedScreen = screen;
        Utils.ResetPixelScale();
        Shader.Globals.Set(_deviceScreenParams,
            new System.Numerics.Vector4(SkyScreen.Width, SkyScreen.Height, (float)SkyScreen.Width / SkyScreen.Height, Utils.PixelScale(1)));
    }

    private static readonly PropertyId _deviceScreenParams = "_DeviceScreenParams";
}
