using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// A figure that flies round the observer in December, low over the horizon,
/// and hurries for a moment when it is touched. It lives by the frames, not by the sky's clock.
/// </summary>
public class Santa : SkyObject
{
    private const float AccelerationSeconds = 0.5f, DecelerationSeconds = 5, BoostAmplitude = 10;
    private const float RadiansPerSecond = 0.04f, Smallest = 1e-6f, SceneDistance = 40;

    private static readonly Quaternion _modelRotation = Quaternion.CreateFromYawPitchRoll(MathF.PI, -MathF.PI / 2, 0);

    private readonly Quaternion _ellipseRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, RandomSource.Range(0, MathF.Tau));
    private float _boostTime, _flightTime;
    private Vector3D _direction;

    public Santa() => Name = "Santa";

    public override SkyObjectType Type => SkyObjectType.UFO;
    public float Boost { get; private set; }
    public double SurfaceRadius => 1;

    /// <summary>How to draw the model.</summary>
    public Quaternion Rotation { get; private set; }
    public Vector3 Scale { get; private set; }

    public override Vector3D GetDirection(Vector3D from, double jd, INavigator navigator) => _direction;
    public override float GetMagnitude(SkyObject sun, double jd, INavigator navigator) => 0;

    public override double TargetFov(Vector3D from, double jd, INavigator navigator)
    {
        var gap = Math.Max(SkyScreen.Width, SkyScreen.Height) * 1.5 / Math.Min(SkyScreen.Width, SkyScreen.Height);
        return 4 * double.RadiansToDegrees(Math.Atan2(gap * SurfaceRadius, (Position - from).Length));
    }

    /// <summary>A touch. Another one while it hurries changes nothing.</summary>
    public void Accelerate()
    {
        if (_boostTime <= Smallest)
            _boostTime = AccelerationSeconds + DecelerationSeconds;
    }

    public void UpdateBoost()
    {
        if (_boostTime < Smallest)
            return;
        var rest = _boostTime > DecelerationSeconds ? 1 - ((_boostTime - DecelerationSeconds) / AccelerationSeconds) : 1 - (_boostTime / DecelerationSeconds);
        Boost = BoostAmplitude * (_boostTime > DecelerationSeconds ? rest * rest : 1 - (rest * rest));
        _boostTime -= Clock.Delta;
    }

    /// <summary>Once a frame. It stands still while the view flies to another object.</summary>
    public void Update(Vector3D navigatorPosition, QuaternionD navigatorRotation, IViewer viewer, IInfoState infoState)
    {
        var fade = infoState.Fade;
        if (fade <= Smallest)
            return;
        UpdateBoost();
        if (fade >= 1)
            _flightTime += Clock.Delta * (Boost + 1);

        // The lower half of the ellipse is deeper.
        var (sin, cos) = MathF.SinCos(RadiansPerSecond * _flightTime % MathF.Tau);
        var (a, b) = (5f, sin < 0 ? 2.5f : 0.5f);
        var place = new Vector3(a * cos, b * sin, 0.2f);
        var along = Look(new(-a * sin, b * cos, 0), new(a * cos, b * sin, 0));
        var frame = Single(navigatorRotation) * _ellipseRotation;
        var flight = Vector3.Transform(place, frame);
        var turned = frame * along;
        if (Boost > Smallest)
        {
            // Once about itself in each hurry.
            var share = Math.Clamp(1 - (_boostTime / (AccelerationSeconds + DecelerationSeconds)), 0, 1);
            turned *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Tau * share * share * (3 - (2 * share)));
        }
        turned *= _modelRotation;
        Rotation = fade < 1 ? Quaternion.Lerp(Single(viewer.Rotation), turned, fade) : turned;
        Scale = Vector3.One;
        var away = new Vector3D(flight.X, flight.Y, flight.Z);
        (_direction, Position) = (away.Normalized, (away * SceneDistance) + navigatorPosition);
    }

    private static Quaternion Look(Vector3 forward, Vector3 up) =>
        Single(QuaternionD.LookRotation(new Vector3D(forward.X, forward.Y, forward.Z), new Vector3D(up.X, up.Y, up.Z)));

    private static Quaternion Single(QuaternionD q) => new((float)q.X, (float)q.Y, (float)q.Z, (float)q.W);
}
