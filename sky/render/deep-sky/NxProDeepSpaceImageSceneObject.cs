using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>A deep-sky object as its picture, as an outline of its size, or as the sign of its kind, whatever the user has chosen.</summary>
public sealed partial class NxProDeepSpaceImageSceneObject : DeepSpaceImageSceneObject
{
    /// <summary>Points.</summary>
    private const float EllipseLineWidth = 2;
    private const float DefaultFov = 60;

    // The eye sees the Magellanic Clouds as bright as the Milky Way, and no nebula brighter.
    private const float AsMilkyWay = 0.5f;

    /// <summary>A picture so many times as large as a sign speaks for itself.</summary>
    private const float ClearPicture = 3;

    private static readonly PropertyId _mainTexId = "_MainTex", _alphaTexId = "_AlphaTex",
        _alphaId = "_Alpha", _scaleId = "_Scale", _axisId = "_Axis", _widthId = "_Width";

    private EnumState<DSOModeType>? _dsoMode;
    private ISkySettings? _settings;
    private IObjects? _objects;
    private DSOImageParams? _imageParams;
    private QuaternionD _spotTurn;
    private bool _hasSpot;
    private Color _iconColor = new(1, 1, 1);
    private bool _imageLoaded;

    /// <summary>Set by the template.</summary>
    public MeshRenderer? EllipseMeshRenderer { get; set; }
    public MeshRenderer? IconMeshRenderer { get; set; }
    public DSOIconProvider? IconProvider { get; set; }

    public DSOModeType DSOMode => _dsoMode?.Value ?? DSOModeType.ImageOnly;
    public bool IsIcon => DSOMode == DSOModeType.Icon;

    /// <summary>Where pictures and signs are shown, a sign covers no picture that can be told without it.</summary>
    private bool HasSign => IsIcon || (DSOMode == DSOModeType.All && !(HasTexture && Viewer.PixelSize(Dso, Jd) > ClearPicture * Dso.MinPixelSize));

    private SceneObject? Ellipse => EllipseMeshRenderer?.SceneObject;
    private bool IsAtOnce => _settings?.TemporarilyDisableEffects.Value == true;
    private bool IsSelected => Dso.IsEqualTo(SkyCoreBase.SelectedObject);

    public void InitIcon()
    {
        if (IconProvider == null)
            return;
        IconMeshRenderer?.Material?.Set(_mainTexId, IconProvider.Texture(Dso));
        UpdateIconColor();
    }

    public void UpdateIconColor()
    {
        if (IconProvider != null)
            _iconColor = Styles.Instance.ColorByKey(IconProvider.ColorTag(Dso));
    }

    public override void SetTransform()
    {
        if (_imageParams is not { } place)
        {
            base.SetTransform();
            return;
        }
        var direction = Dso.GetPosition(Jd, SkyCoreBase.Navigator).Normalized;
        if (place.LocalPos != Vector2.Zero)
        {
            MathEx.DecartToLonLatDeg(direction, out var longitude, out var latitude);
            direction = MathEx.LonLatDegToDecart(longitude + place.LocalPos.X, latitude + place.LocalPos.Y);
        }
        SceneObject.LocalPosition = Viewer.AstroToScene(direction, fixedCameraMode: true, ignoreViewerPosition: true);
        SceneObject.LocalRotation = Viewer.AstroToScene(QuaternionD.AngleAxis(double.DegreesToRadians(place.Angle), direction) * RealRot,
            fixedCameraMode: true);
        SetSize(place.Scale * Dso.AngularDiameter);
    }

    public override void UpdateColor(Color color, float pointAlpha, float bodyAlpha)
    {
        var (spot, picture) = (DeepSkySpots.IsStars(Dso) ? PaintedStars : 1, _imageParams is { IsStars: true } ? PaintedStars : 1);
        base.UpdateColor(color, pointAlpha * spot, IsIcon ? 0 : bodyAlpha * picture);
        EllipseMeshRenderer?.Material?.Set(ColorId, color with { A = bodyAlpha });
        if (IconMeshRenderer is { SceneObject.Active: true })
            IconMeshRenderer.Material?.Set(ColorId, _iconColor);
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
        if (show && !_imageLoaded)
        {
            _imageLoaded = true;
            LoadImage();
        }
        if (DSOMode == DSOModeType.ImageOnly && Ellipse is { Active: true })
            show &= IsSelected;
        if (OpacityAnimation.Processing)
            OpacityAnimation.Target = show ? 1 : 0;
        else if (show != OpacityAnimation.Target > 0.5f)
            OpacityAnimation.StartAnimation(show ? 1 : 0, BodyOpacity, Curve.Linear, FadeTime);
        return true;
    }

    public void UpdateEllipseVisibility()
    {
        if (!this.IsAlive() || Ellipse is not { } ellipse)
            return;
        ellipse.Active = (!HasTexture && !IsLoading) || DSOMode != DSOModeType.ImageOnly;
        EllipseMeshRenderer!.Material?.Set(_alphaId, 0);
    }

