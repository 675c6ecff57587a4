using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The sky camera: turns, zooms and follows, and tells all that is drawn where it stands on the screen and how large it is.</summary>
/// <remarks>Angles are degrees at the outside. The universal field of view reaches across the longer side of the screen.</remarks>
[Order(-400)]
public sealed partial class SkyViewer : Component, ISkyCamera, ITouchController
{
    /// <summary>The deepest zoom without anything to look at.</summary>
    public const double NoSelectionLimit = 4;
    public const double TrackingThreshold = 4;
    public const double UntrackingThreshold = 15;
    public const int MAX_LODS = 4;

    public static readonly float MinFov = FovByScale(1);
    public static readonly float MaxFov = FovByScale(0);

    private const float DefaultUniversalFov = 60;

    private ISkyCore _skyCore = null!;
    private ISkySettings _settings = null!;
    private ITimeManager _timeManager = null!;
    private IObjects _objects = null!;
    private IInfoState _infoState = null!;
    private SkyObject? _trackedObject;

    public event Action<float>? OnScaleChanged;

    /// <summary>Draws the sphere of stars; it turns with the view.</summary>
    public Camera StarCamera { get; set; } = null!;

    /// <summary>Draws the bodies; the world turns round it.</summary>
    public Camera ObserverCamera { get; set; } = null!;
    public Camera? HorizonMaskCamera { get; set; }

    public CameraEffects? CameraEffects { get; set; }

    /// <summary>Degrees across the longer side to which an open view settles.</summary>
    public float DefaultFov { get; private set; } = DefaultUniversalFov;
    public bool? CustomLandscapeOrientation { get; set; }

    /// <summary>Reported in place of the real rotation.</summary>
    public QuaternionD? CustomRotation { get; set; }
    public double? CustomZAngleForCaptions { get; set; }

    /// <summary>A picture of the sky is being taken.</summary>
    public bool ScreenCapturing { get; set; }

    private double Jd => _timeManager.Jd;
    private INavigator Navigator => SkyCoreBase.Navigator ?? _skyCore.Navigator;

    protected override void OnCreate()
    {
        _skyCore = ServiceInitializer.Require<ISkyCore>();
        _settings = ServiceInitializer.Require<ISkySettings>();
        _timeManager = ServiceInitializer.Require<ITimeManager>();
        _objects = ServiceInitializer.Require<IObjects>();
        _infoState = ServiceInitializer.Require<IInfoState>();
        _trajectoryManager = ServiceInitializer.Instance<ITrajectoryManager>();
        _makeCaches = CacheMaker();
        ConnectSensors();
        _objects.ObjectsUpdated += ForgetDeepSky;
        SkyCoreBase.GetViewer += Self;
        SkyCoreBase.GetAngleForCaptions += CaptionAngle;
        (StarCamera.Near, StarCamera.Far) = (StarNearClipPlane, StarFarClipPlane);
        (ObserverCamera.Near, ObserverCamera.Far) = (ObserverNearClipPlane, ObserverFarClipPlane);
        CopyToMaskCamera();
        UniversalFieldOfView = DefaultFov;
        Position = Navigator.Position(Jd);
        Rotation = Navigator.LookRotation(Jd);
    }

    protected override void OnDestroy()
    {
        _objects.ObjectsUpdated -= ForgetDeepSky;
        DisconnectSensors();
        SkyCoreBase.GetViewer -= Self;
        SkyCoreBase.GetAngleForCaptions -= CaptionAngle;
    }

    private SkyViewer Self() => this;
    private double CaptionAngle() => ZAngleForCaptions;
}
