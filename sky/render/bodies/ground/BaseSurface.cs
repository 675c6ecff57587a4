namespace Ostrel.Sky;

/// <summary>One visual layer of a body, on a scene object of its own: the ground, clouds, rings, a halo, a sprite.</summary>
/// <remarks>Its body binds it with <see cref="Init"/> before it comes alive, and hands colour and opacity over.</remarks>
public abstract class BaseSurface : Component
{
    private static readonly PropertyId _fadeColorId = "_FadeColor";
    private const string FadeKeyword = "COLOR_POST_EFFECT_ON";

    /// <summary>How much of all bodies is shown while the view flies to one.</summary>
    public static float InfoFade
    {
        get => Sky.InfoState.SurfaceFade;
        set => Sky.InfoState.SurfaceFade = value;
    }

    public MeshRenderer? MeshRenderer { get; set; }
    public SolarObject SolarObject { get; set; } = null!;
    public BaseBody BaseBody { get; private set; } = null!;
    public ITimeData TimeData { get; private set; } = null!;
    public IViewer Viewer { get; private set; } = null!;
    public IInfoState InfoState { get; private set; } = null!;

    /// <summary>Names the pictures that belong to this object alone.</summary>
    public string MainTag { get; private set; } = "";
    public Color MainColor { get; set; }
    public float Opacity { get; set; } = 1;
    public List<string> KeywordsOn { get; } = [];
    public List<string> KeywordsOff { get; } = [];

    /// <summary>After the layer has been shown or hidden.</summary>
    public Action? VisibilityChangeFinished { get; set; }

    public virtual void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        BaseBody = baseBody;
        TimeData = timeData;
        Viewer = viewer;
        InfoState = infoState;
        MainTag = mainTag;
        (SolarObject, MeshRenderer) = (baseBody.SolarObject, MeshRenderer ?? SceneObject.Get<MeshRenderer>());
        ConfigureLoader();
    }

    public virtual void Show()
    {
        SceneObject.Active = true;
        VisibilityChangeFinished?.Invoke();
    }

    public virtual void Hide() => OnHideDone();
    public virtual void UpdateMaterial() { }
    public virtual void ConfigureLoader() { }

    /// <summary>A camera is about to draw the layer, or what stands in its place.</summary>
    public virtual void WillRender(Camera camera) { }
    public virtual void LoadResources() { }
    public virtual void UnloadResources() { }
    protected override void OnUpdate() => UpdateTransformation();

    /// <summary>Places the layer within its body. The body asks all its layers in each frame, inactive ones too.</summary>
    public virtual void UpdateTransformation() { }
    public virtual void OnEnableSurface() { }
    public virtual void OnDisableSurface() { }
    public virtual bool IsReady { get; set; }

    /// <summary>A light that stays round the globe until that has grown out of it.</summary>
    public virtual bool ReachesBeyondGlobe => false;

    /// <summary>It doesn't get any sharper in this view.</summary>
    public virtual bool IsFine => true;

    public virtual bool EnabledFadeColor
    {
        get => KeywordsOn.Contains(FadeKeyword);
        set
        {
            if (value)
                EnableKeyword(FadeKeyword);
            else
                DisableKeyword(FadeKeyword);
        }
    }

    public virtual void UpdateFadeColor(Color color) => MeshRenderer?.Material?.Set(_fadeColorId, color);

    /// <summary>Shows or hides the layer, with the animation of its kind.</summary>
    public void Launch(bool open)
    {
        if (open)
        {
            OnEnableSurface();
            Show();
        }
        else
        {
            OnDisableSurface();
            Hide();
        }
    }

    public void OnShowDone() => VisibilityChangeFinished?.Invoke();

    public void OnHideDone()
    {
        SceneObject.Active = false;
        VisibilityChangeFinished?.Invoke();
    }

    public int LODNumber() => Viewer.LODNumber(SolarObject, TimeData.Jd);

    public void EnableKeyword(string keyword)
    {
        if (KeywordsOn.Contains(keyword))
            return;
        KeywordsOn.Add(keyword);
        KeywordsOff.Remove(keyword);
    }

    public void DisableKeyword(string keyword)
    {
        if (!KeywordsOn.Remove(keyword))
            return;
        KeywordsOff.Add(keyword);
    }

    /// <summary>Hands the switched keywords to a material.</summary>
    protected void ApplyKeywords(Material material)
    {
        foreach (var keyword in KeywordsOn)
            material.Keyword(keyword, true);
        foreach (var keyword in KeywordsOff)
            material.Keyword(keyword, false);
    }
}