    protected override void OnCreate()
    {
        (_settings, _objects) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<IObjects>());
        _dsoMode = _settings?.DSOMode;
        if (_dsoMode != null)
            _dsoMode.ValueChanged += UpdateEllipseVisibility;
    }

    protected override void OnStart()
    {
        base.OnStart();
        RealRot = QuaternionD.LookRotation(Dso.GetPosition(Jd, SkyCoreBase.Navigator).Normalized, Vector3D.Up);
        SetTransform();
        InitIcon();
        _spotTurn = DeepSkySpots.Turn(Dso);
        if (DeepSkySpots.Of(Dso) is not { } spot)
            return;
        PointRenderer?.Material?.Set(_mainTexId, spot);
        _hasSpot = true;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_dsoMode != null)
            _dsoMode.ValueChanged -= UpdateEllipseVisibility;
        LetGo();
    }

    protected override void Refresh()
    {
        if (IsLoading && IsAtOnce)
            Take(SharedPictures.Take(PicturePath));
        SetTransform();
        if (IsAtOnce && OpacityAnimation.Processing)
            BodyOpacity = OpacityAnimation.Update(FadeTime);
        else
            UpdateOpacity();
        var visibility = Visibility();
        UpdateColor(Color, !_hasSpot ? 0 : HasTexture ? visibility * (1 - BodyOpacity) : visibility * SpotLight, visibility * BodyOpacity);

        if (IconMeshRenderer?.SceneObject is { } icon)
            icon.Active = HasSign;
        if (IsIcon && Point is { Active: true })
            Point.Active = false;
        LaySpot();
        Face(IconMeshRenderer?.SceneObject);
        if (Ellipse is { Active: true } && EllipseMeshRenderer?.Material is { } outline)
            UpdateOutline(outline, visibility * BodyOpacity);
    }

    /// <summary>Far out it is as faint as it is to the eye, zoomed in as bright as its picture.</summary>
    private float Visibility()
    {
        if (IsSelected)
            return Inside;
        var faint = Math.Min((float)Math.Pow(10, Dso.ShownMagnitude / -5.0), AsMilkyWay);
        var closest = Math.Min(DefaultFov / 2, Viewer is ISkyCamera camera ? camera.SkyObjectTargetFov(Dso, Jd) : Dso.FramingFov);
        var zoom = Math.Clamp((DefaultFov - Viewer.UniversalFieldOfView) / (DefaultFov - closest), 0, 1);
        return (float)(((1 - faint) * zoom) + faint) * Inside;
    }

    /// <summary>Whoever looks into a Magellanic Cloud sees what is there through less of the fog that its picture would be, but never black sky.</summary>
    private float Inside
    {
        get
        {
            // Parsecs. No other galaxy is so near that one looks into it.
            const float Near = 70_000;
            return Dso.GlobalObjectType == DeepSpaceObject.GlobalType.Galaxy && Dso.Distance is > 0 and < Near
                ? Math.Clamp(1.5f - (Viewer.PixelSize(Dso, Jd) / SkyScreen.Height / 10), 0.4f, 1) : 1;
        }
    }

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
            var area = Math.Max((Dso.MajorSize ?? 1) * (Dso.MinorSize ?? Dso.MajorSize ?? 1), 0.1);
            var surface = Dso.Magnitude < Unknown ? Dso.Magnitude + (2.5 * Math.Log10(area)) : Bright + 1;
            return (float)Math.Clamp(Math.Pow(10, (Bright - surface) / 5), 0.5, 1);
        }
    }

    /// <summary>In angular diameters, which are the mean of both.</summary>
    private (float Major, float Minor) Axes => Dso is { MajorSize: > 0 and { } major, MinorSize: > 0 and { } minor }
        ? ((float)(2 * major / (major + minor)), (float)(2 * minor / (major + minor)))
        : (1, 1);

    /// <summary>As large as the object and as slim, with its longer axis where it lies in the sky.</summary>
    private void LaySpot()
    {
        if (Point is not { Active: true })
            return;
        Point.Rotation = Viewer.AstroToScene(_spotTurn, fixedCameraMode: true);
        var (major, minor) = Axes;
        Point.LocalScale = new Vector3(minor, major, 1) / (_imageParams?.Scale ?? 1);
    }

    /// <summary>Turns a child towards the camera and keeps its size on the screen.</summary>
    private void Face(SceneObject? child)
    {
        if (child is not { Active: true })
            return;
        var position = (Vector3D)SceneObject.Position;
        child.Rotation = (Quaternion)QuaternionD.LookRotation(position, Vector3D.Up);
        child.LocalScale =
            new Vector3(Dso.MinPixelSize / SkyUtils.PixelSizeByRadius(Viewer.Height, Viewer.Tan, SceneObject.LocalScale.X / 2, position.Length));
    }

    private void UpdateOutline(Material outline, float alpha)
    {
        var size = Viewer.PixelSize(Dso, Jd);
        var (a, b) = Axes;
        outline.Set(_alphaId, alpha);
        outline.Set(_widthId, EllipseLineWidth * Utils.PixelScale(0));
        outline.Set(_scaleId, new Vector4(size * a, size * b, 0, 0));
        if (_objects?.Earth is not { } earth)
            return;
        var equator = earth.EquatorialRotation(Jd);
        var local = equator.Inverse() * Dso.GetPosition(Jd, SkyCoreBase.Navigator).Normalized;
        var turn = QuaternionD.LookRotation(local, Vector3D.Up);
        if (Dso.OrientationAngle is { } angle)
            turn = QuaternionD.AngleAxis(double.DegreesToRadians(angle), local) * turn;
        var axis = Viewer.Rotation.Inverse() * (equator * (turn * new Vector3D(1, 0, 0)));
        outline.Set(_axisId, new Vector4((float)axis.X, (float)axis.Y, 0, 0));
    }
}
