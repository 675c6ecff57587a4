namespace Ostrel.Sky;

/// <summary>Draws one object of the solar system: follows its place and fades between its globe and a point.</summary>
/// <remarks>Its bodies are built when it is first shown, for most of a thousand small objects never are.</remarks>
[Order(-200)]
public partial class SolarSceneObject : SkySceneObject
{
    private const string Folder = "Templates/Solar/";

    private BaseBody? _surfaceBody;
    private BaseBody? _pointBody;
    private IReadOnlyList<string>? _tags;
    private bool _hasBodies;

    public override SkyObject SkyObject => SolarObject;
    public SolarObject SolarObject { get; private set; } = null!;
    public IViewer Viewer { get; private set; } = null!;
    public ITimeData TimeData { get; private set; } = null!;
    public IInfoState InfoState { get; private set; } = null!;
    public string MainTag { get; private set; } = "";

    /// <summary>Shown without asking the viewer.</summary>
    public bool IsAlwaysVisible { get; set; }
    public bool IsPlanetMoon => SolarObject.IsMoon && SolarObject.Name != "Moon";

    public BaseBody? BodyObject
    {
        get
        {
            BuildBodies();
            return _surfaceBody;
        }
    }

    public virtual void Create(SolarObject solarObject, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag, IReadOnlyList<string>? tags)
    {
        SolarObject = solarObject;
        TimeData = timeData;
        Viewer = viewer;
        InfoState = infoState;
        MainTag = mainTag;
        _tags = tags;
        SceneObject.Name = mainTag;
        if (MayPreload && viewer.IsNeeded(solarObject))
            BodyObject?.LoadResources();
    }

    public virtual BaseBody? LoadSurface()
    {
        if (!SolarObject.IsSelectable)
            return null;

        // Some asteroids are called like moons, whose bodies aren't theirs.
        return CreateBody<SolarBody>(SolarObject.Type == SkyObjectType.Asteroid ? null : _tags) ?? CreateBody<SolarBody>(SolarObject.Type switch
        {
            SkyObjectType.Planet => IsPlanetMoon ? "PlanetMoon" : "PlanetBody",
            SkyObjectType.Asteroid => "Asteroid",
            SkyObjectType.Dwarf => "Dwarf",
            SkyObjectType.Comet => "Comet",
            SkyObjectType.Mission => IsLanded ? "LandingMission" : "Mission",
            SkyObjectType.Satellite => "Mission",
            SkyObjectType.UFO => "UFO",
            _ => "PlanetBody",
        });
    }

    /// <summary>The body of a template, inactive; null when there is none.</summary>
    public virtual T? CreateBody<T>(string name) where T : BaseBody
    {
        // Names come from the catalogue: one that leads to another folder isn't ours.
        if (name.AsSpan().IndexOfAny("/\\") >= 0 || Resources.Load<Template>(Folder + name) is not { } template)
            return null;
        var body = template.Create(SceneObject, root => root.Active = false).Get<T>();
        body?.Init(SolarObject, TimeData, Viewer, InfoState, MainTag);
        return body;
    }

    public T? CreateBody<T>(IReadOnlyList<string>? names) where T : BaseBody
    {
        foreach (var name in names ?? [])
            if (CreateBody<T>(name) is { } body)
                return body;
        return null;
    }

    public virtual BaseBody? LoadPoint() => CreateBody<PointBody>(SolarObject.Type switch
    {
        SkyObjectType.Mission => "MissionPoint",
        SkyObjectType.Comet => "CometPoint",
        _ => "Point",
    });

    /// <summary>Where it is drawn, from the centre of the observer's home body.</summary>
    public virtual Vector3D CalculatePosition(double jd, INavigator navigator) => SolarObject.GetPosition(jd, navigator);

    /// <summary>Whether it is too small for its globe.</summary>
    public virtual bool IsPoint => !SolarObject.IsSelectable || Viewer.GlobeSize(SolarObject, TimeData.Jd) <= SolarObject.MinAllowablePixelSize();

    /// <summary>Goes on with another record of the same object.</summary>
    public void ResetSolarObject(SolarObject solarObj)
    {
        SolarObject = solarObj;
        _surfaceBody?.UpdateSolarObject(solarObj);
        _pointBody?.UpdateSolarObject(solarObj);
    }

    public void SetTransform()
    {
        if (SolarObject != null && SkyCoreBase.Navigator is { } navigator)
            SceneObject.Position = Viewer.AstroToScene(CalculatePosition(TimeData.Jd, navigator), SceneJd, true, false);
    }

    /// <summary>The moment of the sky in which it is drawn.</summary>
    protected virtual double SceneJd => TimeData.Jd;

    /// <summary>A chosen object has its globe ready before it is seen.</summary>
    protected virtual bool MayPreload => true;

    protected override void OnEnable()
    {
        if (SolarObject == null)
            return;
        BuildBodies();
        if (IsAlwaysGlobe && _surfaceBody is { IsReady: true, SceneObject.Active: false })
            ShowGlobe(_surfaceBody);
        SetTransform();
    }

    private bool IsLanded => SolarObject.OrbitByJd(TimeData.Jd)?.Kind == SolarOrbit.OrbitType.Stationary;

    private void BuildBodies()
    {
        if (_hasBodies || SolarObject.ObjectModelType == SolarObject.ModelType.None)
            return;
        _hasBodies = true;
        (_surfaceBody, _pointBody) = (LoadSurface(), LoadPoint());
        InitSurfaceState();
    }
}
