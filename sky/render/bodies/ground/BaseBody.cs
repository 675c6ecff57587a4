using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The drawn form of one object of the solar system: a set of named layers that are placed, coloured and faded together.</summary>
/// <remarks>Created inactive; <see cref="Init"/> makes its main layers.</remarks>
public abstract partial class BaseBody : Component
{
    private const float FadeSeconds = 0.5f;
    private const float FadeSecondsInFlight = 0.05f;

    // A landed craft stands on the ground instead of in it: a quarter of its size up.
    private static readonly Vector3 _landedShift = new(0, 0.25f, 0);

    private readonly Dictionary<string, BaseSurface> _surfaces = [];
    private readonly AnimatedFloat _animatedOpacity = new();
    private Vector3 _shift;
    private bool _isVisible;
    private float _opacity;
    private Color _mainColor;

    public SolarObject SolarObject { get; private set; } = null!;
    public IBodyProvider BodyObject { get; private set; } = null!;
    public ITimeData TimeData { get; private set; } = null!;
    public IViewer Viewer { get; private set; } = null!;
    public IInfoState InfoState { get; private set; } = null!;
    public string MainTag { get; private set; } = "";

    /// <summary>Set in the template: all layers of the body, and those that it begins with; all of them when empty.</summary>
    public string[] SurfaceNames { get; set; } = [];
    public string[] MainSurfaceNames { get; set; } = [];

    /// <summary>Set in the template: how far its layers reach, in radii.</summary>
    public float Reach { get; set; } = 1.1f;

    /// <summary>Asked in each frame: a walk over an interface would cost memory.</summary>
    public Dictionary<string, BaseSurface> Surfaces => _surfaces;

    /// <summary>A main layer is about to be drawn by a camera.</summary>
    public event Action<WillRenderInfo>? EventMainSurfaceWillRender;

    /// <summary>A main layer has its pictures for a level of detail.</summary>
    public event Action<int, BaseSurface>? EventMainSurfaceLoadingComplete;
    public event Action<TransparentOrderInfo>? EventTransparentSort;

    /// <summary>After each layer that the queue has shown or hidden.</summary>
    public static Action<BaseBody, string>? OnSurfaceChanged { get; set; }

    static BaseBody() => Engine.OnReset(() => OnSurfaceChanged = null);

    public virtual void Init(SolarObject solarObject, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        _actionQueue = new SurfaceActionQueue(this);
        BodyObject = new SolarBodyProvider(solarObject, timeData, viewer);
        SolarObject = solarObject;
        TimeData = timeData;
        Viewer = viewer;
        InfoState = infoState;
        MainTag = mainTag;
        ColorModeChanged();
        if (MainSurfaceNames.Length == 0)
            MainSurfaceNames = SurfaceNames;
        foreach (var name in MainSurfaceNames)
            AddSurface(name, true);
        VisualState.OnStyleChanged += ColorModeChanged;
        if (solarObject.OrbitByJd(timeData.Jd)?.Kind == SolarOrbit.OrbitType.Stationary)
            _shift = _landedShift;
    }

    /// <summary>Places the body and its layers.</summary>
    public virtual void UpdateTransformation()
    {
        UpdateScale();
        if (SceneObject.Parent != null && _shift != Vector3.Zero)
            SceneObject.Position = SceneObject.Parent.Position - (SceneObject.DirectionToWorld(_shift) * SceneObject.LocalScale.Length());
        foreach (var surface in _surfaces.Values)
            surface.UpdateTransformation();
    }

    public virtual void UpdateScale() { }

    public virtual void UnloadResources()
    {
        foreach (var surface in _surfaces.Values)
            surface.UnloadResources();
    }

    public virtual void LoadResources()
    {
        foreach (var surface in _surfaces.Values)
            surface.LoadResources();
    }

    public virtual bool IsReady
    {
        get
        {
            foreach (var surface in _surfaces.Values)
                if (!surface.IsReady)
                    return false;
            return true;
        }
    }

    public bool IsFine
    {
        get
        {
            foreach (var surface in _surfaces.Values)
                if (!surface.IsFine)
                    return false;
            return true;
        }
    }

    /// <summary>Written by the renderer in each frame.</summary>
    public virtual bool IsVisible
    {
        get => _isVisible;
        set => _isVisible = value;
    }

    /// <summary>Written, it starts a fade; a new target during a fade keeps that fade's time.</summary>
    public virtual bool OpacityState
    {
        get => _animatedOpacity.Current != 0;
        set
        {
            var target = value ? 1 : 0;
            if (_animatedOpacity is { Processing: true, PartLeft: > 0 })
                _animatedOpacity.Target = target;
            else
                _animatedOpacity.StartAnimation(target, _opacity, Curve.NonLinear, InfoState.IsAnimating ? FadeSecondsInFlight : FadeSeconds);
        }
    }

    /// <summary>Ends all fades: the next one begins from nothing.</summary>
    public void Vanish()
    {
        _animatedOpacity.StartAnimation(0, 0, Curve.NonLinear, 0);
        Opacity = 0;
    }

    public float Opacity
    {
        get => _opacity;
        set
        {
            if (value == _opacity)
                return;
            _opacity = value;
            foreach (var surface in _surfaces.Values)
                surface.Opacity = value;
        }
    }

    public virtual void ColorModeChanged()
    {
        _mainColor = SolarColors.Of(SolarObject.Name, DefaultMainColorTag);
        foreach (var surface in _surfaces.Values)
            surface.MainColor = _mainColor;
    }

    /// <summary>The style key for objects without a colour of their own.</summary>
    public virtual string DefaultMainColorTag => SolarColors.DefaultKey;

    public virtual void UpdateFadeColor(Color color)
    {
        foreach (var surface in _surfaces.Values)
            surface.UpdateFadeColor(color);
    }

    public virtual bool EnabledFadeColor
    {
        get
        {
            foreach (var surface in _surfaces.Values)
                if (!surface.EnabledFadeColor)
                    return false;
            return true;
        }
        set
        {
            foreach (var surface in _surfaces.Values)
                surface.EnabledFadeColor = value;
        }
    }

    public virtual int LODNumber => BodyObject.LODNumber;

    /// <summary>Goes on with another record of the same object.</summary>
    public void UpdateSolarObject(SolarObject solarObj)
    {
        (SolarObject, BodyObject) = (solarObj, new SolarBodyProvider(solarObj, TimeData, Viewer));
        foreach (var surface in _surfaces.Values)
            surface.SolarObject = solarObj;
    }

    public void RaiseMainSurfaceWillRender(WillRenderInfo info) => EventMainSurfaceWillRender?.Invoke(info);
    public void RaiseMainSurfaceLoadingComplete(int lod, BaseSurface s) => EventMainSurfaceLoadingComplete?.Invoke(lod, s);
    public void OnTransparentSort(TransparentOrderInfo info) => EventTransparentSort?.Invoke(info);

    protected override void OnEnable()
    {
        if (SolarObject != null)
            UpdateTransformation();
    }

    protected override void OnUpdate()
    {
        if (_animatedOpacity.Processing)
            Opacity = _animatedOpacity.Update(InfoState.AnimationSpeed(Clock.Delta));
        UpdateTransformation();
        if (_queueWaitsToLaunch && IsReady)
        {
            _queueWaitsToLaunch = false;
            _actionQueue.Launch();
        }
    }

    // One that was never shown has listened too.
    protected override void Ended() => VisualState.OnStyleChanged -= ColorModeChanged;
}
