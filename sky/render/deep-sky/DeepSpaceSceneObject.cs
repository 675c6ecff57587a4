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
    protected readonly AnimatedFloat OpacityAnimation = new();

    public DeepSpaceObject Dso { get; set; } = null!;
    public ITimeData TimeData { get; set; } = null!;
    public IViewer Viewer { get; set; } = null!;
    public string MainTag { get; set; } = "";
    public IInfoState? InfoState { get; set; }

    /// <summary>Keeps its size on the screen; set by the template.</summary>
    public SceneObject? Point { get; set; }
    public MeshRenderer? PointRenderer { get; protected set; }
    public MeshRenderer? MeshRenderer { get; protected set; }
    public float BodyOpacity { get; protected set; }
    public override SkyObject SkyObject => Dso;

    /// <summary>The latest frame in which it was in view.</summary>
    internal int ShownFrame { get; set; }

    protected Color Color { get; private set; } = new(1, 1, 1);
    protected QuaternionD RealRot { get; set; } = QuaternionD.Identity;
    protected bool IsFixed => SceneObject.Layer == SkyLayers.Solar;
    protected double Jd => TimeData.Jd;

    public virtual void SetTransform()
    {
        var direction = (Vector3D)((Vector3)Dso.GetPosition(Jd, SkyCoreBase.Navigator)).Unit();
        var isFixed = IsFixed;
        SceneObject.LocalPosition = Viewer.AstroToScene(direction, isFixed, ignoreViewerPosition: true);
        SceneObject.LocalRotation = Viewer.AstroToScene(RealRot, isFixed);
        if (Point != null)
            Point.Rotation = Viewer.AstroToScene(QuaternionD.LookRotation(direction, Vector3D.Up), isFixed);
        SetSize(Dso.AngularDiameter);
    }

    public virtual void UpdateColor(Color color, float pointAlpha, float bodyAlpha)
    {
        if (!SkyCoreBase.IsBusy(Dso, InfoState))
        {
            var fade = InfoState?.Fade ?? 1;
            (pointAlpha, bodyAlpha) = (pointAlpha * fade, bodyAlpha * fade);
        }
        if (Point is { Active: true })
            PointRenderer?.Material?.Set(ColorId, color with { A = pointAlpha });
        MeshRenderer?.Material?.Set(ColorId, color with { A = bodyAlpha });
        if (Point != null && Point.Active != (pointAlpha != 0))
            Point.Active = pointAlpha != 0;
    }

    public virtual void LoadResources()
    {
    }

    public virtual void ResourcesLoaded() => OpacityAnimation.StartAnimation(1, BodyOpacity, Curve.Linear, FadeTime);

    /// <summary>Asks for the body or for its end, and answers whether that is done.</summary>
    public virtual bool ShowVisible(bool show)
    {
        if (OpacityAnimation.Processing)
        {
            OpacityAnimation.Target = show ? 1 : 0;
            return false;
        }
        if (show || BodyOpacity == 0)
            return true;
        OpacityAnimation.StartAnimation(0, BodyOpacity, Curve.Linear, FadeTime);
        return false;
    }

    public virtual void Rotate(QuaternionD rotation) => RealRot = rotation;

    protected override void OnStart()
    {
        if (ServiceInitializer.Instance<IDSOInfoProvider>()?.TransformInfo(Dso.Id) is { } turn)
            RealRot = QuaternionD.AngleAxis(double.DegreesToRadians(turn.Angle), turn.Axis).Inverse();
        SetTransform();
        BodyOpacity = 0;
        OpacityAnimation.StartAnimation(0, 0, Curve.Linear, 0);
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
        if (Point is not { Active: true })
            return;
        var radius = SkyUtils.RadiusByPixelSize(Viewer.Height, Viewer.Tan, 1, Dso.MinPixelSize);
        Point.LocalScale = new Vector3(radius / SceneObject.LocalScale.X);
        if (MeshRenderer == null)
            UpdateColor(Color, 1, 0);
    }

    protected void UpdateOpacity()
    {
        if (OpacityAnimation.Processing)
            BodyOpacity = OpacityAnimation.Update(InfoState?.AnimationSpeed(Clock.Delta) ?? Clock.Delta);
    }

    /// <summary>Without a prefix it leads to the user's folder.</summary>
    protected static string BundlePath(string name) => Path.Combine(PathManager.DSOPathPrefix?.Invoke() ?? "", name);

    protected void TakeRenderers() =>
        (MeshRenderer, PointRenderer) = (MeshRenderer ?? SceneObject.Get<MeshRenderer>(), PointRenderer ?? Point?.Get<MeshRenderer>());

    /// <param name="diameter">Degrees.</param>
    protected void SetSize(double diameter) => SceneObject.LocalScale = new Vector3((float)Math.Tan(double.DegreesToRadians(diameter)));

    private void ApplyStyle() => Color = VisualState.GetColorByKey?.Invoke("object", null) ?? Styles.Instance.ColorByKey("object");
}
