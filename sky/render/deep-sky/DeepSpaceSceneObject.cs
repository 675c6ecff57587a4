using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// A deep-sky object at distance 1 from the camera, as large as in the sky: a body that fades in, and a point while there is nothing to see of it.
/// </summary>
[Order(-200)]
public class DeepSpaceSceneObject : SkySceneObject
{
    /// <summary>Seconds.</summary>
    protected const float FadeTime = 0.5f;

    protected static readonly PropertyId ColorId = "_Color";
    protected readonly AnimatedFloat opacityAnimation = new();

    public DeepSpaceObject dso { get; set; } = null!;
    public ITimeData TimeData { get; set; } = null!;
    public IViewer Viewer { get; set; } = null!;
    public string MainTag { get; set; } = "";
    public IInfoState? InfoState { get; set; }

    /// <summary>Keeps its size on the screen; set by the template.</summary>
    public SceneObject? point { get; set; }
    public MeshRenderer? pointRenderer { get; protected set; }
    public MeshRenderer? meshRenderer { get; protected set; }
    public float bodyOpacity { get; protected set; }
    public override SkyObject SkyObject => dso;

    /// <summary>The latest frame in which it was in view.</summary>
    internal int ShownFrame { get; set; }

    protected Color color { get; private set; } = new(1, 1, 1);
    protected QuaternionD realRot { get; set; } = QuaternionD.identity;
    protected bool IsFixed => SceneObject.Layer == SkyLayers.Solar;
    protected double Jd => TimeData.Jd;

    public virtual void SetTransform()
    {
        var direction = (Vector3D)((Vector3)dso.GetPosition(Jd, SkyCoreBase.Navigator)).Unit();
        var isFixed = IsFixed;
        SceneObject.LocalPosition = Viewer.AstroToScene(direction, isFixed, ignoreViewerPosition: true);
        SceneObject.LocalRotation = Viewer.AstroToScene(realRot, isFixed);
        if (point != null)
            point.Rotation = Viewer.AstroToScene(QuaternionD.LookRotation(direction, Vector3D.up), isFixed);
        SetSize(dso.AngularDiameter);
    }

    public virtual void UpdateColor(Color color, float pointAlpha, float bodyAlpha)
    {
        if (!SkyCoreBase.IsBusy(dso, InfoState))
        {
            var fade = InfoState?.Fade ?? 1;
            (pointAlpha, bodyAlpha) = (pointAlpha * fade, bodyAlpha * fade);
        }
        if (point is { Active: true })
            pointRenderer?.Material?.Set(ColorId, color with { A = pointAlpha });
        meshRenderer?.Material?.Set(ColorId, color with { A = bodyAlpha });
        if (point != null && point.Active != (pointAlpha != 0))
            point.Active = pointAlpha != 0;
    }

    public virtual void LoadResources()
    {
    }

    public virtual void ResourcesLoaded() => opacityAnimation.StartAnimation(1, bodyOpacity, Curve.Linear, FadeTime);

    /// <summary>Asks for the body or for its end, and answers whether that is done.</summary>
    public virtual bool ShowVisible(bool show)
    {
        if (opacityAnimation.Processing)
        {
            opacityAnimation.target = show ? 1 : 0;
            return false;
        }
        if (show || bodyOpacity == 0)
            return true;
        opacityAnimation.StartAnimation(0, bodyOpacity, Curve.Linear, FadeTime);
        return false;
    }

    public virtual void Rotate(QuaternionD rotation) => realRot = rotation;

    protected override void OnStart()
    {
        if (ServiceInitializer.Instance<IDSOInfoProvider>()?.TransformInfo(dso.id) is { } turn)
            realRot = QuaternionD.AngleAxis(double.DegreesToRadians(turn.Angle), turn.Axis).Inverse();
        SetTransform();
        bodyOpacity = 0;
        opacityAnimation.StartAnimation(0, 0, Curve.Linear, 0);
        TakeRenderers();
        VisualState.OnStyleChanged += ApplyStyle;
        ApplyStyle();
        LoadResources();
    }

    protected override void OnDestroy() => VisualState.OnStyleChanged -= ApplyStyle;

    // After the camera, and in the frame in which it was made.
    protected override void OnLateUpdate() => Refresh();

    protected virtual void Refresh()
    {
        SetTransform();
        UpdateOpacity();
        if (point is not { Active: true })
            return;
        var radius = SkyUtils.RadiusByPixelSize(Viewer.Height, Viewer.Tan, 1, dso.MinPixelSize);
        point.LocalScale = new Vector3(radius / SceneObject.LocalScale.X);
        if (meshRenderer == null)
            UpdateColor(color, 1, 0);
    }

    protected void UpdateOpacity()
    {
        if (opacityAnimation.Processing)
            bodyOpacity = opacityAnimation.Update(InfoState?.AnimationSpeed(Clock.Delta) ?? Clock.Delta);
    }

    /// <summary>Without a prefix it leads to the user's folder.</summary>
    protected static string BundlePath(string name) => Path.Combine(PathManager.DSOPathPrefix?.Invoke() ?? "", name);

    protected void TakeRenderers() =>
        (meshRenderer, pointRenderer) = (meshRenderer ?? SceneObject.Get<MeshRenderer>(), pointRenderer ?? point?.Get<MeshRenderer>());

    /// <param name="diameter">Degrees.</param>
    protected void SetSize(double diameter) => SceneObject.LocalScale = new Vector3((float)Math.Tan(double.DegreesToRadians(diameter)));

    private void ApplyStyle() => color = VisualState.GetColorByKey?.Invoke("object", null) ?? Styles.Instance.ColorByKey("object");
}
