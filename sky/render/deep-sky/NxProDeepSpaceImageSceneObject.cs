using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>A deep-sky object as its picture, as an outline of its size, or as the sign of its kind, whatever the user has chosen.</summary>
public sealed partial class NxProDeepSpaceImageSceneObject : DeepSpaceImageSceneObject
{
    /// <summary>Points.</summary>
    private const float ellipseLineWidth = 2;
    private const float DefaultFov = 60;

    // The eye sees the Magellanic Clouds as bright as the Milky Way, and no nebula brighter.
    private const float AsMilkyWay = 0.5f;

    /// <summary>A picture so many times as large as a sign speaks for itself.</summary>
    private const float ClearPicture = 3;

    private static readonly PropertyId MainTexId = "_MainTex", AlphaTexId = "_AlphaTex",
        AlphaId = "_Alpha", ScaleId = "_Scale", AxisId = "_Axis", WidthId = "_Width";

    private EnumState<DSOModeType>? dsoMode;
    private ISkySettings? _settings;
    private IObjects? _objects;
    private DSOImageParams? imageParams;
    private QuaternionD _spotTurn;
    private bool _hasSpot;
    private Color iconColor = new(1, 1, 1);
    private bool imageLoaded;

    /// <summary>Set by the template.</summary>
    public MeshRenderer? ellipseMeshRenderer { get; set; }
    public MeshRenderer? iconMeshRenderer { get; set; }
    public DSOIconProvider? IconProvider { get; set; }

    public DSOModeType DSOMode => dsoMode?.Value ?? DSOModeType.ImageOnly;
    public bool IsIcon => DSOMode == DSOModeType.Icon;

    /// <summary>Where pictures and signs are shown, a sign covers no picture that can be told without it.</summary>
    private bool HasSign => IsIcon || (DSOMode == DSOModeType.All && !(HasTexture && Viewer.PixelSize(dso, Jd) > ClearPicture * dso.MinPixelSize));

    private SceneObject? Ellipse => ellipseMeshRenderer?.SceneObject;
    private bool IsAtOnce => _settings?.TemporarilyDisableEffects.Value == true;
    private bool IsSelected => dso.IsEqualTo(SkyCoreBase.SelectedObject);

    public void InitIcon()
    {
        if (IconProvider == null)
            return;
        iconMeshRenderer?.Material?.Set(MainTexId, IconProvider.Texture(dso));
        UpdateIconColor();
    }

    public void UpdateIconColor()
    {
        if (IconProvider != null)
            iconColor = Styles.Instance.ColorByKey(IconProvider.ColorTag(dso));
    }

    public override void SetTransform()
    {
        if (imageParams is not { } place)
        {
            base.SetTransform();
            return;
        }
        var direction = dso.GetPosition(Jd, SkyCoreBase.Navigator).normalized;
        if (place.localPos != Vector2.Zero)
        {
            MathEx.DecartToLonLatDeg(direction, out var longitude, out var latitude);
            direction = MathEx.LonLatDegToDecart(longitude + place.localPos.X, latitude + place.localPos.Y);
        }
        SceneObject.LocalPosition = Viewer.AstroToScene(direction, fixedCameraMode: true, ignoreViewerPosition: true);
        SceneObject.LocalRotation = Viewer.AstroToScene(QuaternionD.AngleAxis(double.DegreesToRadians(place.angle), direction) * realRot,
            fixedCameraMode: true);
        SetSize(place.scale * dso.AngularDiameter);
    }

    public override void UpdateColor(Color color, float pointAlpha, float bodyAlpha)
    {
        var (spot, picture) = (DeepSkySpots.IsStars(dso) ? PaintedStars : 1, imageParams is { isStars: true } ? PaintedStars : 1);
        base.UpdateColor(color, pointAlpha * spot, IsIcon ? 0 : bodyAlpha * picture);
        ellipseMeshRenderer?.Material?.Set(ColorId, color with { A = bodyAlpha });
        if (iconMeshRenderer is { SceneObject.Active: true })
            iconMeshRenderer.Material?.Set(ColorId, iconColor);
    }

    // The picture is loaded when it is first seen.
    public override void LoadResources()
    {
    }

    public override void ResourcesLoaded()
    {
    }

    public override bool ShowVisible(bool show)
    {
        if (show && !imageLoaded)
        {
            imageLoaded = true;
            LoadImage();
        }
        if (DSOMode == DSOModeType.ImageOnly && Ellipse is { Active: true })
            show &= IsSelected;
        if (opacityAnimation.Processing)
            opacityAnimation.target = show ? 1 : 0;
        else if (show != opacityAnimation.target > 0.5f)
            opacityAnimation.StartAnimation(show ? 1 : 0, bodyOpacity, Curve.Linear, FadeTime);
        return true;
    }

    public void UpdateEllipseVisibility()
    {
        if (!this.IsAlive() || Ellipse is not { } ellipse)
            return;
        ellipse.Active = (!HasTexture && !IsLoading) || DSOMode != DSOModeType.ImageOnly;
        ellipseMeshRenderer!.Material?.Set(AlphaId, 0);
    }

