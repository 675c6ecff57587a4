namespace Ostrel.Sky;

/// <summary>Some thousand stars in one mesh: four corners for each, all at its direction, with half size and magnitude in the normals.</summary>
public class StarMesh : Component
{
    private static readonly PropertyId _alphaId = "_Alpha", _scaleId = "_Scale",
    _minRadiusId = "_MinRadius", _maxRadiusId = "_MaxRadius", _limitId = "_Limit", _colorId = "_Color",
        _intTimeId = "_IntTime", _fracTimeId = "_FracTime";

    private float _alpha = 1;
    private Mesh? _all;
    private StarsInView? _inView;

    /// <summary>What it is drawn with; the renderer takes a copy of its own.</summary>
    public Material? Material { get; set; }

    /// <summary>Pixels for each unit of half size.</summary>
    public float Scale { get; set; } = 1;
    public float Limit { get; set; } = 20;

    /// <summary>At 0 nothing of it is drawn.</summary>
    public float Alpha
    {
        get => _alpha;
        set
        {
            _alpha = value;
            if (SceneObject.Active != value > 0)
                SceneObject.Active = value > 0;
        }
    }

    /// <summary>One factor for all star meshes, while something else is featured.</summary>
    public static float InfoFade
    {
        get => Sky.InfoState.StarFade;
        set => Sky.InfoState.StarFade = value;
    }

    /// <summary>Bright stars twinkle, and show their colours in any field. Set in the scene.</summary>
    public bool IsBright { get; set; }

    /// <summary>None of its stars is in the index of the star field: they are invented, or the mesh itself knows them. Set in the scene.</summary>
    public bool IsNameless { get; set; }

    /// <summary>The brightest stars come first, so that those too faint for the view are its end.</summary>
    public virtual bool IsSorted => true;

    public IInfoState? InfoState { get; set; }

    /// <summary>Called at the end of the mesh's step.</summary>
    public Action<StarMesh>? SetAdditionalParams { get; set; }

    /// <summary>There from the first use on: the star field is created before its meshes.</summary>
    public MeshRenderer Renderer => field ??= SceneObject.Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>();

    /// <summary>All its stars; the renderer may have fewer of them.</summary>
    public virtual Mesh? SharedMesh => _all ??= Renderer.Mesh;

    protected override void OnCreate()
    {
        if (Material != null)
            Renderer.SharedMaterial = Material;
    }

    protected override void OnUpdate()
    {
        if (Renderer.Material is not { } drawn)
            return;
        drawn.Set(_alphaId, _alpha * InfoFade);
        drawn.Set(_scaleId, Scale);
        drawn.Set(_minRadiusId, StarSize.MinRadius);
        drawn.Set(_maxRadiusId, StarSize.MaxRadius);
        drawn.Set(_limitId, Limit);

        // From 1 to 11 and back, in 10 seconds.
        var clock = Math.Abs((2 * Clock.Real % 20) - 10) + 1;
        drawn.Set(_intTimeId, (float)Math.Floor(clock));
        drawn.Set(_fracTimeId, (float)(clock - Math.Floor(clock)));
        SetAdditionalParams?.Invoke(this);
    }

    // After the interface, whose switch to night colours holds for the same frame.
    protected override void OnLateUpdate()
    {
        if (VisualState.GetColorByKey is { } color)
            Renderer.Material?.Set(_colorId, color("object", null));
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        if (Renderer.Quads > 0 && SharedMesh is { } all)
            Renderer.Mesh = (_inView ??= new()).Choose(all, Renderer.Quads, camera, SceneObject.LocalToWorld);
    }

    protected override void OnDestroy() => _inView?.Dispose();
}
