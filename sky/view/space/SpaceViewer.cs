using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The camera of the small solar system: it looks at the Sun from a fixed distance, and the user turns it round and zooms.</summary>
/// <remarks>It stands at the scene's origin and never turns: the world is turned instead. Positions are those of the sky, in Earth radii.</remarks>
[Order(-400)]
public sealed partial class SpaceViewer : Component
{
    private const float NearPlane = 0.03f;
    private const float FarPlane = 33554432;
    private const double FirstDistance = 2_000_000;
    private const double LargestOrbit = 1_000_000;

    /// <summary>The view is from so many degrees above the line from the observer to the Sun.</summary>
    private const double Tilt = Math.PI / 18;

    /// <summary>From the sphere that a finger turns, in its radii.</summary>
    private const double MissionDistance = 7;

    // So long it is drawn after a change: names and orbits fade in. Meanwhile no planet moves by a pixel in so many days.
    private const double SecondsOfChange = 2.5;
    internal const double LeastDays = 0.007;

    private readonly ObjectViewer _objectViewer = new();
    private double _drawUntil;
    private (double Jd, double Tan, QuaternionD Rotation) _drawn;
    private ITimeData? _timeData;
    private SolarObject? _selectedObject;
    private SolarObject? _sun;
    private SolarObject? _earth;
    private ISkyCore? _skyCore;
    private IInfoState? _infoState;
    private double _initialJd;
    private QuaternionD _initialRotation = QuaternionD.Identity;
    private double _distance = FirstDistance;
    private QuaternionD _rotation = QuaternionD.Identity;
    private QuaternionD _inversedRotation = QuaternionD.Identity;
    private Vector3D _observerCameraPosition;
    private Vector3D _observerDirection;

    /// <summary>Set in the template.</summary>
    public Camera ObserverCamera { get; set; } = null!;

    public ITimeData? TimeData
    {
        get => _timeData;
        set => (_timeData, _initialJd) = (value, value?.Jd ?? 0);
    }

    /// <summary>Its orbit decides how far the view reaches.</summary>
    public SolarObject? SelectedObject
    {
        get => _selectedObject;
        set
        {
            _selectedObject = value;
            Redraw();
            if (value == null || _earth == null)
                return;
            var earth = _earth.OrbitSize(_initialJd);
            var size = Math.Min(Math.Max(value.OrbitSize(_initialJd), earth), LargestOrbit);
            _distance = 2 * size / _objectViewer.Tan;
            _initialRotation = QuaternionD.AngleAxis(Tilt, Vector3D.Right);
            (_objectViewer.MinUserTan, _objectViewer.MaxUserTan) = (2 * CalculateTan(earth), 3 * CalculateTan(size));
        }
    }

    // A state that nobody has used yet holds zeros: then the first view stays.
    public double UserTan
    {
        get => _objectViewer.UserTan;
        set => _objectViewer.UserTan = value > 0 && double.IsFinite(value) ? value : _objectViewer.UserTan;
    }

    public QuaternionD UserRotation
    {
        get => _objectViewer.UserRotation;
        set => _objectViewer.UserRotation = QuaternionD.Dot(value, value) is > 0 and < double.PositiveInfinity ? value : _objectViewer.UserRotation;
    }

    public void StopAnimation() => _objectViewer.StopAnimation();
    public void TouchBegin(Vector2 pos) => _objectViewer.OnBegin(pos);
    public void TouchEnd() => _objectViewer.OnEnd();
    public void TouchMove(Vector2 pos, Vector2 deltaPos) => _objectViewer.OnMove(pos, deltaPos);
    public void TouchSlide(Vector2 pos, Vector2 deltaPos) => _objectViewer.OnSlide(pos, deltaPos);
    public void TouchMove2(Vector2[] pos, Vector2[] deltaPos) => _objectViewer.OnMove2(pos, deltaPos);
    public void TouchWheel(float wheel) => _objectViewer.OnWheel(wheel);

    /// <summary>Something else than the view has changed.</summary>
    public void Redraw() => _drawUntil = Clock.Game + SecondsOfChange;

    /// <summary>Fits the view to the shape of the window.</summary>
    public void UpdateBaseView()
    {
        Redraw();
        if (_infoState == null)
            return;
        _objectViewer.CameraDistance = MissionDistance * _objectViewer.ColliderRadius;
        _objectViewer.BaseFov = double.RadiansToDegrees(2 * Math.Atan2(_infoState.ScreenGap * _objectViewer.ColliderRadius, _objectViewer.CameraDistance));
    }

    /// <summary>Draws the view as it stands into another picture.</summary>
    /// <param name="turned">Called when the camera has been fitted to it.</param>
    internal void Draw(RenderTarget picture, Action turned)
    {
        var own = ObserverCamera.Target;
        ObserverCamera.Target = picture;
        UpdateBaseView();
        UpdateCamera();
        turned();
        ObserverCamera.Render();
        ObserverCamera.Target = own;
    }

    protected override void OnCreate()
    {
        var objects = ServiceInitializer.Instance<IObjects>();
        (_sun, _earth) = (objects?.Sun, objects?.Earth);
        (_skyCore, _infoState) = (ServiceInitializer.Instance<ISkyCore>(), ServiceInitializer.Instance<IInfoState>());
        (ObserverCamera.Near, ObserverCamera.Far) = (NearPlane, FarPlane);
        Styles.Instance.OnModeChanged += Redraw;
    }

    protected override void OnDestroy() => Styles.Instance.OnModeChanged -= Redraw;

    protected override void OnStart()
    {
        UpdateBaseView();
        UpdateCamera();
    }

    protected override void OnUpdate() => UpdateCamera();

    /// <summary>The factor on the tangent at which a circle of this radius round the Sun just fits the view.</summary>
    private double CalculateTan(double radius) => radius / _distance / Math.Tan(double.DegreesToRadians(_objectViewer.BaseFov / 2));

    private void UpdateCamera()
    {
        if (_timeData == null || _sun == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        _objectViewer.Update();
        UniversalFieldOfView = ObserverCamera.FieldOfView = (float)_objectViewer.FieldOfView;

        // From where the observer stood at first. As time goes on only the Sun is followed.
        var toSun = _sun.GetDirection(navigator.Position(_initialJd), _initialJd, navigator);
        _objectViewer.BaseRotation = QuaternionD.LookRotation(toSun, Vector3D.Up) * _initialRotation;
        _rotation = _objectViewer.Rotation.Normalized;
        _inversedRotation = QuaternionD.Conjugate(_rotation);
        _observerDirection = _rotation * Vector3D.Forward;
        _observerCameraPosition = _sun.GetPosition(_timeData.Jd, navigator) - (_observerDirection * _distance);
        RestWhileNothingMoves(_timeData.Jd);
    }

    /// <summary>A view that stands open costs as much as any other picture.</summary>
    private void RestWhileNothingMoves(double jd)
    {
        // Less than a hundredth of a pixel.
        const double Still = 1e-5;
        var tan = _objectViewer.Tan;
        if (Math.Abs(jd - _drawn.Jd) > LeastDays || Math.Abs(tan - _drawn.Tan) > Still * tan || QuaternionD.Angle(_rotation, _drawn.Rotation) > Still)
        {
            _drawn = (jd, tan, _rotation);
            Redraw();
        }
        ObserverCamera.Enabled = Clock.Game < _drawUntil;
    }
}
