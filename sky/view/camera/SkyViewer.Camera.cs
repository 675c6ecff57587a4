using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public sealed partial class SkyViewer
{
    private const float StarNearClipPlane = 0.1f;
    private const float StarFarClipPlane = 2;
    private const float ObserverNearClipPlane = 0.03f;
    private const float ObserverFarClipPlane = 33554432;

    /// <summary>The whole range of the zoom halves the tangent of half the field 28 times.</summary>
    private const double Halvings = 28;

    private float _universalFov = DefaultUniversalFov;
    private float _scale;

    // Of half the field to which the view was led without an object. It may stay as close until it is open again.
    private double _givenTan = double.PositiveInfinity;
    private QuaternionD _rotation = QuaternionD.Identity;
    private QuaternionD _inverseRotation = QuaternionD.Identity;
    private Vector3D _position;

    // The observer's frame over which the view holds.
    private QuaternionD _horizon = QuaternionD.Identity;

    public Vector3D Position
    {
        get => _position;
        set
        {
            _position = value;
            PlaceObserverCamera();
        }
    }

    public Vector3D ZeroPoint => Navigator.Center(Jd);

    public QuaternionD Rotation
    {
        get => CustomRotation ?? _rotation;
        set
        {
            TurnTo(value);

            // A hand, a flight or whoever else has turned the view: what is looked at stands elsewhere now.
            ScreenPosKeeper.Cancel();
        }
    }

    public Vector3D Forward { get; private set; } = Vector3D.Forward;
    public Vector3D Up => Rotation * Vector3D.Up;

    private QuaternionD OverHorizon => QuaternionD.Conjugate(_horizon) * Rotation;

    /// <summary>Looks along a direction, with the horizon level.</summary>
    public void LookAt(Vector3D direction) => Rotation = QuaternionD.LookRotation(direction, Navigator.Up(Jd));

    /// <summary>Every view comes by here, and with it the horizon for which it holds: so it can go along with that.</summary>
    internal void TurnTo(QuaternionD rotation)
    {
        (_rotation, _horizon) = (rotation.Normalized, Navigator.LookRotation(Jd));
        _inverseRotation = QuaternionD.Conjugate(_rotation);
        Forward = _rotation * Vector3D.Forward;
        SetStarCamera(_rotation);
        ObserverCamera.SceneObject.LocalRotation = Quaternion.Identity;
        PlaceObserverCamera();
    }

    public float UniversalFieldOfView
    {
        get => _universalFov;
        set
        {
            if (!(value > 0) || !float.IsFinite(value))
                return;
            (_universalFov, _scale) = (value, ScaleByFov(value));
            SetFieldOfViewOfCameras(CameraFovByUniversal(value));
        }
    }

    public float FieldOfView
    {
        get => StarCamera.FieldOfView;
        set
        {
            if (!(value > 0) || !float.IsFinite(value))
                return;
            _universalFov = UniversalFovByCamera(value);
            _scale = ScaleByFov(_universalFov);
            SetFieldOfViewOfCameras(value);
        }
    }

    public float Scale
    {
        get => _scale;
        set
        {
            if (!float.IsFinite(value))
                return;
            (_scale, _universalFov) = (value, FovByScale(value));
            SetFieldOfViewOfCameras(CameraFovByUniversal(_universalFov));
        }
    }

    /// <summary>The three cameras draw, or rest.</summary>
    public bool CamerasActive
    {
        get => StarCamera.SceneObject.Active;
        set
        {
            StarCamera.SceneObject.Active = ObserverCamera.SceneObject.Active = value;
            if (HorizonMaskCamera is { } mask)
                mask.SceneObject.Active = value;
        }
    }

    float IViewer.MaxFOV => MaxFov;
    public double UniversalTan { get; private set; } = HalfTan(DefaultUniversalFov);
    public double Tan { get; private set; } = HalfTan(DefaultUniversalFov);
    public double UniversalCos { get; private set; } = Math.Cos(double.DegreesToRadians(DefaultUniversalFov / 2));
    public double Near => ObserverCamera.Near;
    public double Far => ObserverCamera.Far;
    public double FarMNear => Far - Near;
    public float Height => SkyScreen.Height;
    public float Width => SkyScreen.Width;
    public float UniversalHeight => Math.Max(SkyScreen.Width, SkyScreen.Height);
    public float HorizontalFieldOfView => (float)double.RadiansToDegrees(2 * Math.Atan(Tan * SkyScreen.Width / SkyScreen.Height));

    public static float FovByScale(float scale) => (float)double.RadiansToDegrees(2 * Math.Atan(Math.Pow(2, -Halvings * scale)));
    public static float ScaleByFov(float fov) => (float)(Math.Log2(HalfTan(fov)) / -Halvings);
    float ISkyCamera.FovByScale(float scale) => FovByScale(scale);

    /// <summary>From the field across the longer side to the vertical one, and back.</summary>
    public static float CameraFovByUniversal(float universal) =>
        SkyScreen.Height >= SkyScreen.Width
            ? universal
            : (float)double.RadiansToDegrees(2 * Math.Atan(HalfTan(universal) * SkyScreen.Height / SkyScreen.Width));
    public static float UniversalFovByCamera(float camera) =>
        SkyScreen.Height >= SkyScreen.Width ? camera : (float)double.RadiansToDegrees(2 * Math.Atan(HalfTan(camera) * SkyScreen.Width / SkyScreen.Height));

    // A view that is led somewhere stays as close, also with nothing there that would allow it.
    private void HoldZoom(float scale) => _givenTan = float.IsFinite(scale) ? HalfTan(FovByScale(scale)) : double.PositiveInfinity;

    private static double HalfTan(double degrees) => Math.Tan(double.DegreesToRadians(degrees / 2));

    // The tangents first: the star camera is built from them.
    private void SetFieldOfViewOfCameras(float value)
    {
        if (value == StarCamera.FieldOfView && _shape == (SkyScreen.Width, SkyScreen.Height))
            return;
        var raises = value != StarCamera.FieldOfView;
        if (_shape != (SkyScreen.Width, SkyScreen.Height))
            ScreenPosKeeper.Cancel();
        _shape = (SkyScreen.Width, SkyScreen.Height);
        (UniversalTan, UniversalCos, Tan) = (HalfTan(_universalFov), Math.Cos(double.DegreesToRadians(_universalFov / 2)), HalfTan(value));
        StarCamera.FieldOfView = ObserverCamera.FieldOfView = value;
        SetStarCamera(Rotation);
        CopyToMaskCamera();
        PlaceObserverCamera();
        if (raises)
            OnScaleChanged?.Invoke(_scale);
    }

    private (int Width, int Height) _shape;

    private void SetStarCamera(QuaternionD rotation)
    {
        StarCamera.SceneObject.LocalRotation = (Quaternion)rotation;
        var projection = new Matrix4();
        projection[0, 0] = (float)(1 / Tan * SkyScreen.Height / SkyScreen.Width);
        projection[1, 1] = (float)(1 / Tan);
        projection[2, 2] = -20f / 19;
        projection[2, 3] = -2f / 19;
        projection[3, 2] = -1;
        StarCamera.CustomProjection = projection;
        StarCamera.CustomView = Matrix4.Scale(new(1, 1, -1)) * Matrix4.Rotation((Quaternion)QuaternionD.Conjugate(rotation));
    }

    private void CopyToMaskCamera()
    {
        if (HorizonMaskCamera is { } mask)
            (mask.Near, mask.Far, mask.FieldOfView) = (ObserverCamera.Near, ObserverCamera.Far, ObserverCamera.FieldOfView);
    }

    private void PlaceObserverCamera() => ObserverCamera.SceneObject.LocalPosition = IsOriginAtTracked
        ? (Vector3)(_inverseRotation * (_position - _trackedObject!.GetPosition(Jd, Navigator)))
        : Vector3.Zero;
}