    protected override void OnCreate()
    {
        (_settings, _objects) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<IObjects>());
        dsoMode = _settings?.DSOMode;
        if (dsoMode != null)
            dsoMode.ValueChanged += UpdateEllipseVisibility;
    }

    protected override void OnStart()
    {
        base.OnStart();
        realRot = QuaternionD.LookRotation(dso.GetPosition(Jd, SkyCoreBase.Navigator).normalized, Vector3D.up);
        SetTransform();
        InitIcon();
        _spotTurn = DeepSkySpots.Turn(dso);
        if (DeepSkySpots.Of(dso) is not { } spot)
            return;
        pointRenderer?.Material?.Set(MainTexId, spot);
        _hasSpot = true;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (dsoMode != null)
            dsoMode.ValueChanged -= UpdateEllipseVisibility;
        LetGo();
    }

    protected override void Refresh()
    {
        if (IsLoading && IsAtOnce)
            Take(SharedPictures.Take(PicturePath));
        SetTransform();
        if (IsAtOnce && opacityAnimation.Processing)
            bodyOpacity = opacityAnimation.Update(FadeTime);
        else
            UpdateOpacity();
        var visibility = Visibility();
        UpdateColor(color, !_hasSpot ? 0 : HasTexture ? visibility * (1 - bodyOpacity) : visibility * SpotLight, visibility * bodyOpacity);

        if (iconMeshRenderer?.SceneObject is { } icon)
            icon.Active = HasSign;
        if (IsIcon && point is { Active: true })
            point.Active = false;
        LaySpot();
        Face(iconMeshRenderer?.SceneObject);
        if (Ellipse is { Active: true } && ellipseMeshRenderer?.Material is { } outline)
            UpdateOutline(outline, visibility * bodyOpacity);
    }

    /// <summary>Far out it is as faint as it is to the eye, zoomed in as bright as its picture.</summary>
    private float Visibility()
    {
        if (IsSelected)
            return 1;
        var faint = Math.Min((float)Math.Pow(10, dso.ShownMagnitude / -5.0), AsMilkyWay);
        var closest = Math.Min(DefaultFov / 2, Viewer is ISkyCamera camera ? camera.SkyObjectTargetFov(dso, Jd) : dso.targetFov);
        var zoom = Math.Clamp((DefaultFov - Viewer.UniversalFieldOfView) / (DefaultFov - closest), 0, 1);
        return (float)(((1 - faint) * zoom) + faint) * Inside;
    }

    /// <summary>Whoever looks at a hundredth of a galaxy sees what is there, and none of the fog that its picture would be.</summary>
    private float Inside => dso.GlobalObjectType == DeepSpaceObject.GlobalType.Galaxy
        ? Math.Clamp(1.5f - (Viewer.PixelSize(dso, Jd) / SkyScreen.Height / 10), 0, 1) : 1;

    /// <summary>What is left of painted stars: they go as those of a telescope come, among which they would grow to balls.</summary>
    private float PaintedStars
    {
        get
        {
            // Degrees.
            const float Telescope = 2.5f, Binoculars = 6;
            return Math.Clamp(MathF.Log((float)Viewer.UniversalFieldOfView / Telescope) / MathF.Log(Binoculars / Telescope), 0, 1);
        }
    }

    /// <summary>By the magnitude of a square arc minute: a small galaxy outshines a wide one of the same light.</summary>
    private float SpotLight
    {
        get
        {
            const double Bright = 12.5, Unknown = 30;
            var area = Math.Max((dso.MajorSize ?? 1) * (dso.MinorSize ?? dso.MajorSize ?? 1), 0.1);
            var surface = dso.magnitude < Unknown ? dso.magnitude + (2.5 * Math.Log10(area)) : Bright + 1;
            return (float)Math.Clamp(Math.Pow(10, (Bright - surface) / 5), 0.5, 1);
        }
    }

    /// <summary>In angular diameters, which are the mean of both.</summary>
    private (float Major, float Minor) Axes => dso is { MajorSize: > 0 and { } major, MinorSize: > 0 and { } minor }
        ? ((float)(2 * major / (major + minor)), (float)(2 * minor / (major + minor)))
        : (1, 1);

    /// <summary>As large as the object and as slim, with its longer axis where it lies in the sky.</summary>
    private void LaySpot()
    {
        if (point is not { Active: true })
            return;
        point.Rotation = Viewer.AstroToScene(_spotTurn, fixedCameraMode: true);
        var (major, minor) = Axes;
        point.LocalScale = new Vector3(minor, major, 1) / (imageParams?.scale ?? 1);
    }

    /// <summary>Turns a child towards the camera and keeps its size on the screen.</summary>
    private void Face(SceneObject? child)
    {
        if (child is not { Active: true })
            return;
        var position = (Vector3D)SceneObject.Position;
        child.Rotation = (Quaternion)QuaternionD.LookRotation(position, Vector3D.up);
        child.LocalScale =
            new Vector3(dso.MinPixelSize / SkyUtils.PixelSizeByRadius(Viewer.Height, Viewer.Tan, SceneObject.LocalScale.X / 2, position.magnitude));
    }

    private void UpdateOutline(Material outline, float alpha)
    {
        var size = Viewer.PixelSize(dso, Jd);
        var (a, b) = Axes;
        outline.Set(AlphaId, alpha);
        outline.Set(WidthId, ellipseLineWidth * Utils.PixelScale(0));
        outline.Set(ScaleId, new Vector4(size * a, size * b, 0, 0));
        if (_objects?.Earth is not { } earth)
            return;
        var equator = earth.EquatorialRotation(Jd);
        var local = equator.Inverse() * dso.GetPosition(Jd, SkyCoreBase.Navigator).normalized;
        var turn = QuaternionD.LookRotation(local, Vector3D.up);
        if (dso.OrientationAngle is { } angle)
            turn = QuaternionD.AngleAxis(double.DegreesToRadians(angle), local) * turn;
        var axis = Viewer.Rotation.Inverse() * (equator * (turn * new Vector3D(1, 0, 0)));
        outline.Set(AxisId, new Vector4((float)axis.x, (float)axis.y, 0, 0));
    }
}
