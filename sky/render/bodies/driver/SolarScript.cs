using System.Numerics;
using System.Runtime.CompilerServices;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Puts the solar system into the sky: one renderer for each object, awake while the object is in view.</summary>
[Order(-200)]
public sealed partial class SolarScript : Component
{
    // In points of big elements. Smaller bodies are points.
    private const float SmallestGlobe = 10;

    private static readonly PropertyId _navigatorUpId = "_NavigatorUp";
    private static readonly PropertyId _atmosphereBrightnessId = "_AtmosphereBrightness";

    // What has left the view for good gives its pictures back; what only passed the edge keeps them.
    private const double SecondsBetweenRests = 5;

    private double _nextRest;
    private ISkySettings? _settings;
    private IObjects? _objects;
    private ISkyCore? _skyCore;
    private ITimeData? _timeData;
    private IInfoState? _infoState;
    private ISkyObjectsInfoProvider? _infoProvider;

    /// <summary>In order of creation.</summary>
    public List<SolarSceneObject> SceneObjects { get; private set; } = [];

    /// <summary>Set in the scene: makes a renderer.</summary>
    public Template? Template { get; set; }

    /// <summary>The first renderer whose object has that number, of any kind; 0 is the Sun.</summary>
    public SolarSceneObject? GetSolarSceneObject(int id)
    {
        foreach (var one in SceneObjects)
            if (one.SolarObject.Id == id)
                return one;
        return null;
    }

    public SolarSceneObject? CreateSolarSceneObject(SolarObject solarObject)
    {
        // It sleeps until the object is in view.
        if (Template?.Create(SceneObject, root => root.Active = false).Get<SolarSceneObject>() is not { } renderer)
            return null;
        var tags = SolarTags.Of(_infoProvider, solarObject);
        renderer.Create(solarObject, _timeData!, SkyCoreBase.Viewer!, _infoState!, tags[0], tags);
        return renderer;
    }

    protected override void OnStart()
    {
        (_objects, _skyCore) = (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkyCore>());
        (_settings, _infoProvider) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ISkyObjectsInfoProvider>());
        (_timeData, _infoState) = (ServiceInitializer.Instance<ITimeData>(), ServiceInitializer.Instance<IInfoState>());
        if (_objects == null || _timeData == null || _infoState == null || SkyCoreBase.Viewer == null)
        {
            Log.Error("The solar system has no clock, no objects or no camera, and isn't drawn");
            Enabled = false;
            return;
        }
        SolarObjectExtensions.GetMinAllowablePixelSize = SmallestPixelSize;
        Fill();
    }

    /// <summary>Discs stand in for some globes that are seen, or coarse surfaces for fine ones.</summary>
    public bool AwaitsGlobes => SceneObjects.Exists(static one => one is { SceneObject.Active: true, AwaitsGlobe: true });

    [MethodImpl(EarlyCode.Whole)]
    protected override void OnUpdate()
    {
        if (_timeData == null || SkyCoreBase.Viewer is not { IsResting: false } viewer)
            return;
        var jd = _timeData.Jd;
        var isTimeToRest = Clock.Game > _nextRest;
        if (isTimeToRest)
            _nextRest = Clock.Game + SecondsBetweenRests;
        var selected = SkyCoreBase.SelectedObject;
        var mayWait = !isTimeToRest && _settings?.TemporarilyDisableEffects.Value != true;
        foreach (var one in SceneObjects)
        {
            var small = one.SolarObject as SmallSolarObject;
            if (mayWait && small != selected && small?.IsItsTurn == false)
                continue;
            var isShown = one.SolarObject != _objects!.Earth && viewer.IsVisible(one.SolarObject, jd);
            small?.IsInView = isShown;
            if (one.SceneObject.Active != isShown)
                one.SceneObject.Active = isShown;
            else if (isTimeToRest && !isShown)
                one.Rest();
        }
        PublishGlobals(viewer, jd);
    }

    protected override void OnDestroy()
    {
        if (_objects != null)
            _objects.ObjectsUpdated -= OnObjectsUpdated;
        SolarObjectExtensions.GetMinAllowablePixelSize = null;
    }

    private void Fill()
    {
        SceneObjects = [];
        foreach (var one in _objects!.SolarObjects())
            if (one.IsSelectable)
                Add(one);

        // The Sun wakes with the first planet that is chosen: that frame has enough to do without building it. The Moon may stand before it by then.
        GetSolarSceneObject(BodyId.Sun)?.BodyObject?.LoadResources();
        GetSolarSceneObject(BodyId.Moon)?.BodyObject?.LoadResources();
        _objects.ObjectsUpdated += OnObjectsUpdated;
    }

    private void Add(SolarObject solarObject)
    {
        if (CreateSolarSceneObject(solarObject) is { } renderer)
            SceneObjects.Add(renderer);
    }

    /// <summary>The Sun and the Moon are discs at any size.</summary>
    private float SmallestPixelSize(SolarObject? solarObject)
    {
        if (solarObject != null && (solarObject == _objects?.Sun || solarObject == _objects?.Moon))
            return 0;
        return solarObject is PlanetSolarObject or Satellite or SmallSolarObject ? SmallestGlobe * Utils.NotRoundedPixelScale(1)
            : SolarObjectExtensions.DefaultMinAllowablePixelSize(solarObject);
    }

    /// <summary>What other shaders of the sky read, whether a body is in view or not.</summary>
    private void PublishGlobals(IViewer viewer, double jd)
    {
        if (SkyCoreBase.Navigator is not { } navigator)
            return;
        var up = Vector3.Transform(Vector3.UnitY, viewer.AstroToScene(navigator.LookRotation(jd), true));
        Shader.Globals.Set(_navigatorUpId, new Vector4(up, 0));
        Shader.Globals.Set(_atmosphereBrightnessId, SkyBehind.Atmosphere?.BrightnessScale ?? 0);
    }
}
