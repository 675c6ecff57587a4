namespace Ostrel.Sky;

/// <summary>Draws one object of the solar system: follows its place and fades between its globe and a point.</summary>
/// <remarks>Its bodies are built when it is first shown, for most of a thousand small objects never are.</remarks>
[Order(-200)]
public partial class SolarSceneObject : SkySceneObject
{
    private const string Folder = "Templates/Solar/";

    private BaseBody? surfaceBody;
    private BaseBody? pointBody;
    private IReadOnlyList<string>? tags;
    private bool _hasBodies;

    public override SkyObject SkyObject => solarObject;
    public SolarObject solarObject { get; private set; } = null!;
    public IViewer Viewer { get; private set; } = null!;
    public ITimeData timeData { get; private set; } = null!;
    public IInfoState infoState { get; private set; } = null!;
    public string mainTag { get; private set; } = "";

    /// <summary>Shown without asking the viewer.</summary>
    public bool IsAlwaysVisible { get; set; }
    public bool IsPlanetMoon => solarObject.IsMoon && solarObject.name != "Moon";

    public BaseBody? BodyObject
    {
        get
        {
            BuildBodies();
            return surfaceBody;
        }
    }

    public virtual void Create(SolarObject solarObject, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag, IReadOnlyList<string>? tags)
    {
        (this.solarObject, this.timeData, Viewer, this.infoState, this.mainTag, this.tags) = (solarObject, timeData, viewer, infoState, mainTag, tags);
        SceneObject.Name = mainTag;
        if (MayPreload && viewer.IsNeeded(solarObject))
            BodyObject?.LoadResources();
    }

    public virtual BaseBody? LoadSurface()
    {
        if (!solarObject.IsSelectable)
            return null;

        // Some asteroids are called like moons, whose bodies aren't theirs.
        return CreateBody<SolarBody>(solarObject.type == SkyObjectType.Asteroid ? null : tags) ?? CreateBody<SolarBody>(solarObject.type switch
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
        body?.Init(solarObject, timeData, Viewer, infoState, mainTag);
        return body;
    }

    public T? CreateBody<T>(IReadOnlyList<string>? names) where T : BaseBody
    {
        foreach (var name in names ?? [])
            if (CreateBody<T>(name) is { } body)
                return body;
        return null;
    }

    public virtual BaseBody? LoadPoint() => CreateBody<PointBody>(solarObject.type switch
    {
        SkyObjectType.Mission => "MissionPoint",
        SkyObjectType.Comet => "CometPoint",
        _ => "Point",
    });

    /// <summary>Where it is drawn, from the centre of the observer's home body.</summary>
    public virtual Vector3D CalculatePosition(double jd, INavigator navigator) => solarObject.GetPosition(jd, navigator);

    /// <summary>Whether it is too small for its globe.</summary>
    public virtual bool IsPoint => !solarObject.IsSelectable || Viewer.GlobeSize(solarObject, timeData.Jd) <= solarObject.MinAllowablePixelSize();

    /// <summary>Goes on with another record of the same object.</summary>
    public void ResetSolarObject(SolarObject solarObj)
    {
        solarObject = solarObj;
        surfaceBody?.UpdateSolarObject(solarObj);
        pointBody?.UpdateSolarObject(solarObj);
    }

    public void SetTransform()
    {
        if (solarObject != null && SkyCoreBase.Navigator is { } navigator)
            SceneObject.Position = Viewer.AstroToScene(CalculatePosition(timeData.Jd, navigator), SceneJd, true, false);
    }

    /// <summary>The moment of the sky in which it is drawn.</summary>
    protected virtual double SceneJd => timeData.Jd;

    /// <summary>A chosen object has its globe ready before it is seen.</summary>
    protected virtual bool MayPreload => true;

    protected override void OnEnable()
    {
        if (solarObject == null)
            return;
        BuildBodies();
        if (IsAlwaysGlobe && surfaceBody is { IsReady: true, SceneObject.Active: false })
            ShowGlobe(surfaceBody);
        SetTransform();
    }

    private bool IsLanded => solarObject.OrbitByJd(timeData.Jd)?.orbitType == SolarOrbit.OrbitType.Stationary;

    private void BuildBodies()
    {
        if (_hasBodies || solarObject.ObjectModelType == SolarObject.ModelType.None)
            return;
        _hasBodies = true;
        (surfaceBody, pointBody) = (LoadSurface(), LoadPoint());
        InitSurfaceState();
    }
}
