using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>
/// Turns and zooms one object before a camera that stands still.
/// Its owner hands on the touches, calls <see cref="Update"/> once a frame and reads the result.
/// </summary>
/// <remarks>
/// The finger holds the surface of a sphere round the object.
/// Zoom is a factor on the tangent of half the field of view. Angles in radians unless named.
/// </remarks>
public sealed partial class ObjectViewer
{
    private const double RubberStep = 0.2;
    private const double LargestLift = 0.49 * Math.PI;
    private const double SmallestTurn = Math.PI / 2000;

    private readonly AnimatedDouble _zoom = new();
    private readonly AnimatedQuaternionD _turn = new();
    private double _userTan = 1;
    private double _targetTan = 1;
    private QuaternionD _userRotation = QuaternionD.Identity;
    private QuaternionD _pendingTurn = QuaternionD.Identity;
    private Vector3D _pendingAngle;
    private Vector2 _mousePos;
    private Vector2 _mouseDelta;
    private double _mouseScale = 1;
    private bool _touched;

    /// <summary>Degrees at a zoom factor of 1.</summary>
    public double BaseFov { get; set; } = 45;
    public QuaternionD BaseRotation { get; set; } = QuaternionD.Identity;

    /// <summary>Radians a second by which the object turns while nobody touches it.</summary>
    public double BaseSpeed { get; set; }
    public double SpeedDecrease { get; set; } = 0.9;
    public double CameraDistance { get; set; } = 5;
    public double ColliderRadius { get; set; } = 1;

    /// <summary>With an axis the object only turns about it and tilts.</summary>
    public Vector3D? Axis { get; set; }
    public double? MinCameraLift { get; set; }
    public double MinUserTan { get; set; } = 0.25;
    public double MaxUserTan { get; set; } = 2.5;

    public double Tan => Math.Tan(double.DegreesToRadians(BaseFov / 2)) * _userTan;
    public double FieldOfView => double.RadiansToDegrees(2 * Math.Atan(Tan));
    public double ScreenTan => CalculateScreenTan(Tan);
    public QuaternionD Rotation => _userRotation * BaseRotation;

    public double UserTan
    {
        get => _userTan;
        set => _userTan = _targetTan = value;
    }

    /// <summary>By which the user has turned it from the first view.</summary>
    public QuaternionD UserRotation
    {
        get => _userRotation;
        set
        {
            ForgetMovement();
            _userRotation = value.Normalized;
        }
    }

    public static double CalculateScreenTan(double tan) => SkyScreen.Height >= SkyScreen.Width ? tan : tan * SkyScreen.Height / SkyScreen.Width;

    /// <summary>A rubber band: beyond the limits the excess is pressed to less than a doubling or a halving.</summary>
    public static double ClampedTan(double tan, double min, double max)
    {
        if (min <= tan && tan <= max)
            return tan;
        var limit = Math.Max(Math.Min(tan, max), min);
        if (limit <= 0)
            return tan;
        var excess = (tan / limit) - 1;
        var pressed = Math.Abs(excess) / (Math.Abs(excess) + 1);
        return Math.Max(Math.Min(limit * (1 + (Math.Sign(excess) * pressed)), 2 * max), min / 2);
    }

    /// <summary>Widens the limits to the new factor, so that it stays.</summary>
    public void AnimatedZoom(double tan, float time, Action? onFinish = null)
    {
        (MaxUserTan, MinUserTan, _targetTan) = (Math.Max(MaxUserTan, tan), Math.Min(MinUserTan, tan), tan);
        _zoom.OnFinish = onFinish == null ? null : new(onFinish);
        _zoom.StartAnimation(tan, _userTan, Curve.NonLinear, time);
    }

    public void AnimatedRotation(QuaternionD rotation, float time) =>
        _turn.StartAnimation(rotation * QuaternionD.Conjugate(BaseRotation), _userRotation, Curve.NonLinear, time);

    public void AnimatedRotationAndZoom(QuaternionD rotation, double tan, float time, Action? onFinish = null)
    {
        AnimatedRotation(rotation, time);
        AnimatedZoom(tan, time, onFinish);
    }

    /// <summary>Back to a factor of 1, and to the first view if asked to.</summary>
    public void AnimatedReset(bool withRotation, Action? onFinish = null)
    {
        ForgetMovement();
        var time = CalcTime(1);
        if (withRotation)
        {
            time = Math.Max(time, CalcTime(BaseRotation));
            _turn.StartAnimation(QuaternionD.Identity, _userRotation, Curve.NonLinear, time);
        }
        AnimatedZoom(1, time, onFinish);
    }

    public void StopAnimation()
    {
        _zoom.StopAnimation();
        _turn.StopAnimation();
        ForgetMovement();
        _targetTan = _userTan;
    }

    /// <summary>Seconds that suit the way.</summary>
    public float CalcTime(double tan) =>
        (float)Math.Sqrt(Math.Max((_userTan - tan) / Math.Max(0.5, MaxUserTan - tan), (tan - _userTan) / Math.Max(0.5, tan - MinUserTan)));
    public float CalcTime(QuaternionD rotation) => (float)Math.Sqrt(Math.Abs(MathEx.ToPI(QuaternionD.Angle(rotation, Rotation))) / Math.PI);

    private void ForgetMovement() => (_pendingAngle, _mouseDelta, _pendingTurn) = (default, default, QuaternionD.Identity);
}
