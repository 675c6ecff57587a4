/*
 * Sets up the sky scene for tests and acts itself as its core and its clock. The constructor
 * registers the services, builds observer, navigator and viewer, and only then loads the scene,
 * whose scripts can find all of these. Afterwards a test moves the clock with Set or Jd, turns the
 * view with Look, and lets frames pass with Step or Picture. The viewer and the camera share one
 * direction and field, which Look keeps equal.
 */
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>The sky over Greenwich at a moment that a test sets, drawn by a plain camera.</summary>
internal sealed class SkyStage : IDisposable, ISkyCore, ITimeData
{
    private readonly Stage _stage;
    private readonly Observer _observer;
    private readonly Camera _camera;

    public SkyStage(string date, Location? place = null, bool draw = true, Action? beforeScene = null)
    {
        _stage = new Stage(draw: draw);
        // The clock must stand before anything below asks for Jd.
        Set(date);
        Settings = new AppSettings();
        Objects = new Objects();
        // These registrations come before Objects.Initialize and the loading of the scene, so that
        // both can find the services.
        ServiceInitializer.RegisterInstance<ISkySettings>(Settings);
        ServiceInitializer.RegisterInstance<ITimeData>(this);
        ServiceInitializer.RegisterInstance<ISkyCore>(this);
        ServiceInitializer.RegisterInstance<IObjects>(Objects);
        Objects.Initialize();
        LocationProvider.CurrentLocation = place ?? new Location(51.48, 0, 0);
        _observer = new Observer(Objects.Earth!, LocationProvider.CurrentLocation);
        Navigator = new Navigator(_observer);
        // A delegate and not a value: the viewer follows later changes of Jd.
        Viewer = new FixedViewer(Navigator, () => Jd);
        SkyCoreBase.GetViewer = () => Viewer;
        SkyCoreBase.GetNavigator = () => Navigator;
        // Reads the setting at each call, so a test can switch the twinkling while the scene runs.
        VisualState.SupportStarTwinkle = () => FeatureAvailability.SupportStarTwinkle && !Settings.TemporarilyDisableEffects.Value;
        VisualState.SupportStarTrails = () => FeatureAvailability.SupportStarTrails;

        // The last chance to spoil data or listen to the log before the scene is loaded.
        beforeScene?.Invoke();
        Scenes.Load("Sky");
        // Gives the scripts of the scene ten frames to start before a test looks for their
        // results.
        _stage.Step(10);
        _camera = new SceneObject("StarCamera").Add<Camera>();
        (_camera.Clear, _camera.Background, _camera.Near, _camera.Far) = (Clear.Color, new Color(0, 0, 0), 0.05f, 2);
        _camera.Layers.Add(SkyLayers.Stars);
    }

    /// <summary>
    /// Stands still between two frames unless a test writes to it; NowJd gives the same value, and
    /// NowMode stays false.
    /// </summary>
    public double Jd { get; set; }
    public double NowJd => Jd;
    public double JdStep { get; set; }
    public bool NowMode => false;
    public AppSettings Settings { get; }
    public Objects Objects { get; }
    public FixedViewer Viewer { get; }
    public INavigator Navigator { get; }

    /// <summary>Nobody here moves the clock.</summary>
    public ITimeProvider TimeProvider => null!;
    public ILocationProvider LocationProvider { get; } = new LocationProvider();
    public Func<SkyObjectType, IReadOnlyList<SolarObject>?>? ObjectsInTheSky { get; set; }
    public Action<double>? UpdateViewerPosition { get; set; }

    public SkyParamsProvider SkyParamsProvider() => throw new NotSupportedException();
    public SkyParamsProvider SkyParamsProvider(ITimeProvider newTimeProvider) => throw new NotSupportedException();
    public SkyParamsProvider SkyParamsProvider(ITimeProvider newTimeProvider, ILocationProvider newLocationProvider) => throw new NotSupportedException();
    public void UpdateObjectsPositions() { }

    /// <summary>
    /// Takes the text as UTC and keeps it so. Without AdjustToUniversal the parser would turn it
    /// into local time, and the result would depend on the machine. The view is not turned along;
    /// call Look afterwards.
    /// </summary>
    public void Set(string date) => Jd = AstroDate.Convert(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture,
        System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.Jd;

    /// <summary>Degrees.</summary>
    public void Look(double azimuth, double altitude, float field = 60)
    {
        // The field goes to the viewer first, as the camera then takes the vertical angle that the
        // viewer derives from it. The camera gets the same rotation, so projected places fit the
        // pixels.
        Viewer.UniversalFieldOfView = field;
        Viewer.Look(azimuth, altitude);
        (_camera.SceneObject.Rotation, _camera.FieldOfView) = ((System.Numerics.Quaternion)Viewer.Rotation, Viewer.FieldOfView);
    }

    public void Step(int frames = 1) => _stage.Step(frames);

    /// <summary>
    /// Three frames pass first, so changes made just before are in the picture. The caller disposes
    /// of it. A copy is saved if a name is given and PICTURES names a folder.
    /// </summary>
    public Texture Picture(string? saveAs = null)
    {
        _stage.Step(3);
        var picture = _stage.Picture();
        if (saveAs != null && Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, saveAs + ".png"), picture.Encode(PictureFormat.Png));
        return picture;
    }

    /// <summary>
    /// The picture without any further frame, unlike Picture.
    /// </summary>
    public Texture Shot() => _stage.Picture();

    public void Dispose() => _stage.Dispose();
}
